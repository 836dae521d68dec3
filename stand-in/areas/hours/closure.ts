/*
 * Answers the requests of the hours closure by changing rows in the store. A closure and its
 * approvers' lines are separate rows, joined by the id of the timesheet period: blocking is a flag
 * on the closure, while approval and payment are flags on the lines. The handlers look these rows
 * up for each request, refuse what breaks a rule by throwing, and otherwise change them in place.
 * The lists derive what a caller sees, such as the number of pending approvers, from the same rows
 * when they are read.
 */
import {
  ADDRESS,
  answer,
  type Area,
  asked,
  breaksRule,
  type Call,
  clock,
  employeeById,
  inRecord,
  leaders,
  type Row,
  t,
} from '../../area';
import { appointments, closureLines, closurePeriods, newLine } from './closure-rows';
import { download, timesheetPeriod } from './hours';

const refusals = {
  notAllowed: t(
    'Only administrators and managers may open or block a period.',
    'Somente administradores e gestores podem abrir ou bloquear um período.',
    'Solo administradores y gerentes pueden abrir o bloquear un período.',
  ),
  opened: t('This period has been opened already.', 'Este período já foi aberto.', 'Este período ya fue abierto.'),
  blocked: t('This period is blocked.', 'Este período está bloqueado.', 'Este período está bloqueado.'),
  noApprover: t(
    'You are no approver of this period.',
    'Você não é aprovador deste período.',
    'Usted no es aprobador de este período.',
  ),
  notOpen: t(
    'This period is not open to managers.',
    'Este período não está aberto aos gestores.',
    'Este período no está abierto a los gerentes.',
  ),
  approved: t('You have approved this period already.', 'Você já aprovou este período.', 'Ya aprobó este período.'),
  notApproved: t(
    'Approve the period before paying it.',
    'Aprove o período antes de pagá-lo.',
    'Apruebe el período antes de pagarlo.',
  ),
  paid: t('These hours have been paid already.', 'Estas horas já foram pagas.', 'Estas horas ya fueron pagadas.'),
  hours: t(
    'Each collaborator needs hours to pay, such as 8:30.',
    'Cada colaborador precisa de horas a pagar, como 8:30.',
    'Cada colaborador necesita horas a pagar, como 8:30.',
  ),
};

/**
 * Throws when the condition holds, so a handler goes on past this call only if the rule is kept.
 * The order of these calls decides which reason is reported when several apply.
 */
function refuse(when: boolean, why: keyof typeof refusals): void {
  if (when) throw breaksRule(refusals[why]);
}

/**
 * Approving and paying write to the rows found here, so they have to be the stored objects and not
 * copies. The comparison is strict: a period id given as text would not match a numeric one.
 */
const linesOf = ({ store }: Call, period: unknown): Row[] =>
  store.rows('ClosurePeriodDetailService').filter(({ PeriodId }) => PeriodId === period);

const ownLines = (call: Call, period: unknown) =>
  linesOf(call, period).filter(({ ApproverId }) => ApproverId === call.user.id);

const closureOf = ({ store }: Call, period: unknown) =>
  store.rows('ClosurePeriodService').find(({ ZVX_BusinessOnePeriod_ID: id }) => id === period);

/**
 * A period without a closure counts as not blocked.
 */
const isBlocked = (call: Call, period: unknown): boolean => !!closureOf(call, period)?.['Processed'];

const mayManage = ({ role }: Call) => role.name === 'admin' || role.name === 'manager';

function withApprovers(closure: Row, call: Call): Row {
  const period = closure['ZVX_BusinessOnePeriod_ID'];
  // An approver may have several lines, which he approves together.
  const lines = new Map(linesOf(call, period).map((line) => [line['ApproverId'], line]));
  // The map holds one entry for each approver, the last of his lines. Helena's two lines in the
  // period four back therefore count as one approver.
  const Approvers = [...lines.values()].map(({ ApproverId, Approved, ApprovedDate, AutomaticallyApproved }) => ({
    ApproverId,
    Approver: employeeById(ApproverId)!.name,
    Approved,
    ApprovedDate,
    AutomaticallyApproved,
  }));
  // Here the count of approvers who have approved, unlike the flag of the same name on each of
  // them. With six approvers of whom five have approved, Pending is 1. A period without lines
  // gives 0 for both.
  const Approved = Approvers.filter((approver) => approver.Approved).length;
  const Description = timesheetPeriod(call, period)['descr'];
  return { ...closure, Description, Pending: Approvers.length - Approved, Approved, Approvers };
}

