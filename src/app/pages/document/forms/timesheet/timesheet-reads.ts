/*
 * Describes what the timesheet adjustment reads from the backend, and the rows it gets back.
 * Nothing is sent from here: the form hands these descriptions to its option lists, or to `ask`
 * while it fills in a stored adjustment.
 */
import { bare, filter, text } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { currentUserId } from '@core/storage/storage';
import { byKey } from '../document-parts';

export interface Collaborator {
  UserId: number;
  Description: string;
}

export interface Reason {
  ZVX_TimesheetReason_ID: number;
  Name: string;
  ZVX_RequireJustification: boolean;
  /** Whether the usual working hours are suggested for this reason. */
  ZVX_SuggestSchedule: boolean;
}

export interface Adjustment {
  AD_User_ID_Ex: { AD_User_ID: number; Description: string } | null;
  DateDoc: string | null;
  ZVX_TimesheetReason_ID_Ex: Reason | null;
  ZVX_Justification: string | null;
  /**
   * Both hours are stored as full moments with a date; the form shows only their time.
   */
  ZVX_EntryHour: string | null;
  ZVX_ExitHour: string | null;
  Comments: string | null;
}

export interface HistoryRow {
  Date: string;
  Status: string;
  Approver: string;
}

interface Supervised {
  Name: string;
  /**
   * Null without a supervisor. A new adjustment is refused in that case just as it is when
   * `IsActive` is false.
   */
  Supervisor_ID_Ex: { AD_User_ID: number; Description: string; IsActive: boolean } | null;
}

/**
 * Used for the list and for the reason nested in an adjustment, so both have the shape of `Reason`
 * and the form can treat them alike.
 */
const REASON_FIELDS = '$select=ZVX_TimesheetReason_ID,Name,ZVX_RequireJustification,ZVX_SuggestSchedule';

/**
 * A function, so that the user is looked up for each reading and not once when the module loads.
 * The form then searches the answer for the user's own row to preselect it.
 */
export const getCollaborators = (): Read<Collaborator[]> => ({
  entity: 'UsersFromManagerService',
  query: filter(bare('ManagerId', Number(currentUserId()))),
});

export const getApprover = byKey<Supervised>(
  'AD_User',
  'AD_User_ID',
  '$select=Name,Description',
  '$expand=Supervisor_ID_Ex($select=AD_User_ID,Name,Description,IsActive)',
);

export const getReasons = (): Read<Reason[]> => ({ entity: 'ZVX_TimesheetReason', query: [REASON_FIELDS] });

/** Reads a text of the backend by its id. `MsgText` is HTML. */
export const getMessage = (id: string): Read<{ MsgText: string }[]> => ({
  entity: 'Messages',
  system: 'system',
  query: [...filter(text('Value', id)), '$select=MsgText'],
});

export const getAdjustment = byKey<Adjustment>(
  'ZVX_TimesheetAdjustment_Read',
  'ZVX_TimesheetAdjustment_ID',
  '$select=DateDoc,ZVX_Justification,ZVX_EntryHour,ZVX_ExitHour,DocStatus,Comments',
  `$expand=AD_User_ID_Ex($select=AD_User_ID,Description),ZVX_TimesheetReason_ID_Ex(${REASON_FIELDS})`,
);

export const getRequestHistory = (documentNo: string): Read<HistoryRow[]> => ({
  entity: 'RequestHistoryService',
  query: filter(text('DocumentNo', documentNo)),
});

/**
 * The form uses the first row's `Days`, and 3 if there is none.
 */
export const getDaysLimit = (): Read<{ Days: number }[]> => ({ entity: 'HolidayService' });

/**
 * `isHoliday` compares texts, so each `Date` must look exactly like the output of
 * `formatDateFilterDayBegin`, such as '2024-01-01T00:00:00Z'.
 */
export const getHolidays = (): Read<{ Date: string }[]> => ({
  entity: 'ValidateHolidayService',
  query: filter(text('Year', new Date().getFullYear())),
});
