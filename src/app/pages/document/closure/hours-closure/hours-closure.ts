/*
 * Describes the closure periods of the hours process: their data, the requests that read, create
 * and block them, the table columns and the sentences about their state. A period carries its
 * approvers with it, so one read serves both the list and the view of approvals. Creating and
 * blocking return the request for the caller to run, and the caller has to read the periods again
 * to see the new state.
 */
import { inject } from '@angular/core';
import { HttpClientService } from '@core/backend/http-client.service';
import { plain } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { TextsService } from '@core/texts/texts.service';
import { DateFormatPipe } from '@shared/format/date-format.pipe';
import { Column } from '@shared/table/table-column';

export interface ClosurePeriodApprover {
  ApproverId: number;
  Approver: string;
  Approved: boolean;
  ApprovedDate: string | null;
  AutomaticallyApproved: boolean;
}

export interface ClosurePeriod {
  /** Id that is needed to block the period. */
  ZVX_ClosurePeriod_ID: number;
  /** Id that is needed to approve and pay the period. */
  ZVX_BusinessOnePeriod_ID: number;
  Description: string;
  Pending: number;
  Approved: number;
  /** Whether the period is blocked. This can't be undone. */
  Processed: boolean;
  ProcessedOn: string | null;
  Approvers: ClosurePeriodApprover[] | null;
}

export const CLOSURE = 'DOCUMENT.HUMAN_RESOURCES.HOURS_CLOSURE';

export const getHoursClosure = (): Read<ClosurePeriod[]> => ({ entity: 'ClosurePeriodService' });

/**
 * `period` is a `ZVX_BusinessOnePeriod_ID`, whereas blocking takes the `ZVX_ClosurePeriod_ID`. The
 * two must not be swapped.
 */
export const insertPeriod = (http: HttpClientService, period: number) =>
  http.odataPost('ClosurePeriodService', { PeriodId: period }, { system: 'zv' });

/** Blocks a period. */
export const updateStatus = (http: HttpClientService, { ZVX_ClosurePeriod_ID }: ClosurePeriod) =>
  http.put(`BlockClosurePeriodService(${plain(ZVX_ClosurePeriod_ID)})`, {}, { system: 'zv' });

/**
 * The last column has no field; its cells come from the template named `released`.
 */
export const periodColumns: readonly Column<ClosurePeriod>[] = [
  { caption: `${CLOSURE}.PERIOD`, field: 'Description' },
  { caption: `${CLOSURE}.PENDING`, field: 'Pending', type: 'number', width: 120 },
  { caption: `${CLOSURE}.APPROVED`, field: 'Approved', type: 'number', width: 120 },
  { caption: `${CLOSURE}.RELEASED`, template: 'released', class: 'checkbox-cell', width: 160 },
];

/** Returns functions that describe the state of an approval and of a period. */
export function injectClosureTexts() {
  // `inject` only works while an injection context is active. The services are therefore taken
  // here, and the returned functions can be called later, for instance for each table cell.
  const [texts, dates] = [inject(TextsService), inject(DateFormatPipe)];
  // Joins day, label and time: '06/26/2024', ' at' and ' 10:30' become '06/26/2024 at 10:30'.
  // Without `relative: false`, a moment from today could be told as a relative day, which doesn't
  // fit into the sentence.
  const moment = (date: string | null, at: 'AT' | 'AT_PROCESSED') => {
    const [day, time] = (['date', 'time'] as const).map((form) => dates.transform(date, form, { relative: false }));
    // The formatted time already begins with a blank.
    return day + texts.translateLabel(`${CLOSURE}.${at}`).trimEnd() + time;
  };
  return {
    approval({ Approver, Approved, ApprovedDate, AutomaticallyApproved }: ClosurePeriodApprover): string {
      if (!Approved) return texts.translateLabel(`${CLOSURE}.WAITING_APPROVAL`);
      // An automatic approval names the system, even if the record has an approver. Otherwise the
      // name follows the label, and a missing name adds nothing instead of the word 'null'.
      const by = AutomaticallyApproved
        ? texts.translateLabel(`${CLOSURE}.APPROVED_SYS`)
        : texts.translateLabel(`${CLOSURE}.APPROVED_BY`) + (Approver ?? '');
      return by + texts.translateLabel(`${CLOSURE}.IN_DAY`) + moment(ApprovedDate, 'AT');
    },
    block({ Processed, ProcessedOn }: ClosurePeriod): string {
      // `ProcessedOn` is only read for a blocked period, so it may be null before that.
      if (!Processed) return texts.translateLabel(`${CLOSURE}.BLOCK_PER`);
      return texts.translateLabel(`${CLOSURE}.BLOCK_PROCESSED`) + moment(ProcessedOn, 'AT_PROCESSED');
    },
  };
}
