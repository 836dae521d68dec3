import { inject } from '@angular/core';
import { bare, Clause, filter, text } from '@core/backend/query';
import { Read, tidied } from '@core/backend/read';
import { AppEnvService } from '@core/environment/app-env.service';
import { Screen } from '@core/screen/screen';
import { entityList, OptionList } from '@forms/option-list';

/** The firm's own companies, which employ people and send invoices. */
export const companyNames = entityList('FilterBaseService', 'idBase', 'baseName', tidied);

/** Query options for entities that need the company's database as their first condition. */
export const inDatabase = (database: string, ...conditions: Clause[]): string[] => [
  '$count=true',
  ...filter(text('Database', database), conditions),
];

export interface StaffMember {
  Id: number;
  Name: string;
  Login: string;
}

export interface StaffFilter {
  unit?: string | null;
  manager?: string | number | null;
  status?: string | null;
}

const getStaffManagers = (database: string, { unit }: StaffFilter = {}): Read<StaffMember[]> => ({
  entity: 'FilterManager',
  query: inDatabase(database, text('BusinessUnit', unit)),
});

const getStaffMembers = (database: string, { unit, manager, status }: StaffFilter = {}): Read<StaffMember[]> => ({
  entity: 'FilterCollaborator',
  query: inDatabase(database, text('BusinessUnit', unit), bare('Manager', manager), bare('Status', status)),
});

/**
 * Loads the managers and employees of the configured database. To narrow one of the lists, load it again, for example with
 * `load({ manager })`.
 */
export function managersAndStaff(screen: Screen) {
  const database = inject(AppEnvService).FILTER_DATABASE;
  const list = (read: typeof getStaffMembers) =>
    new OptionList(screen, (asked: StaffFilter) => read(database, asked), { id: 'Id', text: 'Name' }).load({});
  return { managers: list(getStaffManagers), collaborators: list(getStaffMembers) };
}
