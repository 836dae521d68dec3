import {
  allContracts,
  type Area,
  cents,
  head,
  ignored,
  isIn,
  leaders,
  type Make,
  managers,
  MONTHS,
  periodById,
  periodsSoFar,
  phrase,
  type Row,
  sumOf,
  t,
} from '../../area';
import { contractReference } from '../../tickets';

const projectTypes = [
  t('Time & material', 'Horas trabalhadas', 'Tiempo y materiales'),
  t('Fixed price', 'Preço fechado', 'Precio fijo'),
  t('Monthly fee', 'Mensalidade', 'Cuota mensual'),
];

/**
 * For each manager, and then their head, the part of the billed amount that his projects cost: from a good margin to a loss.
 */
const costShares = [0.575, 0.4, 0.72, 0.95, 0.62, 1.1, 0.8];

function projectRows({ money, today }: Make): Row[] {
  const months = periodsSoFar(MONTHS, today);
  return [...managers, head].flatMap((manager, index) => {
    // Projects without a manager are filed under the head.
    const projects =
      manager === head
        ? allContracts.slice(-2)
        : allContracts.filter((each) => each.manager === manager.id).slice(0, 10);
    return months.flatMap((month) =>
      projects.map(({ id, number, name, partner }) => {
        const billed = money(4000, 60_000);
        return {
          cPeriodID: month.id,
          cPeriodName: month.name,
          firstDay: month.from,
          zvxDeliveryManagerID: manager.id,
          nameDM: manager.name,
          reference: contractReference(id),
          zvxProjectName: phrase`${partner.name} – ${name}`,
          timeMaterial: projectTypes[id % projectTypes.length],
          tallyonProjectNumber: number,
          tallyonProject: name,
          expense: cents(billed * costShares[index] * money(0.85, 1.15)),
          billedAmount: billed,
        };
      }),
    );
  });
}

function sums(rows: Row[]): Row[] {
  return [...managers, head].flatMap(({ id, name }) => {
    const own = rows.filter((row) => row['zvxDeliveryManagerID'] === id);
    const totals = { expense: sumOf(own, 'expense'), billedAmount: sumOf(own, 'billedAmount') };
    return own.length ? [{ zvxDeliveryManagerID: id, nameDM: name, ...totals }] : [];
  });
}

/** What each project cost and brought in each month. With `sum eq true`, the amounts are added up for each manager. */
export const area: Area = {
  zv: {
    CostBilled: {
      read: leaders,
      rows: projectRows,
      params: {
        sum: ignored,
        // The id of a month or of a quarter.
        cPeriodID: (row, id) => isIn(periodById(id), row['firstDay']),
        cPeriodIDFrom: (row, id) => row['cPeriodID'] >= Number(id),
        cPeriodIDTo: (row, id) => row['cPeriodID'] <= Number(id),
      },
      value: ({ rows }, { named }) => (named['sum']?.[0] ? sums(rows) : rows),
    },
  },
};
