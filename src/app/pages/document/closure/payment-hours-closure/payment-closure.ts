import { HttpClientService } from '@core/backend/http-client.service';
import { bare, filter, plain } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { TextKey } from '@core/texts/dictionaries';
import { isHours } from '@shared/mask/mask';
import { PeriodChoice, periodFile } from '@lookups/closure/period-choice';

export interface ClosurePeriodLineDetail {
  ZVX_ClosurePeriodLineDetail_ID: number | string;
  EmpId: number;
  Name: string;
  Additional: string | null;
  Paid: string | null;
}

/** An approver's part of a closure period. `AlreadyPaid` and `CanPay` of the first line apply to all lines in the answer. */
export interface ClosurePeriodLine {
  ZVX_ClosurePeriodLine_ID: number;
  AlreadyPaid: boolean;
  CanPay: boolean;
  Details: ClosurePeriodLineDetail[] | null;
}

export type PaymentRow = ClosurePeriodLineDetail & { position: number };

/** The typed hours to pay, by the position of their row. */
export type TypedHours = Readonly<Record<number, string | undefined>>;

export const getPeriodDetail = ({ period }: PeriodChoice): Read<ClosurePeriodLine[]> => ({
  entity: 'ClosurePeriodDetailService',
  query: filter(bare('PeriodId', period)),
});

export const hoursToPayFile = periodFile('DownloadHoursToPayService', 'pagamento-do-periodo');

export const rowsOf = (lines: readonly ClosurePeriodLine[]): PaymentRow[] =>
  lines.flatMap(({ Details }) => Details ?? []).map((detail, position) => ({ ...detail, position }));

export function faultOf(hours: string | undefined): TextKey | null {
  if (!hours) return 'APP.FIELD_REQUIRED';
  return isHours(hours) ? null : 'APP.HOURS_INVALID';
}

/** Pays the rows of all lines in a single request, which is sent with the id of the first line. */
export function insertPayment(http: HttpClientService, lines: readonly ClosurePeriodLine[], typed: TypedHours) {
  const ListToPay = rowsOf(lines).map(({ ZVX_ClosurePeriodLineDetail_ID: id, position }) => ({
    ZVX_ClosurePeriodLineDetail_ID: Number(id),
    ApprovedAmount: typed[position],
  }));
  const line = plain(lines[0].ZVX_ClosurePeriodLine_ID);
  return http.put(`PayAndClosePeriodLineService(${line})`, { ListToPay }, { system: 'zv' });
}