/**
 * Returns the id of the approver whose appointments are requested: the one in the filter, otherwise the caller, if he approves
 * the period. Undefined stands for everybody's.
 */
function approverMeant(call: Call): string | undefined {
  const { Manager, IdPeriodo } = call.named;
  if (Manager) return String(Manager[0]);
  // The id is returned as text because appointments hold their manager as text. Without a period
  // in the filter no line matches, so nobody is singled out.
  return ownLines(call, IdPeriodo?.[0]).length ? String(call.user.id) : undefined;
}

/** Approvers see only their own lines of a period. Everybody else sees all of them. */
function linesSeen(rows: Row[], call: Call): Row[] {
  const own = (line: Row) => line['ApproverId'] === call.user.id;
  // This is decided for each period: a caller with a line in one period still sees everybody's
  // lines in another where he has none.
  const approves = new Set(rows.filter(own).map(({ PeriodId }) => PeriodId));
  return rows
    .filter((line) => own(line) || !approves.has(line['PeriodId']))
    .map((line) => ({ ...line, CanPay: own(line) && line['Approved'] && !isBlocked(call, line['PeriodId']) }));
}

/**
 * The checks come before the first write, so a refused request adds neither a closure nor lines.
 * Opening leaves OpenedToManagers as it is, and approvals stay refused until that flag is set on
 * the timesheet period.
 */
function open(call: Call, save: (more: Row) => Row) {
  const { store, body } = call;
  refuse(!mayManage(call), 'notAllowed');
  const { periodId } = timesheetPeriod(call, body['PeriodId']);
  refuse(!!closureOf(call, periodId), 'opened');
  save({ ZVX_BusinessOnePeriod_ID: periodId, Processed: false, ProcessedOn: null });
  const approvers = store.rows('ApproversService').filter(({ Active }) => Active);
  // Without a team argument, newLine takes up to 12 active employees whom the approver manages. If
  // he manages nobody, his line has no details.
  const lines = approvers.map(({ EmpId }) => newLine(periodId, EmpId, () => store.newId()));
  store.rows('ClosurePeriodDetailService').push(...lines);
  return answer(null, t('The period was opened.', 'O período foi aberto.', 'El período fue abierto.'));
}

function block(call: Call, save: (more?: Row) => Row) {
  refuse(!mayManage(call), 'notAllowed');
  // Called without fields, save serves to get the closure in the address. Its flag is read before
  // it is set, so a second blocking is refused and the first ProcessedOn stays.
  const closure = save();
  refuse(closure['Processed'], 'blocked');
  Object.assign(closure, { Processed: true, ProcessedOn: clock() });
  return answer(null, t('The period was blocked.', 'O período foi bloqueado.', 'El período fue bloqueado.'));
}

function approve(call: Call) {
  const { periodId, OpenedToManagers } = timesheetPeriod(call, call.body['PeriodId']);
  const lines = ownLines(call, periodId);
  // This check has to precede the one on the first line, which needs at least one line to exist.
  refuse(!lines.length, 'noApprover');
  // Blocked is tested before opened, so a blocked period is reported as such whatever its
  // OpenedToManagers says.
  refuse(isBlocked(call, periodId), 'blocked');
  refuse(!OpenedToManagers, 'notOpen');
  // The first line can speak for the others because an approver's lines in a period are approved
  // together.
  refuse(lines[0]['Approved'], 'approved');
  for (const line of lines) Object.assign(line, { Approved: true, ApprovedDate: clock() });
  return answer(null, t('The period was approved.', 'O período foi aprovado.', 'El período fue aprobado.'));
}

