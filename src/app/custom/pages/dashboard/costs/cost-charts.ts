import { Translate } from '@core/texts/texts.service';
import { sum } from '@shared/format/numbers';
import { MonthChart, monthName } from '../parts/figures';
import { MonthCost } from './cost-reads';

/** One series for each kind of cost. Kinds and months keep the order in which they first appear. */
export function internalCosts(items: readonly MonthCost[], t: Translate): MonthChart {
  const months = [...new Set(items.map(({ month }) => month))];
  const series = [...new Set(items.map(({ name }) => name))].map((kind) => ({
    label: kind ?? '',
    data: months.map((month) => {
      const found = items.filter((item) => item.name === kind && item.month === month);
      return found.length ? sum(found.map(({ total }) => total)) : null;
    }),
  }));
  return { labels: months.map((month) => monthName(Number(month) + 1, t)), series };
}

const SELLER_COSTS = ['DASHBOARD.COST.PAYROLL', 'DASHBOARD.COST.TRAVEL', 'DASHBOARD.COST.BONUS'] as const;

/**
 * The costs of sellers by month. The backend doesn't translate their kinds, but the first three are always payroll, travel and
 * bonus.
 */
export function sellerCosts(items: readonly MonthCost[], t: Translate): MonthChart {
  const { labels, series } = internalCosts(items, t);
  return { labels, series: SELLER_COSTS.map((key, i) => ({ label: t(key), data: series[i]?.data ?? [] })) };
}
