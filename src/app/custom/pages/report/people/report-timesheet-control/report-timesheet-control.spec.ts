/*
 * Checks how the timesheet control report words its request and how its lists of managers and
 * collaborators follow the filters.
 */
import { expect, it } from 'vitest';
import { textOf } from '@core/backend/testing';
import { fakeBackend } from '@core/backend/testing-backend';
import { List } from '@lists/list';
import { getPointControl, timeClock } from './report-timesheet-control';

const backend = fakeBackend();

it('sends the number of the page, and both days as their midnights in whatever order', () => {
  // The first day is later than the last; both must be sent as they are, not swapped.
  const form = {
    unit: 'U1',
    manager: '7',
    status: '1',
    collaborator: '9',
    from: new Date(2024, 1, 2),
    to: new Date(2024, 0, 31),
  };
  // Page 2 gives $skip=2, not a number of rows.
  expect(textOf(getPointControl('DB', form, { hits: 1000, page: 2 }, 'XLS'))).toBe(
    "PointControl?$top=1000&$skip=2&$count=true&$filter=Database eq 'DB' and BusinessUnit eq 'U1' and Manager eq 7 and Status eq 1 and Collaborator eq 9 and DateFrom eq 2024-02-02T00:00:00Z and DateTo eq 2024-01-31T00:00:00Z and File_Type eq 'XLS'",
  );
});

it('narrows managers and collaborators by the newest filters, also while they load', async () => {
  const { form } = backend.create(() => new List(timeClock));
  const asked = async (entity: string) =>
    decodeURIComponent((await backend.answer(entity, { value: [] })).url).split('?')[1];
  // The four lists are asked for at once, not in turn.
  expect(backend.waiting()).toEqual([
    'FilterBusinessUnitPointControl',
    'FilterStatusPointControl',
    'FilterManager',
    'FilterCollaborator',
  ]);
  form.enter('manager', '7');
  form.enter('status', '1');
  form.enter('collaborator', '9');
  // The new unit drops manager and collaborator but keeps the status, so the managers are asked
  // for by unit alone and the collaborators by unit and status.
  form.enter('unit', 'U1');
  const unit = "$count=true&$filter=Database eq 'DUZ_ODE_ZU01' and BusinessUnit eq 'U1'";
  expect([await asked('FilterManager'), await asked('FilterCollaborator')]).toEqual([unit, `${unit} and Status eq 1`]);
  expect(form.values()).toMatchObject({ manager: null, collaborator: null });
});
