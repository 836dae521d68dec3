/*
 * Defines the search for connections and prepares its answer for the list and the map. The
 * filter's people and dates become logins and the limits of days, and the users that come back are
 * flattened into one row per position. Each user's first position is flagged before sorting, and
 * the map's markers and the bold rows both rely on that flag. Choosing a manager reloads the
 * collaborators on offer.
 */
import { getUserHistory, UserHistory, UserHistoryPosition } from '@core/backend/connection-history.service';
import { formatDateFilterDayBegin, formatDateFilterDayEnd } from '@core/values/dates';
import { sortArray } from '@core/values/lists';
import { fixedOptions, plainOptions } from '@forms/option-list';
import { Define } from '@lists/list';
import { managersAndStaff, StaffMember } from '@lookups/staff';
import { toNumber } from '@shared/format/numbers';

export const start = {
  manager: null as StaffMember | null,
  subordinate: null as StaffMember | null,
  from: null as Date | null,
  to: null as Date | null,
  deviceType: null as string | null,
  isApp: null as string | null,
};
type Filter = typeof start;

/**
 * The dates are widened to whole days: with the same day in both fields, the search runs from
 * 00:00:00 to 23:59:59. People are sent by login, not by id, and the device type and app choice
 * pass unchanged.
 */
export const getConnections = ({ from, to, manager, subordinate, ...rest }: Filter) =>
  getUserHistory({
    ...rest,
    from: formatDateFilterDayBegin(from),
    to: formatDateFilterDayEnd(to),
    manager: manager?.Login,
    subordinate: subordinate?.Login,
  });

export interface UserHistoryRow extends UserHistoryPosition {
  name: string;
  /** True for the first of a user's positions, the only one with a marker on the map. */
  first: boolean;
}

/** One row for each position of each user who has a name, sorted by name. A user's positions keep the backend's order. */
export function toRows([record]: UserHistory): UserHistoryRow[] {
  // The flag goes by the place in the backend's list, so it has to be set before the rows are
  // sorted. A user without a name gives no rows, nor does one whose positions are null.
  const rows = (record?.Users ?? []).flatMap(({ Name: name, Positions }) =>
    name ? (Positions ?? []).map((position, at) => ({ ...position, name, first: at === 0 })) : [],
  );
  return sortArray(rows, 'name');
}

/** The rows that get a marker on the map, with their coordinates. */
export const marked = (rows: readonly UserHistoryRow[]) =>
  rows.flatMap((row) => {
    // Compared with null below, because 0 is a real coordinate. If a user's first position lacks
    // one, he gets no marker, even if a later position has both.
    const [lat, lng] = [toNumber(row.ZVX_Latitude), toNumber(row.ZVX_Longitude)];
    return row.first && lat !== null && lng !== null ? [{ row, lat, lng }] : [];
  });

/**
 * Writes metres below 1000 and kilometres with at most one decimal from there on. Null, 0 and
 * negative values give an empty text.
 */
export function formatAccuracy(metres: number | null): string {
  if (!metres || metres < 0) return '';
  // Rounded before the comparison, so that 999.6 becomes 1000 and reads "1 km" rather than "1000
  // m".
  const whole = Math.round(metres);
  // Rounds to tenths of a kilometre: 1949 gives 19 hundreds and so "1.9 km", and 12345 gives "12.3
  // km".
  return whole < 1000 ? `${whole} m` : `${Math.round(whole / 100) / 10} km`;
}

/** Names of the device types, which are the same in every language. */
const DEVICES: Record<string, string> = { C: 'Computador', S: 'Smartphone', T: 'Tablet' };

export const HISTORY = 'DASHBOARD.USER_HISTORY';
const PEOPLE = 'REPORT.HUMAN_RESOURCES.TIMESHEET_CONTROL';

export const userHistory: Define<Filter, UserHistoryRow, UserHistory> = ({ screen }) => {
  const { managers, collaborators } = managersAndStaff(screen);
  return {
    panel: 'collapsed',
    start,
    // Clearing keeps the chosen people and resets the dates, the device type and the app choice.
    cleared: ({ manager, subordinate }) => ({ ...start, manager, subordinate }),
    fields: [
      {
        kind: 'single',
        of: 'manager',
        holdsRow: true,
        id: 'select-manager',
        label: `${PEOPLE}.MANAGER`,
        options: managers,
        // The collaborators depend on the manager, so the earlier choice is dropped while the list
        // is loaded for the new one. Without a manager, the id passed is undefined.
        changed: ({ manager }) => {
          collaborators.load({ manager: manager?.Id });
          return { subordinate: null };
        },
      },
      {
        kind: 'single',
        of: 'subordinate',
        holdsRow: true,
        id: 'select-collaborators',
        label: `${PEOPLE}.COLLABORATOR`,
        options: { rows: collaborators.rows, loading: collaborators.loading, id: 'Login', text: 'Name' },
      },
      { kind: 'dates', from: 'from', to: 'to', labels: ['REQUEST.CREATED_FROM', 'REQUEST.CREATED_TO'], starOnly: true },
      {
        kind: 'native',
        of: 'deviceType',
        id: 'deviceTypeData',
        label: `${HISTORY}.DEVICE_TYPE`,
        options: plainOptions(DEVICES),
      },
      {
        kind: 'native',
        of: 'isApp',
        id: 'appData',
        label: `${HISTORY}.APP`,
        options: fixedOptions({ Y: 'SYSTEM.YES', N: 'SYSTEM.NO' }),
      },
    ],
    runs: 'on open',
    searchWhileLoading: true,
    request: getConnections,
    rows: toRows,
    columns: [
      { caption: `${HISTORY}.NAME`, field: 'name' },
      { caption: `${HISTORY}.DATE`, field: 'Created', type: 'dayTime', relative: false },
      { caption: `${HISTORY}.ADDRESS`, field: 'ZVX_IPLocation' },
      {
        caption: `${HISTORY}.ACCURACY`,
        field: 'ZVX_Accuracy',
        type: 'number',
        // The column is numeric but shows the same wording as the map's popup, with its unit.
        text: (row) => formatAccuracy(row.ZVX_Accuracy),
      },
      { caption: `${HISTORY}.DEVICE`, value: (row) => DEVICES[row.ZVX_DeviceType ?? ''] },
      { caption: `${HISTORY}.APP`, field: 'ZVX_IsApp', type: 'yes/no' },
      { caption: `${HISTORY}.IP`, field: 'ZVX_IP' },
    ],
    // Marks the row of each user's first position, the one that the map can show.
    rowClass: ({ first }) => first && 'bold-cell',
    sort: { field: 'name', order: 'asc' },
    file: {},
  };
};
