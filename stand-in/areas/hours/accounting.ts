/*
 * Makes up the payments to outside partners and the apportionment of costs to projects, one
 * timesheet period at a time. The same two functions serve twice: ofOlderPeriods fills the earlier
 * periods from the start, and inserts adds a period on request. The downloads name the entities
 * that hold the rows as their source, so both show the same data. ApportionmentPeriodService has
 * no rows of its own and only takes the request that fills ApportionmentService.
 */
import {
  ADDRESS,
  answer,
  type Area,
  breaksRule,
  type Call,
  cents,
  inRecord,
  leaders,
  type Make,
  makeHelpers,
  type Row,
  t,
  type Texts,
  timesheetPeriods,
} from '../../area';
import { costCenterOf, download, items, timesheetPeriod, workers } from './hours';
import { projects } from './projects';

/** Works out the rows of one timesheet period. */
type WorkOut = (period: number, make: Make) => Row[];

/**
 * The negative start takes the last 225 to 235 workers, so the periods differ in length but
 * largely share their partners.
 */
const payments: WorkOut = (PeriodId, { int, money }) =>
  workers.slice(-int(225, 235)).map((partner) => {
    // Halving a whole number gives steps of half an hour, from 7.5 to 180 hours. With 15 drawn and
    // a value of 100, the total is 7.5 × 100 = 750.
    const [HoursAmount, Value] = [int(15, 360) / 2, money(70, 260)];
    return {
      PeriodId,
      CardCode: costCenterOf(partner),
      Name: partner.name,
      BusinessUnit: partner.unit.code,
      ApportionmentGroup: partner.workGroup.name,
      HoursAmount,
      Value,
      Total: cents(HoursAmount * Value),
    };
  });

const apportionments: WorkOut = (PeriodId, { many, int, pick, money, chance }) =>
  many(int(640, 660), () => {
    // The three are picked independently for each row, so a consultant can appear several times in
    // a period, even with the same project.
    const [consultant, project, item] = [pick(workers), pick(projects), pick(items)];
    const [WorkedHours, Cost] = [int(2, 160) / 2, money(60, 180)];
    // The extra is worked out from the rounded value: 10 hours at 100 give 1000, an extra of 150
    // if there is one, and then 1150 to reallocate.
    const NormalValue = cents(WorkedHours * Cost);
    const Extra = chance(0.3) ? cents(NormalValue * 0.15) : 0;
    return {
      PeriodId,
      CardCode: costCenterOf(consultant),
      Name: consultant.name,
      SalesOrder: `SO-${project.number}`,
      Project: project.name,
      ItemCode: item.code,
      Description: item.name,
      WorkedHours,
      Cost,
      NormalValue,
      Extra,
      ReallocationValue: cents(NormalValue + Extra),
      BusinessUnit: consultant.unit.code,
      CostumerCostCenter: project.customer.code,
      ProjectCostCenter: `P${project.number}`,
      CostumerBusinessUnit: project.unit.code,
      Costumer: project.customer.name,
    };
  });

/** Creates the rows of all periods but the two latest. Those have none until somebody inserts them. */
const ofOlderPeriods = (workOut: WorkOut) => (make: Make) =>
  timesheetPeriods(make.today)
    .slice(2)
    .flatMap(({ id }) => workOut(id, make));

/**
 * Builds the operation that fills a period. The field is where the request names the period, and
 * the entity is where the rows go, which need not be the one that receives the request.
 */
const inserts = (entity: string, field: string, workOut: WorkOut, done: Texts) => ({
  required: [field],
  run: (call: Call) => {
    const { store } = call;
    // The check and the new rows use the id of the period that was found, not the raw value from
    // the request.
    const { periodId } = timesheetPeriod(call, call.body[field]);
    // The push below relies on this being the stored array itself, as nothing else saves the rows.
    // Rows are only added, so a single one of the same period is enough to refuse: a second run
    // would double the amounts.
    const rows = store.rows(entity);
    if (rows.some(({ PeriodId }) => PeriodId === periodId))
      throw breaksRule(
        t('This period has been inserted already.', 'Este período já foi inserido.', 'Este período ya fue insertado.'),
      );
    rows.push(...workOut(periodId, makeHelpers(`${entity} ${periodId}`, store.today)));
    return answer(null, done, 'I');
  },
});

/** What accounting works out for a period: the payments to outside partners, and how costs fall on projects. */
export const area: Area = {
  zv: {
    ThirdPartnerPaymentService: {
      read: leaders,
      rows: ofOlderPeriods(payments),
      value: inRecord('Payments'),
      create: inserts(
        'ThirdPartnerPaymentService',
        'PeriodId',
        payments,
        t('The payment was inserted.', 'O pagamento foi inserido.', 'El pago fue insertado.'),
      ),
    },
    ThirdPartnerPaymentDownloadService: download({ rowsOf: 'ThirdPartnerPaymentService' }, 'Pagamento_Terceiros'),
    ApportionmentService: { read: leaders, rows: ofOlderPeriods(apportionments), value: inRecord('Apportionments') },
    ApportionmentPeriodService: {
      read: leaders,
      create: inserts(
        'ApportionmentService',
        'Period',
        apportionments,
        t('The period was apportioned.', 'O período foi rateado.', 'El período fue prorrateado.'),
      ),
    },
    ApportionmentDownloadService: download({ rowsOf: 'ApportionmentService' }, 'Rateio'),
  },
  menu: [
    {
      folder: 'Reports/Hours',
      place: 3,
      title: t('Third-partner payment', 'Pagamento de terceiros', 'Pago a terceros'),
      route: ADDRESS.thirdPartnerPayment,
      roles: leaders,
    },
    {
      folder: 'Reports/Hours',
      place: 4,
      title: t('Apportionment', 'Rateio', 'Prorrateo'),
      route: ADDRESS.apportionment,
      roles: leaders,
    },
  ],
};
