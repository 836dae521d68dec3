/*
 * Checks the employee report without a real backend: the wording of its three requests, the order
 * in which its lists load and reload, and the text of some cells. The second test plays one
 * session from the first list to clearing the panel, so its steps build on each other.
 */
import { signal } from '@angular/core';
import { expect, it } from 'vitest';
import { textOf } from '@core/backend/testing';
import { fakeBackend } from '@core/backend/testing-backend';
import { List } from '@lists/list';
import { columnOf } from '@shared/table/table-column';
import { employeeColumns } from './employee-columns';
import {
  EmployeeReportRow,
  Filter,
  getEmployeeDownload,
  getEmployees,
  getFilteredCollaborators,
  start,
} from './employee-reads';
import { employees } from './report-employee';

const backend = fakeBackend();
const page = { hits: 1000, page: 1, sort: 'Colaborador', order: 'asc' as const };
const ORDER = "Filter_OrderBy eq 'Colaborador asc'";

it('words each of the three requests in its own order', () => {
  // Allocable "1" means no and has to arrive as 0, the quote in O'P has to be doubled, and the
  // missing leftFrom has to become 1970-01-01.
  const form: Filter = {
    company: '1',
    placeOfWork: 'SP',
    allocable: '1',
    statuses: ['1', '3'],
    workingGroup: 'G',
    profile: "O'P",
    level: '2',
    seniority: 'SR',
    role: 'R',
    module: 'M',
    department: '9',
    unit: 'UN01',
    collaborator: '55',
    hiredFrom: new Date(2024, 0, 2),
    hiredTo: new Date(2024, 0, 31),
    leftFrom: null,
    leftTo: new Date(2024, 5, 1),
  };
  const placed =
    "Filter_Base eq 1 and Filter_City eq 'SP' and Filter_Allocable eq 0 and Filter_Status eq 1 and Filter_Status eq 3 and Filter_WorkingGroup eq 'G' and Filter_Profile eq 'O''P' and Filter_Level eq 2 and Filter_Seniority eq 'SR' and Filter_Role eq 'R' and Filter_Module eq 'M'";
  const [from, to] = ['Filter_StartDate eq 2024-01-02T00:00:00Z', 'Filter_EndDate eq 2024-01-31T00:00:00Z'];
  const left =
    'Filter_RescissionStartDate eq 1970-01-01T00:00:00Z and Filter_RescissionEndDate eq 2024-06-01T00:00:00Z';
  const who = 'Filter_Department eq 9 and Filter_Collaborator eq 55';
  // The requests differ in the place of hiredTo, in whether the person is named, in the two blanks
  // before the unit and in paging, which only the employees have.
  expect(
    [getFilteredCollaborators(form), getEmployees(form, page), getEmployeeDownload(form, page)].map(textOf),
  ).toEqual([
    `FilterCollaboratorService?$filter=${placed} and ${from} and ${to} and ${left} and Filter_Department eq 9 and Filter_BusinessUnit eq 'UN01'`,
    `EmployeeService?$filter=${placed} and ${who} and ${from} and ${left} and ${to} and Filter_BusinessUnit eq  'UN01' and ${ORDER} and top eq 1000 and skip eq 1`,
    `EmployeeDownloadService?$filter=File_Type eq 'XLS' and ${placed} and ${who} and ${from} and ${to} and ${left} and Filter_BusinessUnit eq 'UN01' and ${ORDER} [60 s]`,
  ]);
  // An untouched form leaves nothing but order and paging.
  expect(textOf(getEmployees(start, page))).toBe(`EmployeeService?$filter=${ORDER} and top eq 1000 and skip eq 1`);
});

