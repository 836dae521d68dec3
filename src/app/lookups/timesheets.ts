import { bare, Clause, filter } from '@core/backend/query';
import { Read, tidied } from '@core/backend/read';
import { entityList, lookup } from '@forms/option-list';

// Lists of the system in which people record their hours. It pads names with blanks, which `tidied` removes.

/** A month for recording hours, which goes from the 26th to the 25th. */
export interface PeriodOption {
  periodId: number | string;
  descr: string;
  /** Whether managers can approve hours of this month. */
  OpenedToManagers: boolean;
}

/** The months for recording hours, newest first. Use them in a field with `unsorted`. */
export const timesheetPeriods = lookup((): Read<PeriodOption[]> => ({ entity: 'FilterPeriodService' }), {
  id: 'periodId',
  text: 'descr',
});

/** The statuses of consultants: at work, on leave, left. */
export const consultantStatuses = entityList('StatusFilterService', 'statusID', 'name', tidied);

/** All employees, or those who meet the conditions: `new OptionList(screen, (…) => getCollaborators(…), COLLABORATOR)`. */
export const getCollaborators = (...conditions: (Clause | Clause[])[]) =>
  tidied<{ empId: number; collaborator: string }>({
    entity: 'FilterCollaboratorService',
    query: filter(...conditions),
  });

export const COLLABORATOR = { id: 'empId', text: 'collaborator' } as const;

export const collaborators = lookup(() => getCollaborators(), COLLABORATOR);

export const getBusinessUnits = (...conditions: Clause[]) =>
  tidied<{ Value: string; Name: string }>({ entity: 'FilterBusinessUnitsService', query: filter(...conditions) });

/** Business units with consultants, as far as the user's role may see them. */
export const consultantUnits = lookup(
  () => getBusinessUnits(bare('OnlyConsultants', true), bare('ValidateByRole', true)),
  { id: 'Value', text: 'Name' },
);
