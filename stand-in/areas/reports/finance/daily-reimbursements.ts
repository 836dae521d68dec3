/*
 * Makes up daily expenses per employee and month and serves them in two ways: as a list of lines,
 * and as one row with the month's allowance, refund and running balance. Both go through linesOf,
 * so the refund is the sum of the approved amounts that the list shows. Nothing is stored: the
 * lines are created anew on each request.
 */
import {
  ADDRESS,
  type Area,
  asked,
  type Call,
  cents,
  dayText,
  ignored,
  makeHelpers,
  MONTHS,
  noRight,
  type Period,
  periodById,
  periodsSoFar,
  type Row,
  staff,
  sumOf,
  t,
} from '../../../area';

const MONTHLY_ALLOWANCE = 1800;

const types = [
  t('Meal', 'Refeição', 'Comida'),
  t('Taxi', 'Táxi', 'Taxi'),
  t('Parking', 'Estacionamento', 'Estacionamiento'),
  t('Lodging', 'Hospedagem', 'Alojamiento'),
];
const approved = t('Approved', 'Aprovado', 'Aprobado');
const statuses = [
  approved,
  approved,
  approved,
  t('In progress', 'Em andamento', 'En curso'),
  t('Rejected', 'Rejeitado', 'Rechazado'),
];

/**
 * Creates the caller's expenses of a month. To show both extremes, Nuno has 150 in the current month and none in the one
 * before.
 */
function linesOf(month: Period | undefined, { user, store: { today } }: Call): Row[] {
  // The list ends with the current month, so after reversing, the index counts months back: 0 is
  // this month, 1 the one before.
  const back = periodsSoFar(MONTHS, today)
    .reverse()
    .findIndex(({ id }) => id === month?.id);
  if (!month || back < 0) return [];
  const { many, int, pick, money } = makeHelpers(`reimbursements ${user.id} ${month.id}`, today);
  // From two months back the array has no element and a random count is used. The ?? keeps the 0
  // of last month, which || would replace.
  const count = (user.login === 'nuno' ? [150, 0][back] : undefined) ?? int(6, 24);
  const lines = many(count, () => {
    // Both are drawn first because the approved amount depends on them: an approved 135 is
    // refunded as 120, an approved 90 in full, and a rejected one as 0.
    const [status, amount] = [pick(statuses), money(12, 140)];
    return {
      ExpenseType: pick(types),
      DateDoc: dayText(month.year, month.number, int(1, back ? 28 : today.getDate())),
      DocStatus: status,
      Amt: amount,
      AmtApproved: status === approved ? Math.min(amount, 120) : 0,
    };
  });
  return lines.sort((a, b) => a.DateDoc.localeCompare(b.DateDoc));
}

/**
 * Returns the caller's allowance and balance in a month. The balance includes what he didn't use in the year's earlier months.
 */
function balanceOf(call: Call): Row[] {
  const { named, user, store } = call;
  // A missing userId is refused as well, since undefined differs from the caller's id.
  if (named['userId']?.[0] !== user.id) throw noRight("read somebody else's figures");
  const month = periodById(named['periodId']?.[0]);
  // An unknown period matches no year, so the answer is empty.
  const months = periodsSoFar(MONTHS, store.today).filter(({ year, id }) => year === month?.year && id <= month.id);
  if (!months.length) return [];
  const refunded = (each: Period | undefined) => sumOf(linesOf(each, call), 'AmtApproved');
  // Overspending lowers the balance: refunds of 500 in January and 2000 in February leave 1300 -
  // 200 = 1100.
  const balance = months.reduce((sum, each) => sum + MONTHLY_ALLOWANCE - refunded(each), 0);
  return [{ U_DiariasMensal: MONTHLY_ALLOWANCE, ZVX_AmtApproved: refunded(month), Balance: cents(balance) }];
}

/** Each employee's own daily expenses. */
export const area: Area = {
  zv: {
    DailyReimbursements: {
      read: staff,
      params: { PeriodId: ignored },
      list: (_, call) => linesOf(periodById(asked(call, 'PeriodId')), call),
    },
    GetRefundReportFields: {
      read: staff,
      params: { userId: ignored, periodId: ignored },
      list: (_, call) => balanceOf(call),
    },
  },
  menu: [
    {
      folder: 'Reports/Finance',
      title: t('Daily reimbursements', 'Reembolso de diárias', 'Reembolso de viáticos'),
      route: ADDRESS.dailyReimbursements,
      icon: 'fas fa-receipt',
      roles: staff,
    },
  ],
};
