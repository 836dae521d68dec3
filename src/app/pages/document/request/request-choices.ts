/*
 * Holds the ids of the chosen group, type and priority, and looks up their rows in lists of
 * options. Creating the object starts loading priorities and groups. When the groups arrive, a
 * single one is chosen, and then the types are loaded: the one from the address, or those of the
 * group. When the types arrive, the type from the address is chosen, which loads its explanations.
 * A reset takes the same path with the rows that are already there.
 */
import { computed, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { mapRead } from '@core/backend/read';
import { Reference } from '@core/backend/references';
import { Screen } from '@core/screen/screen';
import { MenuService } from '@core/session/menu.service';
import { TextsService } from '@core/texts/texts.service';
import { OptionList } from '@forms/option-list';
import { priorityList } from './priorities';
import { Group, RequestType, TypeInfo, TypeRow } from './request-records';
import { Given, presetOf, wholeId, WITH_TEMPLATE } from './request-rules';
import { getGroups, getRequestType, getRequestTypeInfo, getRequestTypes } from './request.service';

/** Group, type and priority of a new request. Each can be preset by the page's address. */
export class RequestChoices {
  private readonly texts = inject(TextsService);
  /**
   * Read once while the object is created, before the constructor needs it. A later change of the
   * address has no effect here.
   */
  private readonly given = readAddress();
  /**
   * Null if the address has no usable type, as with 'abc'. The types then depend on the group.
   */
  private readonly givenType = wholeId(this.given.type);

  private readonly groupId = signal<number | null>(null);
  private readonly typeId = signal<number | null>(null);
  readonly priorityId = signal<string | null>(null);

  readonly groups: OptionList<Group>;
  /** The types of the chosen group, or only the type from the address. */
  readonly types: OptionList<RequestType, [number | 'given']>;
  readonly priorities: OptionList<Reference>;
  /** Explanations of the chosen type. */
  readonly info: OptionList<TypeInfo, [number]>;

  readonly group = computed(() => this.groups.find(this.groupId()));
  readonly type = computed(() => this.types.find(this.typeId()));
  readonly preset = computed(() => presetOf(this.type()));
  /**
   * A type with a fixed description gets the first row, which is the most urgent priority,
   * whatever priorityId holds.
   */
  readonly priority = computed(() =>
    this.preset() ? this.priorities.rows()[0] : this.priorities.find(this.priorityId()),
  );
  readonly needsFile = computed(() => this.type()?.uu === WITH_TEMPLATE);
  readonly loading = computed(() => [this.groups, this.types, this.priorities].some((list) => list.loading()));

  constructor(private readonly screen: Screen) {
    this.priorities = priorityList(screen, () => this.resetPriority()).load();
    // The argument is 'given' or a group's id. Only loadTypes() passes 'given', and only if
    // givenType isn't null, so the assertion below holds. Once loaded, a type from the address is
    // chosen; without one, no type is.
    this.types = new OptionList<RequestType, [number | 'given']>(
      screen,
      (of) =>
        mapRead(of === 'given' ? getRequestType(this.givenType!) : getRequestTypes(of), (rows) => toTypes(rows, of)),
      { id: 'Id', text: 'name', loaded: () => this.chooseType(this.givenType) },
    );
    this.info = new OptionList(screen, getRequestTypeInfo, { id: 'ZV_RequestTypeInfo_ID', text: 'ZV_RequestTypeInfo' });
    // A group in the address narrows the list to that group, so resetGroup() finds a single row
    // and chooses it.
    this.groups = new OptionList(screen, () => getGroups(wholeId(this.given.group)), {
      id: 'R_Group_ID',
      text: 'Name',
      loaded: () => this.resetGroup(),
    }).load();
  }

  /**
   * The order matters. The old types are removed first, because a group without a role loads no
   * new ones and would otherwise keep those of the previous group. The alerts are cleared before
   * the check for a role, which may set a new one.
   */
  chooseGroup(id: number | null): void {
    this.groupId.set(id);
    this.chooseType(null);
    this.types.empty();
    this.screen.alerts.set([]);
    this.loadTypesOfGroup();
    this.warnOfMissingRole();
  }

  private warnOfMissingRole(): void {
    const group = this.group();
    if (!group || group.AD_Role_ID) return;
    this.screen.alerts.set([
      { type: 'danger', msg: `<b>${this.texts.translateLabel('REQUEST.GROUP_WITHOUT_ROLE')}</b>` },
    ]);
  }

  /**
   * The id must be set first, since type() is computed from it. If no type in the list has this
   * id, the explanations are emptied.
   */
  chooseType(id: number | null): void {
    this.typeId.set(id);
    if (this.type()) this.info.load(this.type()!.Id);
    else this.info.empty();
  }

  /** Resets the choices: only those from the address stay, and those that have a single option. */
  reset(): void {
    this.resetPriority();
    this.resetGroup();
  }

  /** Loads lists again that couldn't be loaded. */
  retry(): void {
    if (!this.priorities.rows().length) this.priorities.load();
    // Without groups, the types needn't be requested here: resetGroup() does that when the groups
    // have arrived.
    if (!this.groups.rows().length) this.groups.load();
    else if (!this.types.rows().length) this.loadTypes();
  }

  private loadTypes(): void {
    if (this.givenType !== null) this.types.load('given');
    else this.loadTypesOfGroup();
  }

  /**
   * Without a group, or with role id 0, nothing is loaded and the types stay as they are.
   */
  private loadTypesOfGroup(): void {
    const group = this.group();
    if (group?.AD_Role_ID) this.types.load(group.R_Group_ID);
  }

  private resetGroup(): void {
    const group = onlyOne(this.groups.rows())?.R_Group_ID ?? null;
    // Without a type in the address, the types depend on the group, so they are loaded anew.
    if (this.givenType === null) return this.chooseGroup(group);
    // A type from the address doesn't depend on the group. chooseGroup() would remove it, so only
    // the id is set here.
    this.groupId.set(group);
    this.warnOfMissingRole();
    // On a reset, the type from the address is usually still chosen and needn't be loaded again.
    if (this.type()?.Id !== this.givenType) this.loadTypes();
  }

  /**
   * The address comes first, then a single option, then nothing. Runs when the priorities have
   * arrived and on each reset.
   */
  private resetPriority(): void {
    this.priorityId.set(this.given.priority?.value ?? onlyOne(this.priorities.rows())?.Value ?? null);
  }

  /** Whether the menu entry that opened the form prevents changing this choice. */
  isFixed(name: keyof Address): boolean {
    // The name serves both as the signal's name and as the key in the address, so the two must
    // match. Without a value the choice stays open, so the user can still make it if the preset
    // wasn't found.
    return !!this[name]() && !!this.given[name]?.readonly;
  }

  /**
   * A choice that isn't in the address gives undefined here, not false, and stays visible.
   */
  isHidden(name: keyof Address): boolean {
    return !!this[name]() && this.given[name]?.displayed === false;
  }
}

const onlyOne = <T>(rows: readonly T[]): T | undefined => (rows.length === 1 ? rows[0] : undefined);

const toTypes = (rows: TypeRow[], of: number | 'given'): RequestType[] =>
  rows.map(({ R_RequestType_ID_Ex: type }) => ({
    Id: type.R_RequestType_ID,
    name: type.Name,
    // Without the type's id, the template is neither offered nor required. That's intended for a type from the address.
    uu: of === 'given' ? undefined : type.R_RequestType_UU,
    related: { id: type.ZV_RelatedTable_ID ?? null, table: type.ZV_RelatedTable_ID_Ex?.TableName ?? null },
  }));

interface Address {
  group: Given | null;
  type: Given | null;
  priority: Given | null;
}

function readAddress(): Address {
  const menu = inject(MenuService);
  const query = inject(ActivatedRoute).snapshot.queryParamMap;
  // Null means that the parameter is missing. An empty one, as in 'R_Group_ID=', is kept with the
  // value '', which wholeId() turns into null. Only 'Y' from the menu counts as yes for either
  // flag.
  const read = (name: string): Given | null => {
    const value = query.get(name);
    return value === null
      ? null
      : {
          value,
          readonly: menu.getParamValue('readOnly', name) === 'Y',
          displayed: menu.getParamValue('displayed', name) === 'Y',
        };
  };
  return { group: read('R_Group_ID'), type: read('R_RequestType_ID'), priority: read('Priority') };
}
