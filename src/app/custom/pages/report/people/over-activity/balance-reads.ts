import { bare, filter, text } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { withTwoDigits } from './balance-hours';

export interface Balance {
  empId: number;
  name: string;
  contract: string;
  currentBalanceHours: string;
}

/** A person's hours in one period. They are texts to be shown as they are, such as "-12:30". */
export interface PeriodBalance {
  empId: number;
  periodId: number;
  descr: string;
  previousBalance: string;
  timeKeeping: string;
  postDeallocation: string;
  dayOffPointing: string;
  overTime: string;
  paidBalance: string;
  notPaidRest: string;
  currentBalance: string;
}

/** The two figures that may be corrected. */
export type Correction = Pick<PeriodBalance, 'previousBalance' | 'overTime'>;

export const correctable = ({ previousBalance, overTime }: Partial<PeriodBalance>): Correction => ({
  previousBalance: withTwoDigits(String(previousBalance ?? '')),
  overTime: withTwoDigits(String(overTime ?? '')),
});

export const start = { period: null as string | null, collaborators: [] as string[] };
export type Filter = typeof start;

const conditions = ({ period, collaborators }: Filter) => [
  bare('Filter_Period', period),
  text('Filter_Employee', collaborators.join(',')),
  text('Filter_OrderBy', 'colaborador asc'),
];

export const getBankHourReport = (form: Filter): Read<Balance[]> => ({
  entity: 'BankOfHoursReportService',
  query: filter(conditions(form)),
});

export const getDownload = (form: Filter): Read => ({
  entity: 'BankOfHoursDownloadService',
  query: filter(conditions(form), text('File_Type', 'XLS')),
});

/** Reads all periods of a person, whichever one was searched for. `hasAccess` is true if the user may correct them. */
export const getDetailedBankHourReport = (
  empId: number,
): Read<{ detailList: PeriodBalance[] | null; hasAccess?: boolean }[]> => ({
  entity: 'BankOfHoursDetailsReportService',
  query: filter(bare('Filter_Employee', empId)),
});

export const correctionBody = ({ empId, periodId }: PeriodBalance, { previousBalance, overTime }: Correction) => ({
  Param_PreviousBalance: withTwoDigits(previousBalance),
  Param_OverTime: withTwoDigits(overTime),
  Param_EmpId: empId,
  Param_PeriodId: periodId,
});
