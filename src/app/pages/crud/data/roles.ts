/*
 * Builds the read request for the list of roles: each filter field becomes a condition, and
 * `listOf` receives all three together with the optional page.
 */
import { contains } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { Page } from '@lists/page';
import { Active, isActive, listOf } from './list-query';

export interface Role {
  AD_Role_ID: number;
  Name: string;
  Description: string | null;
  IsActive: boolean;
}

export interface RoleFilter {
  name?: string;
  description?: string;
  active?: Active;
}

export const getRoles = ({ name, description, active }: RoleFilter, page?: Page): Read<Role[]> =>
  listOf('Roles', [contains('Name', name), contains('Description', description), isActive(active)], page);