/** Pays the line in the address, and with it all lines that its approver has in the same period. */
function pay(call: Call) {
  const { store, key, body } = call;
  const id = key['ZVX_ClosurePeriodLine_ID'];
  const line = store.rows('ClosurePeriodDetailService').find((each) => each['ZVX_ClosurePeriodLine_ID'] === id);
  // An unknown id leaves the line undefined, which no user id equals, so it is refused here as
  // well. The line is certain to exist from here on.
  refuse(line?.['ApproverId'] !== call.user.id, 'noApprover');
  const lines = ownLines(call, line!['PeriodId']);
  // Blocked comes before paid: the sample lines of blocked periods are both, and the caller is
  // told that the period is blocked.
  refuse(isBlocked(call, line!['PeriodId']), 'blocked');
  refuse(!line!['Approved'], 'notApproved');
  refuse(line!['AlreadyPaid'], 'paid');
  // Looks up the requested hours by the id of the detail, so the order of the list doesn't matter
  // and entries for other details are ignored.
  const hoursFor = ({ ZVX_ClosurePeriodLineDetail_ID: detail }: Row) =>
    body['ListToPay'].find((entry: Row) => entry['ZVX_ClosurePeriodLineDetail_ID'] === detail)?.ApprovedAmount;
  const details: Row[] = lines.flatMap(({ Details }) => Details);
  // Hours have one to three digits and minutes run from 00 to 59: 8:30 passes, 8:75 doesn't. A
  // detail missing from the list gives undefined, which is tested as the text "undefined" and
  // fails. The list must therefore cover the details of all the approver's lines in the period.
  // Everything is checked before the first amount is written, so a refusal leaves nothing half
  // paid.
  refuse(!details.every((detail) => /^\d{1,3}:[0-5]\d$/.test(hoursFor(detail))), 'hours');
  for (const detail of details) detail['Paid'] = hoursFor(detail);
  for (const each of lines) each['AlreadyPaid'] = true;
  return answer(null, t('The hours were paid.', 'As horas foram pagas.', 'Las horas fueron pagadas.'));
}

/** The closure of timesheet periods. Each is opened, then approved and paid by its approvers, and finally blocked. */
export const area: Area = {
  zv: {
    FilterClosurePeriodService: {
      read: leaders,
      rows: ({ rows }) => rows('FilterPeriodService').map(({ periodId, descr }) => ({ Value: periodId, Name: descr })),
    },
    ClosurePeriodService: {
      key: 'ZVX_ClosurePeriod_ID',
      read: leaders,
      rows: closurePeriods,
      // The approvers are added at each read, so an approval shows in the next list. The highest
      // period id comes first.
      list: (rows, call) =>
        rows
          .map((closure) => withApprovers(closure, call))
          .sort((a, b) => b['ZVX_BusinessOnePeriod_ID'] - a['ZVX_BusinessOnePeriod_ID']),
      create: { required: ['PeriodId'], run: open },
    },
    BlockClosurePeriodService: { rowsOf: 'ClosurePeriodService', read: leaders, update: { run: block } },

    AppointmentDetailsService: {
      read: leaders,
      rows: appointments,
      list: (rows, call) => {
        const approver = approverMeant(call);
        // An approver who names no manager gets his own appointments. He can see another's by
        // naming him in the filter.
        return approver ? rows.filter(({ Manager }) => Manager === approver) : rows;
      },
      value: inRecord('Appointments', (_, call) => ({
        CanApprove: approverMeant(call) === String(call.user.id) && !!ownLines(call, asked(call, 'IdPeriodo')).length,
      })),
    },
    AppointmentDetailsDownloadService: download(
      { rowsOf: 'AppointmentDetailsService', params: { PeriodId: 'IdPeriodo' } },
      'Apontamentos',
    ),
    ClosurePeriodLineProcessedService: {
      rowsOf: 'ClosurePeriodDetailService',
      read: leaders,
      own: 'ApproverId',
      // Gives one entry for each line that is left, so two lines give two entries.
      value: ({ rows }) => rows.map(({ Approved }) => ({ AlreadyProcessed: Approved })),
    },
    ApproveClosurePeriodService: { read: leaders, create: { required: ['PeriodId'], run: approve } },

    ClosurePeriodDetailService: { key: 'ZVX_ClosurePeriodLine_ID', read: leaders, rows: closureLines, list: linesSeen },
    PayAndClosePeriodLineService: {
      rowsOf: 'ClosurePeriodDetailService',
      read: leaders,
      update: { required: ['ListToPay'], run: pay },
    },
    DownloadHoursToPayService: download(
      {
        rowsOf: 'ClosurePeriodDetailService',
        // Visibility is settled on whole lines first, because a detail doesn't carry the id of its
        // approver. Each detail then gets the period of its line.
        list: (rows, call) =>
          linesSeen(rows, call).flatMap(({ PeriodId, Details }) => Details.map((each: Row) => ({ PeriodId, ...each }))),
      },
      'pagamento-do-periodo',
    ),
  },
  menu: [
    { title: t('Hours closure', 'Fechamento de horas', 'Cierre de horas'), route: ADDRESS.hoursClosure },
    {
      title: t('Appointment details', 'Detalhes dos apontamentos', 'Detalles de las horas'),
      route: ADDRESS.appointmentDetails,
    },
    { title: t('Payment closure', 'Fechamento de pagamento', 'Cierre de pago'), route: ADDRESS.paymentClosure },
  ].map((entry) => ({ ...entry, folder: 'Requests/Timesheets', roles: leaders })),
};
