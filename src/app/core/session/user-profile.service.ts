import { effect, inject, Injectable, signal, untracked } from '@angular/core';
import { Title } from '@angular/platform-browser';
import { Router } from '@angular/router';
import { Answer } from '../backend/answer';
import { AppEnvService } from '../environment/app-env.service';
import { Toasts } from '../screen/toasts.service';
import { local, session } from '../storage/storage';
import { AppMenu, MenuRow } from './menu';
import { OwnSession } from './own-session';

export interface CountRow {
  Table_Name: string;
  Count: number;
}

export interface AppParameter {
  Value: string;
  Name?: string;
  DefaultValue: string | null;
}

export interface RoleRow {
  AD_Role_ID: number;
  Name: string;
}

export interface ClientRow {
  AD_Client_ID: number;
  Name: string;
  User_Roles: RoleRow[];
}

export interface BasicProfile {
  AD_User_ID: number;
  AD_User_UU: string;
  Name: string;
  Description: string | null;
  EMail: string | null;
  Phone: string | null;
  Phone2: string | null;
  LDAPUser: string | null;
  AD_Image_ID: number | null;
  Default_Role_ID: number | null;
  Clients: ClientRow[];
}

const nobody = {
  id: '' as number | '',
  uu: '',
  name: '',
  firstName: '',
  lastName: '',
  description: '' as string | null,
  email: '' as string | null,
  phone: '' as string | null,
  phone2: '' as string | null,
  ldapuser: '' as string | null,
  /** The user's picture in base64. */
  avatar: null as string | null,
  pictureID: null as number | null,
  role: '',
  roleId: '' as number | '',
  client: '',
  clientId: '' as number | '',
  menu: [] as AppMenu[],
  parameters: [] as AppParameter[],
  /** The latest counts; null before the first answer. */
  numberofunread: null as CountRow[] | null,
  notes: null as CountRow | null,
  wfActivities: null as CountRow | null,
};

export type UserProfileRecord = typeof nobody;

/** Profile of the signed-in user. It also updates the window title with the number of unread notifications. */
@Injectable({ providedIn: 'root' })
export class UserProfileService {
  private readonly router = inject(Router);
  private readonly toasts = inject(Toasts);
  private readonly title = inject(Title);
  private readonly env = inject(AppEnvService);
  private readonly session = inject(OwnSession);
  private readonly record = signal<UserProfileRecord>(nobody);

  readonly user = this.record.asReadonly();

  constructor() {
    effect(() => {
      const counts = this.record().numberofunread;
      // Without a configuration, the title of index.html stays.
      untracked(() => this.env.configured && this.title.setTitle(titleWith(counts, this.env.APP_TITLE)));
    });
  }

  /** Clears the profile, so that the next user never sees the picture, counts or toasts of this one. */
  reset(): void {
    // Several requests can be rejected one after the other, each ending the session. The toast that explains the first end must
    // survive the others.
    if (untracked(this.record) !== nobody) this.toasts.closeAll();
    this.record.set(nobody);
    this.session.end();
  }

  createUser({ value }: Answer<BasicProfile>): void {
    const name = value.Name ?? '';
    this.change({
      id: value.AD_User_ID,
      uu: value.AD_User_UU,
      name,
      firstName: name.includes(' ') ? name.slice(0, name.indexOf(' ')) : '',
      lastName: name.slice(name.lastIndexOf(' ') + 1),
      description: value.Description,
      email: value.EMail,
      phone: value.Phone,
      phone2: value.Phone2,
      ldapuser: value.LDAPUser,
      avatar: null,
      pictureID: value.AD_Image_ID,
    });
    local.set('userID', value.AD_User_ID);
    local.set('imageID', value.AD_Image_ID);
    local.set('userName', name);
    local.set('login', value.LDAPUser);
  }

  setProfileImage(answer: Answer<{ Content: string }> | null): void {
    this.change({ avatar: answer?.value?.Content ?? null });
  }

  readonly setNotificationCounts = (answer: Answer<{ Counts: CountRow[] }> | null): void => {
    const counts = answer?.value?.Counts ?? null;
    const last = (table: string) => counts?.findLast((row) => row.Table_Name === table);
    const { notes, wfActivities } = this.record();
    this.change({
      numberofunread: counts,
      notes: last('AD_Note') ?? notes,
      wfActivities: last('AD_WF_Activity') ?? wfActivities,
    });
  };

  setRole(role: RoleRow): void {
    this.change({ role: role.Name, roleId: role.AD_Role_ID });
    local.set('roleID', role.AD_Role_ID);
    this.session.take();
  }

  setClient(client: ClientRow): void {
    this.change({ client: client.Name, clientId: client.AD_Client_ID });
    local.set('clientID', client.AD_Client_ID);
  }

  setMenu(rows: readonly MenuRow[]): void {
    this.change({ menu: rows.map((row) => row.Menu) });
  }

  setParameters(parameters: AppParameter[]): void {
    this.change({ parameters });
  }

  /**
   * Whether a yes/no parameter is "Y". Only for these parameters, without which the portal can't run: if the loaded list lacks
   * one, the user is signed out and all storage is cleared. So never call this in a template.
   */
  hasParameter(name: 'ALLOWCHANGEPASSWORD' | 'ALLOWNOTIFICATION' | 'ALLOWWORKFLOW' | 'SHOWHELP'): boolean {
    const { parameters } = this.record();
    if (!parameters.length) return false;
    const parameter = parameters.find(({ Value }) => Value === name);
    if (parameter) return parameter.DefaultValue === 'Y';
    local.clear();
    this.reset();
    this.router.navigate(['login']);
    session.clear();
    return false;
  }

  getParameter(name: string): string | null {
    return this.record().parameters.find(({ Value }) => Value === name)?.DefaultValue ?? null;
  }

  private change(change: Partial<UserProfileRecord>): void {
    this.record.update((record) => ({ ...record, ...change }));
  }
}

/** The window title with the number of unread notes and open activities in front, such as "(3) ". */
function titleWith(counts: CountRow[] | null, title: string): string {
  const total = (counts ?? [])
    .filter(({ Table_Name }) => ['AD_Note', 'AD_WF_Activity'].includes(Table_Name))
    .reduce((sum, { Count }) => sum + Count, 0);
  if (total > 99) return `(99+) ${title}`;
  return total ? `(${total}) ${title}` : title;
}
