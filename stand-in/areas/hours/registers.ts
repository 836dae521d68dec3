/*
 * Handles changes to approvers and periods, and creates their sample rows. A handler checks the
 * request, throws if a rule is broken and calls save only afterwards, so a refusal leaves the
 * stored rows as they were. Approvers matter to the hours closure: active ones get a line when a
 * period is opened, and one with an unapproved line can't be deleted. A period of system 1 shares
 * its flag for managers with the timesheet period it is based on: saving writes the flag there,
 * and listing reads it from there.
 */
import {
  ADDRESS,
  answer,
  type Area,
  breaksRule,
  businessUnits,
  type Call,
  clock,
  employeeById,
  head,
  inRecord,
  type Make,
  managers,
  type Period,
  type Row,
  t,
  timesheetPeriods,
} from '../../area';

const admin = ['admin'] as const;
const saved = t('The approver was saved.', 'O aprovador foi salvo.', 'El aprobador fue guardado.');

function checkTerm({ TermApproval }: Row): void {
  // The hours need two digits but may exceed 23, so 48:00 passes while 9:30 doesn't. A missing
  // term is tested as the text "undefined" and refused too.
  if (!/^\d\d:[0-5]\d$/.test(TermApproval))
    throw breaksRule(t('The term reads like 09:30.', 'O prazo tem a forma 09:30.', 'El plazo tiene la forma 09:30.'));
}

function addApprover({ store, body }: Call, save: (more: Row) => Row) {
  const employee = employeeById(body['EmpId']);
  if (!employee)
    throw breaksRule(
      t('There is no such collaborator.', 'Este colaborador não existe.', 'Este colaborador no existe.'),
    );
  // An employee can be registered once, whether the existing entry is active or not.
  if (store.rows('ApproversService').some(({ EmpId }) => EmpId === employee.id))
    throw breaksRule(
      t(
        'This collaborator is an approver already.',
        'Este colaborador já é aprovador.',
        'Este colaborador ya es aprobador.',
      ),
    );
  checkTerm(body);
  // The name is taken from the employee, not from the request.
  return answer(save({ Name: employee.name }), saved);
}

function removeApprover({ store, key }: Call, save: () => Row) {
  // The address holds the id of the register entry, but closure lines refer to approvers by
  // employee id, so it is translated first.
  const employee = store.rows('ApproversService').find(({ Id }) => Id === key['Id'])?.['EmpId'];
  if (store.rows('ClosurePeriodDetailService').some(({ ApproverId, Approved }) => ApproverId === employee && !Approved))
    throw breaksRule(
      t(
        'This approver still has a period to approve.',
        'Este aprovador ainda tem um período a aprovar.',
        'Este aprobador aún tiene un período por aprobar.',
      ),
    );
  return answer(save(), t('The approver was deleted.', 'O aprovador foi excluído.', 'El aprobador fue eliminado.'));
}

/** The months that a new period can be based on: two to come, the current one and 19 before it. */
function basePeriods(today: Date): Period[] {
  // The month number counts from 1 and may leave the range 1 to 12 below, because Date carries it
  // into another year: November plus 2 becomes January of the next year, and March minus 12 is
  // March of the previous one.
  const [{ year, number }] = timesheetPeriods(today);
  const backFrom = (month: number) => timesheetPeriods(new Date(year, month - 1, 1));
  // The first list starts two months ahead and the second 12 months back. These starts are 14
  // months apart, so the lists join without a gap or an overlap only as long as timesheetPeriods
  // returns 14 months. The slice then takes 8 from the second.
  return [...backFrom(number + 2), ...backFrom(number - 12)].slice(0, 22);
}

function periods({ today, daysAgo }: Make): Row[] {
  // Dropping the two months to come makes 0 the current month. The ids run down from 140 to 121
  // for system 1 and from 240 to 221 for system 2, so they don't collide.
  return [1, 2].flatMap((SystemId) =>
    basePeriods(today)
      .slice(2)
      .map(({ id, name, from, to }, back) => ({
        IdPeriod: SystemId * 100 + 40 - back,
        SystemId,
        BasePeriod: id,
        Description: name,
        InitialDate: from,
        FinalDate: to,
        Active: back < 14,
        OpenManagers: back >= 2,
        OpenRM: back > 0,
        ClosureBH: back > 3,
        CreatedBy: 'admin',
        RegisterDate: from,
        ModifiedBy: back % 2 ? 'admin' : null,
        ModifiedDate: back === 1 ? daysAgo(0, 8) : back % 2 ? to : null,
        // One period belongs to a unit that no list has, because it has been dissolved.
        BusinessUnit: back === 5 ? 'UN09.001' : businessUnits[back % businessUnits.length].code,
      })),
  );
}

