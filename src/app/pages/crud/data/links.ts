import { HttpClientService } from '@core/backend/http-client.service';
import { bare, filter, plain } from '@core/backend/query';
import { mapRead, Read } from '@core/backend/read';
import { sendEach } from '@core/screen/send-each';

/** A stored link between a user and a role or a group, as one of its two ends sees it. */
export interface Link {
  /** Of the other end. */
  id: number;
  /** A membership in a group has a key of its own. */
  key: number | null;
  /** By this it is deleted. */
  address: string;
}

/** How the links of one owner (a role, a group or a user) are read and added. */
export interface LinkKind {
  entity: string;
  read: (owner: number) => Read<Link[]>;
  body: (owner: number, id: number) => object;
}

type End = 'AD_User_ID' | 'AD_Role_ID' | 'UserGroup_ID';
type LinkRow = Record<End | 'UserGroupUser_ID', number>;

interface LinkEntity {
  entity: string;
  key: (row: LinkRow) => string;
  /** What every new one says beside its two ends. */
  fixed?: object;
}

const grants: LinkEntity = {
  entity: 'RoleUsers',
  key: (row) => `AD_User_ID=${plain(row.AD_User_ID)},AD_Role_ID=${plain(row.AD_Role_ID)}`,
};

/** A group can also hold groups; the portal only adds users. */
const memberships: LinkEntity = {
  entity: 'UserGroupUsers',
  key: (row) => plain(row.UserGroupUser_ID),
  fixed: { UserGroupUserType: 'U', UserGroup1_ID: 0 },
};

function linksOf({ entity, key, fixed }: LinkEntity, own: End, other: End): LinkKind {
  const rows = (owner: number): Read<LinkRow[]> => ({ entity, system: 'system', query: filter(bare(own, owner)) });
  const link = (row: LinkRow): Link => ({
    id: row[other],
    key: row.UserGroupUser_ID ?? null,
    address: `${entity}(${key(row)})`,
  });
  return {
    entity,
    read: (owner) => mapRead(rows(owner), (found) => found.map(link)),
    body: (owner, id) => ({ ...fixed, [own]: owner, [other]: id }),
  };
}

export const usersOfRole = linksOf(grants, 'AD_Role_ID', 'AD_User_ID');
export const rolesOfUser = linksOf(grants, 'AD_User_ID', 'AD_Role_ID');
export const usersOfGroup = linksOf(memberships, 'UserGroup_ID', 'AD_User_ID');
export const groupsOfUser = linksOf(memberships, 'AD_User_ID', 'UserGroup_ID');

export interface LinkChanges {
  removed: readonly Link[];
  added: readonly number[];
}

/** One request for each changed link, the removals first. */
export const updateLinks = (http: HttpClientService, kind: LinkKind, owner: number, { removed, added }: LinkChanges) =>
  sendEach([...removed, ...added], (change) =>
    typeof change === 'number' ? http.odataPost(kind.entity, kind.body(owner, change)) : http.delete(change.address),
  );
