/*
 * Builds the reads for user groups, optionally filtered and paged, and for the group types to
 * choose from.
 */
import { bare, contains, filter } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { Page } from '@lists/page';
import { Active, isActive, listOf } from './list-query';

export interface UserGroup {
  /** Missing in a new group. */
  UserGroup_ID?: number;
  Value: string | null;
  Name: string;
  Description: string | null;
  Help: string | null;
  UserGroupType_ID: number | null;
  /** Id of the group that administers this one. */
  UserGroupAdmin_ID: number | null;
  IsActive: boolean;
}

export interface GroupFilter {
  admin?: string | null;
  type?: string | null;
  name?: string;
  active?: Active;
}

/**
 * Required, because a stored group has its id. Ids may come as text and are written without
 * quotes: admin '5' gives UserGroupAdmin_ID eq 5. Filters left undefined add no condition.
 */
export const getUserGroups = ({ admin, type, name, active }: GroupFilter, page?: Page): Read<Required<UserGroup>[]> =>
  listOf(
    'UserGroups',
    [bare('UserGroupAdmin_ID', admin), bare('UserGroupType_ID', type), contains('Name', name), isActive(active)],
    page,
  );

/**
 * Built without listOf, which has no place for a $select.
 */
export const getUserGroupTypes = (): Read<{ ZV_UserGroupType_ID: number; Name: string }[]> => ({
  entity: 'UserGroupTypes',
  system: 'system',
  query: ['$count=true', ...filter(bare('ZV_IsApp', true), isActive(true)), '$select=Name,ZV_UserGroupType_ID'],
});
