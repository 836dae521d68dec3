export const twoDigits = (n: number): string => String(n).padStart(2, '0');
/** The local date, such as "2024-03-09". */
export const isoDay = (date: Date): string =>
  `${date.getFullYear()}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`;
const time = (date: Date): string =>
  `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}:${twoDigits(date.getSeconds())}`;

/** The local time zone's offset at a moment, such as "-03:00" or "+05:30". For UTC it is "-00:00". */
function offset(date: Date): string {
  const east = -date.getTimezoneOffset();
  const minutes = Math.abs(east);
  return `${east > 0 ? '+' : '-'}${twoDigits(Math.floor(minutes / 60))}:${twoDigits(minutes % 60)}`;
}

type MaybeDate = Date | null | undefined;

// The backend stores local times but marks them as UTC ("Z"), so the following functions don't convert them.
export const formatDateFilter = (date: Date): string => `${isoDay(date)}T${time(date)}Z`;
export const formatDateFilterCurrentTime = (): string => formatDateFilter(new Date());
export const formatDateFilterDayBegin = (date: MaybeDate): string => (date ? `${isoDay(date)}T00:00:00Z` : '');
export const formatDateFilterDayEnd = (date: MaybeDate): string => (date ? `${isoDay(date)}T23:59:59Z` : '');

export const formatDateFilterWithZone = (date: Date): string => `${isoDay(date)}T${time(date)}${offset(date)}`;
export const formatDateFilterCurrentTimeWithZone = (): string => formatDateFilterWithZone(new Date());
export const formatDateFilterDayBeginWithZone = (date: MaybeDate): string => {
  if (!date) return '';
  const begin = new Date(date.getFullYear(), date.getMonth(), date.getDate());
  return `${isoDay(begin)}T00:00:00${offset(begin)}`;
};
export const formatDateFilterDayEndWithZone = (date: MaybeDate): string => {
  if (!date) return '';
  const end = new Date(date.getFullYear(), date.getMonth(), date.getDate(), 23, 59, 59);
  return `${isoDay(end)}T23:59:59${offset(end)}`;
};

/** Converts a time of the backend to a `Date` whose local time shows the same digits. The backend marks local times as UTC. */
export function formatDateFromService(text: string | null | undefined): Date | null {
  if (!text) return null;
  const utc = new Date(text);
  // Built from its parts, because adding the zone's offset can give the wrong day when daylight saving time changes.
  const day = [utc.getUTCFullYear(), utc.getUTCMonth(), utc.getUTCDate()] as const;
  return new Date(...day, utc.getUTCHours(), utc.getUTCMinutes(), utc.getUTCSeconds(), utc.getUTCMilliseconds());
}

/**
 * A range for backends that require both ends. A missing beginning becomes 1970, a missing end now. Null if both are missing.
 */
export function formatOpenRange(from: MaybeDate, to: MaybeDate): { from: string; to: string } | null {
  if (!from && !to) return null;
  return { from: from ? formatDateFilter(from) : '1970-01-01T00:00:00Z', to: formatDateFilter(to ?? new Date()) };
}

/** Midnight of a date, so that two times on the same day compare as equal. */
export const startOfDay = (date: Date): number =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate()).getTime();

/** Whether a range ends before it begins; times of day don't matter. */
export const lateFrom = (from: MaybeDate, to: MaybeDate): boolean =>
  !!from && !!to && startOfDay(from) > startOfDay(to);

/** Number of calendar days between two dates, unaffected by daylight saving time. */
export const daysBetween = (from: Date, to: Date): number => {
  const day = (date: Date) => Date.UTC(date.getFullYear(), date.getMonth(), date.getDate());
  return (day(to) - day(from)) / 86_400_000;
};

/** Midnight (local time), this number of days after a date. */
export const addDays = (date: Date, days: number): Date =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate() + days);

/** Midnight (local time), this number of days ago. */
export const daysAgo = (days: number): Date => addDays(new Date(), -days);

export const isValidDate = (date: unknown): date is Date => date instanceof Date && !Number.isNaN(date.getTime());
