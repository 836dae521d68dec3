/*
 * Creates the budgets, billings, goals and opportunities of each delivery manager for every
 * quarter that has begun. `quarterly` calls a row function for each manager and quarter and adds
 * both ids to its rows. The manager's entry in `reaches` steers the amounts and counts, so that
 * the panels agree. `billing` also reads the budgets of the same manager and quarter, because its
 * amounts are a part of them.
 */
import {
  ADDRESS,
  allContracts,
  type Area,
  cents,
  daysAfter,
  daysFrom,
  type Entity,
  leaders,
  type Make,
  type Manager,
  managers,
  type Period,
  periodsSoFar,
  phrase,
  QUARTERS,
  reference,
  type Row,
  sumOf,
  t,
} from '../../area';

const projectTypes = {
  SD: 'Service-Desk',
  ES: 'Enterprise Support',
  TK: 'Turn-Key',
  TC: 'Tax Compliance',
  OT: t('Others', 'Outros', 'Otros'),
};

/** The part of his goals that each manager reaches. These differ so much that every panel shows all three colours. */
const reaches = [1.1, 0.9, 0.7, 1, 0.95, 0.8];
const withoutGoals = managers[4];
const CUSTOMERS = 10;

const contractsOf = ({ id }: Manager) => allContracts.filter(({ manager }) => manager === id).slice(0, CUSTOMERS);

/** Creates an entity with rows for each manager in each quarter that has begun. */
const quarterly = (rows: (make: Make, manager: Manager, reach: number, quarter: Period) => Row[]): Entity => ({
  read: leaders,
  // `reaches` is read by the manager's position, so it needs an entry for each manager.
  rows: (make) =>
    periodsSoFar(QUARTERS, make.today).flatMap((quarter) =>
      managers.flatMap((manager, index) =>
        rows(make, manager, reaches[index], quarter).map((row) => ({
          C_Period_ID: quarter.id,
          ZVX_DeliveryManager_ID: manager.id,
          ...row,
        })),
      ),
    ),
});

function billing({ rows, many, int, pick, daysAgo }: Make, manager: Manager, reach: number, quarter: Period): Row[] {
  const budgets = rows('ZVX_ContractBudgeted').filter(
    (row) => row['C_Period_ID'] === quarter.id && row['ZVX_DeliveryManager_ID'] === manager.id,
  );
  const contracts = contractsOf(manager);
  // Of the 34 records, only the first thirty count. Three are in progress, and the last one was withdrawn.
  const weights = many(34, () => ({ weight: int(1, 9) }));
  // The first thirty amounts add up to the budget times the reach. The extra 0.005 keeps rounding
  // to cents from pushing the sum below it. A budget of 1,000,000, a reach of 0.9 and weights of
  // 150 in total give 905,000 / 150, so a weight of 9 is billed 54,300.
  const unit = (sumOf(budgets, 'Zvx_BudgetedAmount') * (reach + 0.005)) / sumOf(weights.slice(0, 30), 'weight');
  // In the running quarter, invoices are dated up to today at the latest.
  const days = Math.min(daysFrom(quarter.from, quarter.to), daysFrom(quarter.from, daysAgo(0)));
  return weights.map(({ weight }, i) => {
    // Contracts repeat when there are fewer than 34, but each manager needs at least one.
    const { id, number, name, partner } = contracts[i % contracts.length];
    const inProgress = i >= 30 && i < 33;
    return {
      IsActive: i < 33,
      IsWip: inProgress,
      Reference: String(id),
      ZVX_ProjectName: phrase`${partner.name} – ${name}`,
      ZVX_SONum: number,
      ZVX_ProjectType: pick(['SD', 'SD', 'ES', ...Object.keys(projectTypes)]),
      ZVX_BilledAmount: cents(unit * weight),
      DateInvoiced: inProgress ? '0' : daysAfter(quarter.from, int(0, days)),
      Zvx_Fiscal_Number: inProgress ? null : String(int(10_000, 99_999)),
    };
  });
}

/**
 * A reach of 0.7 marks seven of ten budgets as withheld and creates 14 opportunities, of which
 * every second one is converted, so seven.
 */
export const area: Area = {
  system: {
    ZVX_ContractBudgeted: quarterly(({ many, int }, _, reach) =>
      many(CUSTOMERS, (i) => ({ Zvx_BudgetedAmount: int(20, 150) * 1000, ZVX_IsWithheld: i + 1 <= reach * CUSTOMERS })),
    ),
    ZVX_ContractBilling: quarterly(billing),
    ZVX_ContractGoalOpportunity: quarterly((_, manager) =>
      manager === withoutGoals ? [] : [{ ZVX_Goal: 20, ZVX_Conversion: 10 }],
    ),
    ZVX_ContractOpportunity: quarterly(({ many }, _, reach, { id }) =>
      many(Math.round(20 * reach), (i) => ({ ZVX_GeneratedPeriod_ID: id, ZVX_ConvertedPeriod_ID: i % 2 ? id : null })),
    ),
  },
  adds: { CReferenceLists: reference('ZVX_ContractBilling', 'ZVX_ProjectType', projectTypes) },
  menu: [
    {
      folder: 'Dashboards',
      place: -1,
      title: t('Delivery-manager indicators', 'Indicadores de delivery managers', 'Indicadores de delivery managers'),
      route: ADDRESS.managerIndicators,
      icon: 'fas fa-user-tie',
      roles: leaders,
    },
  ],
};
