import { Translate } from '@core/texts/texts.service';
import { Period } from '@lookups/calendars';
import { Employee } from '@lookups/people';
import { sum } from '@shared/format/numbers';
import { aboveZero, Figure, mean, Sent, share, TEXT } from '../parts/figures';
import { Indicators } from '../parts/indicator-reads';
import { goodShare, Ratings } from '../parts/ratings';
import { Billing, Budget, CostSum, Meeting, OpportunityGoal, Owned } from './manager-reads';

export const DM = `${TEXT}.INDICATORS_DM`;

/**
 * Id of the user under whom the backend files records without a delivery manager. The row with the totals carries his name too,
 * which is why a click on his name opens everybody's records.
 */
export const ALL_MANAGERS = 1000005;

/** A row of a panel that lists managers. */
export interface Person {
  /** Id of the user whose picture the row shows. */
  userId: number | null;
  name: string;
  /** True for the head of the managers, whose row is bold. */
  head: boolean;
}

export interface Manager extends Person {
  userId: number;
  login: string;
}

/** The head of the managers, then everybody who has a budget in the quarter. The head needs none. */
export function listManagers(
  employees: readonly Employee[],
  budgets: readonly Budget[],
  headLogin?: string | null,
): Manager[] {
  const all = employees
    .filter((one, i) => employees.findIndex(({ Ad_User_ID }) => Ad_User_ID === one.Ad_User_ID) === i)
    .map(({ Ad_User_ID, S_User_ID, Name }) => ({
      userId: Ad_User_ID,
      login: S_User_ID,
      name: Name,
      head: !!headLogin && S_User_ID === headLogin,
    }));
  return [...all.filter(({ head }) => head), ...all.filter((one) => !one.head && ownedBy([one], budgets).length)];
}

/** The managers whose billability and ratings can be requested. Without a login the backend would answer with everybody's. */
export const withLogin = (managers: readonly Manager[]) => managers.filter(({ login }) => login);

const among = (managers: readonly Manager[], id: Sent) => managers.some(({ userId }) => userId === Number(id));
const ownedBy = <Row extends Owned>(managers: readonly Manager[], rows: readonly Row[]) =>
  rows.filter((row) => among(managers, row.ZVX_DeliveryManager_ID));

/** Null instead of 0 if there are no records, so that the cell stays empty. */
const sumIfAny = (values: readonly Sent[]): Figure => (values.length ? sum(values) : null);
const billed = (billing: readonly Billing[]) =>
  sumIfAny(billing.filter(({ IsWip }) => !IsWip).map(({ ZVX_BilledAmount }) => ZVX_BilledAmount));

export interface BillingLine {
  name: string;
  billed: Figure;
  share: Figure;
  total?: boolean;
}

/** One row for each project type, in the order in which they first appear, then the total. */
export function billingByType(
  billing: readonly Billing[],
  names: readonly { Value: string; Name: string }[],
): BillingLine[] {
  const all = billed(billing) ?? 0;
  const lines = [...new Set(billing.map(({ ZVX_ProjectType }) => ZVX_ProjectType))].map((type) => {
    const amount = billed(billing.filter(({ ZVX_ProjectType }) => ZVX_ProjectType === type));
    return { name: names.find(({ Value }) => Value === type)?.Name ?? '', billed: amount, share: share(amount, all) };
  });
  return [...lines, { name: 'Total', billed: all, share: 100, total: true }];
}

/** All records of a quarter; `billing` holds only the active ones. */
export interface Quarter {
  budgets: readonly Budget[];
  billing: readonly Billing[];
  goals: readonly OpportunityGoal[];
  generated: readonly Owned[];
  converted: readonly Owned[];
  meetings: readonly Meeting[];
}

/** A manager's goal, what he has reached, and how far his bar is filled. */
export interface Result extends Person {
  goal: Figure;
  reached: Figure;
  bar: Figure;
}

export type Subject = 'billing' | 'retention' | 'generated' | 'converted' | 'meetings';

