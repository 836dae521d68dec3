/*
 * Defines what `Assignment` needs to know about four kinds of links: users of a role or group, and
 * groups or roles of a user. Each kind names the requests for its offers, its links, and the
 * columns and headings. Rows of the backend are turned into offers here, so the lists needn't know
 * their fields. The kinds that offer users are functions, because they depend on a check of the
 * signed-in user's partner and need the screen for it.
 */
import { inject } from '@angular/core';
import { AppService } from '@core/backend/app.service';
import { mapRead, Read } from '@core/backend/read';
import { Screen } from '@core/screen/screen';
import { TextsService } from '@core/texts/texts.service';
import { Ask } from '@lists/search';
import { getUserGroups } from '../data/groups';
import { groupsOfUser, rolesOfUser, usersOfGroup, usersOfRole } from '../data/links';
import { getRoles } from '../data/roles';
import { Account, getInternalUsers, getPartnerUsers } from '../data/users';
import { OwnPartner } from '../own-partner';
import { AssignmentKind, Offer } from './assignment';

const active = { active: true };
const nameColumn = { caption: 'CRUD.NAME', field: 'name' } as const;

/**
 * Maps the answer of a request to offers: `{ AD_User_ID: 1, Name: 'alpha', BPartner_Name: 'ZV' }`
 * becomes `{ id: 1, name: 'alpha', detail: 'ZV' }`. The casts mean that the compiler doesn't check
 * whether `id` names a field with a number.
 */
const offered = <T extends { Name?: string | null }>(read: Read<T[]>, id: keyof T, detail: keyof T): Read<Offer[]> =>
  mapRead(read, (rows) =>
    rows.map((row) => ({ id: row[id] as number, name: row.Name ?? '', detail: row[detail] as string | null })),
  );

/** The users that the signed-in user may assign. To find out which, his business partner is checked at once. */
function assignableUsers(screen: Screen): Pick<AssignmentKind, 'offers' | 'columns' | 'hidesEmpty'> {
  // Injected here because `warn` runs later, after waiting for answers, when `inject` would throw.
  const [app, texts] = [inject(AppService), inject(TextsService)];
  const ownPartner = new OwnPartner(screen);
  // The result isn't needed yet; `offers` awaits the check again before it chooses the requests.
  void ownPartner.check();

  async function warn(ask: Ask): Promise<void> {
    const { value } = await ask(app.getMessage('com.zv.tessera.user-022'));
    const text = value?.[0]?.MsgText ?? texts.translateLabel('CRUD.MESSAGES.USER_WITHOUT_PARTNER');
    screen.msgs.set([{ style: 'M', type: 'W', text }]);
  }

  return {
    async offers(ask) {
      const reach = await ownPartner.check();
      if (reach === 'none') await warn(ask);
      // Null comes from a check that failed, which is already reported on the screen, so just
      // 'none' needs the warning.
      if (reach === 'none' || reach === null) return null;
      // With 'all' there are two requests, whose rows `Assignment` joins by id. Otherwise `reach`
      // is the id of a partner, such as 3, and only his active users are offered.
      const reads: Read<Account[]>[] =
        reach === 'all'
          ? [getInternalUsers(active), getPartnerUsers(active)]
          : [getPartnerUsers({ ...active, partner: reach })];
      return reads.map((read) => offered(read, 'AD_User_ID', 'BPartner_Name'));
    },
    columns: [nameColumn, { caption: 'CRUD.BUSINESS_PARTNER.TITLE', field: 'detail' }],
    hidesEmpty: true,
  };
}

/**
 * Call this in an injection context, since `assignableUsers` injects services. The call also
 * starts the check.
 */
export const roleUsers = (screen: Screen): AssignmentKind => ({
  ...assignableUsers(screen),
  links: usersOfRole,
  available: { id: 'available-users', heading: 'CRUD.ACCESS_ROLE.AVAILABLE_USERS' },
  assigned: { id: 'role-users', heading: 'CRUD.ACCESS_ROLE.GROUP_USERS' },
});

export const groupUsers = (screen: Screen): AssignmentKind => ({
  ...assignableUsers(screen),
  links: usersOfGroup,
  available: { id: 'available-users', heading: 'CRUD.USER_GROUP.AVAILABLE_USERS' },
  assigned: { id: 'group-users', heading: 'CRUD.USER_GROUP.GROUP_USERS' },
});

/**
 * Groups are offered without a check of the partner, so this can be a constant that all screens
 * share.
 */
export const userGroups: AssignmentKind = {
  offers: async () => [offered(getUserGroups(active), 'UserGroup_ID', 'Value')],
  links: groupsOfUser,
  columns: [{ caption: 'CRUD.CODE', field: 'detail' }, nameColumn],
  available: { id: 'available-groups', heading: 'CRUD.INTERNAL_USER.GROUPS.AVAILABLE' },
  assigned: { id: 'user-groups', heading: 'CRUD.INTERNAL_USER.GROUPS.USER' },
};

export const userRoles: AssignmentKind = {
  offers: async () => [offered(getRoles(active), 'AD_Role_ID', 'Description')],
  links: rolesOfUser,
  columns: [nameColumn],
  available: { id: 'available-roles', heading: 'CRUD.INTERNAL_USER.ACCESS_ROLES.AVAILABLE' },
  assigned: { id: 'user-roles', heading: 'CRUD.INTERNAL_USER.ACCESS_ROLES.USER' },
};
