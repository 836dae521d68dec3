import { HttpClientService } from '@core/backend/http-client.service';
import { bare, filter, plain } from '@core/backend/query';
import { mapRead, Read } from '@core/backend/read';
import { sendEach } from '@core/screen/send-each';

/** A stored link between a user and a role or group, as seen from one of the two. */
export interface Link {
  /** Id of the record at the other end. */
  id: number;
  /** Only memberships in groups have a key of their own. */
  key: number | null;
  /** The entity's address, for deleting the link. */
  address: string;
}

/** How to read and add the links of a role, group or user (the "owner"). */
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
  /** Fields that are the same in each new link. */
  fixed?: object;
}

const grants: LinkEntity = {
  entity: 'RoleUsers',
  key: (row) => `AD_User_ID=${plain(row.AD_User_ID)},AD_Role_ID=${plain(row.AD_Role_ID)}`,
};

/** Groups can also contain other groups, but the portal only adds users. */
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

/** Sends a request for each changed link, removals first. */
export const updateLinks = (http: HttpClientService, kind: LinkKind, owner: number, { removed, added }: LinkChanges) =>
  sendEach([...removed, ...added], (change) =>
    typeof change === 'number' ? http.odataPost(kind.entity, kind.body(owner, change)) : http.delete(change.address),
  );