/** Returns the row of `FilterPeriodService` that a period opens to managers. Only the periods of system 1 do that. */
const openedBy = ({ store }: Call, { SystemId, BasePeriod }: Row) =>
  store.rows('FilterPeriodService').find(({ periodId }) => SystemId === 1 && periodId === BasePeriod);

/**
 * Shared by creating and updating. The fields in the last argument win over those set here; an
 * update passes none.
 */
function storePeriod(call: Call, save: (more: Row) => Row, more: Row) {
  const { body, user } = call;
  // Checked before save, so a request under another login changes nothing.
  if (body['Login'] !== user.login)
    throw breaksRule(t('This login is not yours.', 'Este login não é o seu.', 'Este usuario no es el suyo.'));
  const OpenManagers = body['IsPeriodOpenToManagers'];
  const row = save({ OpenManagers, OpenRM: body['IsOpenRM'], ModifiedBy: user.login, ModifiedDate: clock(), ...more });
  // This has to follow save, since the system and the base period are read from the saved row. For
  // system 2 nothing is found and no timesheet period changes. For system 1 the flag set here
  // decides whether approvers may approve the period.
  const period = openedBy(call, row);
  if (period) period['OpenedToManagers'] = OpenManagers;
  return answer(null, t('The period was saved.', 'O período foi salvo.', 'El período fue guardado.'));
}

function addPeriod(call: Call, save: (more: Row) => Row) {
  const { store, body, user } = call;
  // The two months to come are allowed here, although the sample rows leave them out. A base
  // period of null matches no month and is refused.
  const base = basePeriods(store.today).find(({ id }) => id === body['BasePeriod']);
  if (!base) throw breaksRule(t('Choose a base period.', 'Escolha um período base.', 'Elija un período base.'));
  // The dates are copied from the base period, so the request can't set its own.
  const dates = { InitialDate: base.from, FinalDate: base.to };
  return storePeriod(call, save, { ...dates, CreatedBy: user.login, RegisterDate: clock() });
}

/** The approvers and the periods of both systems, which administrators keep for the hours process. */
export const area: Area = {
  zv: {
    ApproversService: {
      key: 'Id',
      read: admin,
      rows: [...managers, head].map(({ id, name }, i) => ({
        Id: i + 1,
        EmpId: id,
        Name: name,
        TermApproval: ['48:00', '24:00', '08:30'][i % 3],
        Active: id !== head.id,
      })),
      value: inRecord('Approvers'),
      create: { required: ['EmpId', 'TermApproval'], run: addApprover },
      update: {
        // The term is checked on each update, so even a request that changes something else has to
        // send it.
        run: ({ body }, save) => {
          checkTerm(body);
          return answer(save(), saved);
        },
      },
      remove: { run: removeApprover },
    },
    BasePeriodService: {
      read: admin,
      // Replacing a text instead of a pattern changes the first match only, so just the first
      // blank of each name is doubled.
      rows: ({ today }) =>
        // The backend pads names with blanks.
        basePeriods(today).map(({ id, name }) => ({
          Value: id,
          Description: name.map((text) => text.replace(' ', '  ')),
        })),
    },
    PeriodReportService: {
      key: 'IdPeriod',
      read: admin,
      rows: periods,
      // Both flags are worked out at each read. For system 1 the timesheet period's flag wins over
      // the row's own, which remains for system 2 and for months that have no timesheet period.
      // Sorting by id puts the newest month of a system first.
      list: (rows, call) =>
        rows
          .map((row): Row => ({
            ...row,
            Current: row['BasePeriod'] === timesheetPeriods(call.store.today)[0].id,
            OpenManagers: openedBy(call, row)?.['OpenedToManagers'] ?? row['OpenManagers'],
          }))
          .sort((a, b) => b['IdPeriod'] - a['IdPeriod']),
      value: inRecord('Periods'),
      create: { run: addPeriod },
      update: { run: (call, save) => storePeriod(call, save, {}) },
    },
  },
  menu: [
    { title: t('Approvers', 'Aprovadores', 'Aprobadores'), route: ADDRESS.approvers },
    {
      title: t('Periods of system 1', 'Períodos do sistema 1', 'Períodos del sistema 1'),
      route: ADDRESS.periodsSystem1,
    },
    {
      title: t('Periods of system 2', 'Períodos do sistema 2', 'Períodos del sistema 2'),
      route: ADDRESS.periodsSystem2,
    },
  ].map((entry) => ({ ...entry, folder: 'Administration/Hours', roles: admin })),
};
