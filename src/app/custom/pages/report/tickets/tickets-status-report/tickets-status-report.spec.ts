/*
 * Checks how the form of the tickets status report becomes a request, how a stored search comes
 * back, which fields lock each other and what is derived from a ticket. Each form is the empty one
 * with a few choices laid over it.
 */
import { expect, it } from 'vitest';
import { textOf } from '@core/backend/testing';
import { getListReportAging, stored, locked, start } from './tickets-status-report';
import { factsOf } from './tickets-status-report-rows';

const manager = { Ad_User_ID: 77, S_User_ID: 'U7', Tipo_Lider: 'DM', Name: 'Helena' };
const consultant = { Ad_User_ID: 42, S_User_ID: 'U42', Tipo_Lider: 'CS', Name: 'Nuno' };
const january = { changedFrom: new Date(2024, 0, 1), changedTo: new Date(2024, 0, 31) };
/**
 * The end of the period is sent as the last second of its day, so that changes made on 31 January
 * count.
 */
const changed = 'Filter_Change_At_From eq 2024-01-01T00:00:00Z and Filter_Change_At_To eq 2024-01-31T23:59:59Z';
const category = (id: string) => ({ id, level: 1, description: id, aspId: '', guid: id, parent: null });

/**
 * Pairs of choices and the conditions they must give, in this order. A consultant takes the
 * manager's place in type and user ID, but the manager stays as supervisor. A ticket number leaves
 * nothing else, not even the dates.
 */
const searches: [object, string][] = [
  [
    { manager, consultant, ...january, statuses: ['E0001', 'E0002'] },
    `Filter_Type_S_User eq 'CS' and Filter_S_User_ID eq 'U42' and Filter_Supervisor_ID eq 77 and ${changed} and Filter_Status_List eq 'E0001-E0002'`,
  ],
  [
    { manager, ...january },
    `Filter_Type_S_User eq 'DM' and Filter_S_User_ID eq 'U7' and Filter_Supervisor_ID eq 77 and ${changed}`,
  ],
  // The form can hold both a manager and a contract only after the user has come back from a ticket.
  [
    { manager, contract: '0012', ...january },
    `Filter_Contract_ID eq '0012' and Filter_Supervisor_ID eq 77 and ${changed}`,
  ],
  [{ contract: '0012', ...january, number: '8000' }, "Filter_Object_ID eq '8000'"],
  [
    { ...january, type: { id: 'ZI01' }, category1: category('A'), category2: category('B'), proactive: 'Z02' },
    `${changed} and Tipo_Processo eq 'ZI01' and Cat1 eq 'A' and Cat2 eq 'B' and ExternPro eq 'Z02'`,
  ],
];

it.each(searches)('tickets for %o', (chosen, conditions) => {
  const form = { ...start, ...chosen };
  const expected = `ReportAgingService?$filter=Filter_RSC eq true and ${conditions} [180 s]`;
  expect(textOf(getListReportAging(form))).toBe(expected);
  // Reading sets restored, which opens the locks but must not change what is asked.
  const back = stored.read(JSON.parse(JSON.stringify(stored.write(form))))!;
  expect(textOf(getListReportAging(back))).toBe(expected);
});

// The consultant is locked at first, since one can be chosen only under a manager. In the last
// case restored opens everything, although a number, a manager and a contract are all present.
it.each([
  [{}, { contract: false, manager: false, consultant: true }],
  [{ manager }, { contract: true, manager: false, consultant: false }],
  [{ contract: '1' }, { contract: false, manager: true, consultant: true }],
  [
    { number: '8000', manager },
    { contract: true, manager: true, consultant: true },
  ],
  [
    { number: '8000', manager, contract: '1', restored: true },
    { contract: false, manager: false, consultant: false },
  ],
])('with %o chosen, these are locked: %o', (chosen, expected) => {
  const form = { ...start, ...chosen };
  // Runs every rule in locked, so a new rule needs its result in each of these cases.
  expect(Object.fromEntries(Object.entries(locked).map(([name, rule]) => [name, rule(form)]))).toEqual(expected);
});

// Tickets hold only the fields that matter to the case. The default for confirmAt is needed
// because factsOf leaves the time empty for null, not for a missing field. The translator returns
// the key itself, so the expected texts are keys.
it.each([
  [{ icon: 0, processType: null }, { kind: { title: 'REPORT.OUTSOURCING.TICKET_STATUS.TICKET' } }],
  [{ icon: 6, processType: 'Incidente' }, { kind: { title: 'Incidente' } }],
  [{ icon: 11 }, { kind: null }],
  [{ ticketConfirmationDate: null }, { updatedTime: '' }],
  [{ ticketConfirmationDate: '0', ticketConfirmationHr: '10:00:00' }, { updatedTime: '- 10:00:00' }],
  [{ category: 'Z09' }, { efficiency: 'Z09' }],
  [{ percSLA: '85.5 %' }, { sla: 85.5 }],
  [{ percSLA: null }, { sla: null }],
])('shows a ticket with %o', (ticket, expected) =>
  expect(factsOf({ percSLA: '1 %', confirmAt: null, ...ticket } as never, (key) => key)).toMatchObject(expected),
);