/** A manager's results in each panel. The head's row shows the sums of all other managers instead of his own results. */
export function resultsOf(manager: Manager, managers: readonly Manager[], quarter: Quarter): Record<Subject, Result> {
  const counted = manager.head ? managers.filter(({ head }) => !head) : [manager];
  const nothing = manager.head ? 0 : null;
  const result = (goal: Figure, reached: Figure): Result => ({
    ...manager,
    goal: goal ?? nothing,
    reached: reached ?? nothing,
    bar: share(reached, goal),
  });
  const count = (rows: readonly unknown[]) => rows.length || null;

  const [budgets, goals] = [ownedBy(counted, quarter.budgets), ownedBy(counted, quarter.goals)];
  const meetings = quarter.meetings.filter(({ idDM }) => among(counted, idDM));
  const held = result(count(meetings), count(meetings.filter(({ realizado }) => realizado === 'Y')));
  const retained = share(budgets.filter(({ ZVX_IsWithheld }) => ZVX_IsWithheld).length, budgets.length);
  return {
    billing: result(
      sumIfAny(budgets.map((budget) => budget.Zvx_BudgetedAmount)),
      billed(ownedBy(counted, quarter.billing)),
    ),
    retention: { ...manager, goal: 100, reached: retained, bar: retained },
    generated: result(sumIfAny(goals.map((goal) => goal.ZVX_Goal)), count(ownedBy(counted, quarter.generated))),
    converted: result(sumIfAny(goals.map((goal) => goal.ZVX_Conversion)), count(ownedBy(counted, quarter.converted))),
    // Only managers with goals for opportunities, and the head, get a bar for their meetings.
    meetings: goals.length || manager.head ? held : { ...held, bar: null },
  };
}

export interface MarginLine extends Person {
  expense: Figure;
  billed: Figure;
  /** The cost as a percentage of the billed amount. */
  bar: Figure;
  /** Id of the manager whose records a click on the row opens, or "all". */
  opens: number | 'all';
}

/**
 * The total, then one row for each sum that belongs to a listed manager. Costs without a manager have a row, but don't count in
 * the total.
 */
export function marginLines(managers: readonly Manager[], sums: readonly CostSum[], t: Translate): MarginLine[] {
  const line = (who: Person, opens: MarginLine['opens'], expense: Figure, billed: Figure): MarginLine => ({
    ...who,
    opens,
    expense,
    billed,
    bar: share(expense, billed),
  });
  const withoutManager: Person = { userId: null, name: t(`${DM}.WITHOUT_DM`), head: false };
  const lines = managers.flatMap((manager) =>
    sums
      .filter(({ zvxDeliveryManagerID }) => among([manager], zvxDeliveryManagerID))
      .map(({ expense = null, billedAmount = null }) =>
        line(manager.userId === ALL_MANAGERS ? withoutManager : manager, manager.userId, expense, billedAmount),
      ),
  );
  const counted = lines.filter(({ opens }) => opens !== ALL_MANAGERS);
  const [expense, billed] = [sum(counted.map((each) => each.expense)), sum(counted.map((each) => each.billed))];
  if (!(expense > 0 && billed > 0)) return lines;
  const named = counted.length < lines.length ? managers.find(({ userId }) => userId === ALL_MANAGERS) : undefined;
  const total = { userId: named?.userId ?? null, name: named?.name ?? t(`${DM}.TOTAL`), head: false };
  return [line(total, 'all', expense, billed), ...lines];
}

/** Responses by the manager's user id. They arrive one by one. */
export type ByManager<T> = Readonly<Partial<Record<number, T>>>;

/**
 * Mean billability over the months that have any. The head's covers the months of everybody loaded so far, himself included.
 */
export function billabilityOf(manager: Manager, answers: ByManager<readonly Indicators[]>): Figure {
  const months = manager.head ? Object.values(answers).flat() : (answers[manager.userId] ?? []);
  return mean(months.map((month) => month?.Sla_Bill_Ability).filter(aboveZero));
}

/** Percentage of good ratings. The head's covers all other managers together, and is null until each of them is loaded. */
export function ratingOf(manager: Manager, managers: readonly Manager[], answers: ByManager<Ratings>): Figure {
  const counted = manager.head ? withLogin(managers).filter(({ head }) => !head) : [manager];
  const counts = counted.map(({ userId }) => answers[userId]);
  return counts.every((count) => count !== undefined) ? goodShare(...counts) : null;
}

/** Ids of a quarter's first and last month, or 0 if the year doesn't have them. Both lists must be in chronological order. */
export function monthsOfQuarter(quarter: Sent, quarters: readonly Period[], months: readonly Period[]) {
  const place = Math.max(
    0,
    quarters.findIndex(({ C_Period_ID }) => C_Period_ID === Number(quarter)),
  );
  const [first, , last] = place < 4 ? months.slice(place * 3) : [];
  return last ? { from: first.C_Period_ID, to: last.C_Period_ID } : { from: 0, to: 0 };
}