it('asks for its lists in turn, past a failure, and then keeps the collaborators in step with the filters', async () => {
  const { form, panel } = backend.create(() => new List(employees));
  const PEOPLE = 'FilterCollaboratorService';
  // Answers the waiting request for collaborators with an empty list and returns its decoded
  // query, or an empty text if it had none.
  const asked = async () => decodeURIComponent((await backend.answer(PEOPLE, { value: [] })).url.split('?')[1] ?? '');
  for (const list of [
    'BaseService',
    'City',
    'Status',
    'WorkingGroup',
    'Profile',
    'Level',
    'Seniority',
    'Role',
    'ModuleService',
    'Department',
    'BusinessUnitsService',
  ]) {
    // Exactly one list is waiting at a time, and the panel is not ready meanwhile.
    expect([backend.waiting(), panel.ready()]).toEqual([[`Filter${list}`], false]);
    // A failed list must not stop the chain. This one is asked for again when the panel is cleared
    // below.
    if (list === 'City') await backend.fail('FilterCity', 500);
    else
      await backend.answer('Filter', {
        value: list === 'BusinessUnitsService' ? [{ Value: 'UN01', Name: 'One' }] : [],
      });
  }
  // The only unit was chosen by itself before the collaborators were asked for.
  expect(await asked()).toBe("$filter=Filter_BusinessUnit eq 'UN01'");
  expect(panel.ready()).toBe(true);

  // The change of allocable drops collaborator 55, and of the two requests it causes only one is
  // left waiting.
  form.enter('collaborator', '55');
  form.enter('allocable', '1');
  form.enter('allocable', '2');
  expect([backend.waiting(), form.values().collaborator]).toEqual([[PEOPLE], null]);
  await backend.fail(PEOPLE, 500);
  form.enter('hiredTo', new Date(2024, 0, 31));
  expect(await asked()).toMatch(/Allocable eq 1 and Filter_StartDate eq 1970.* and Filter_EndDate eq 2024-01-31/);
  // A mistyped and an emptied day load nothing.
  form.enter('hiredFrom', new Date(NaN));
  form.enter('hiredTo', null);
  expect(backend.waiting()).toEqual([]);

  // Clearing asks for the collaborators without conditions, empties the unit although it has only
  // one entry, and asks again for FilterCity, which had failed.
  panel.clear();
  expect([await asked(), form.values().unit, backend.waiting()]).toEqual(['', null, ['FilterCity']]);
});

/**
 * Turns a key into its last part and a blank, so a key ending in _BIGGER gives "BIGGER ".
 */
const texts = { translateLabel: (key: string) => `${key.split('_').at(-1)} `, language: signal('en_US' as const) };
const sign = (colour: string | undefined, title: string) => ({ icon: 'fas fa-circle', class: colour, title });

// A bonus is a fraction shown as a percentage, 0.125 as 12.50%, and text that is no number stays
// blank. For situationCost, null and undefined share the title, but only null gets the grey
// colour.
it.each<[keyof EmployeeReportRow, unknown, unknown]>([
  ['bonus', 0.125, '12.50%'],
  ['bonus', 12.5, '1,250.00%'],
  ['bonus', null, ''],
  ['bonus', '12 months', ''],
  ['multiplePPR', 2, '2.00'],
  ['multiplePPR', null, '-'],
  ['situationCost', 'BIGGER', sign('red-icon', 'BIGGER R$1,234.50')],
  ['situationCost', 'SMALLER', sign('blue-icon', 'SMALLER R$1,234.50')],
  ['situationCost', 'EQUALS', sign(undefined, 'EQUALS ')],
  ['situationCost', null, sign('grey-icon', 'NULL ')],
  ['situationCost', undefined, sign(undefined, 'NULL ')],
])('shows %s %o as %o', (field, value, shown) => {
  const { columns } = employeeColumns(
    texts,
    () => true,
    () => true,
  );
  // The idealCost of 1234.5 supplies the amount in the titles for BIGGER and SMALLER.
  expect(columnOf(columns, field).text!({ empId: 1, idealCost: 1234.5, [field]: value }, 'cell')).toEqual(shown);
});
