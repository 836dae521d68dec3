export const twoDigits = (n: number): string => String(n).padStart(2, '0');
/** The local calendar day: "2024-03-09". */
export const isoDay = (date: Date): string =>
  `${date.getFullYear()}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`;
const time = (date: Date): string =>
  `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}:${twoDigits(date.getSeconds())}`;

/** The offset of local time at a moment: "-03:00", "+05:30"; UTC itself is "-00:00". */
function offset(date: Date): string {
  const east = -date.getTimezoneOffset();
  const minutes = Math.abs(east);
  return `${east > 0 ? '+' : '-'}${twoDigits(Math.floor(minutes / 60))}:${twoDigits(minutes % 60)}`;
}

type MaybeDate = Date | null | undefined;

// The backend compares local clock times that are marked as UTC. Nothing is converted.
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

/** The date whose local clock shows what a UTC text of the backend says. */
export function formatDateFromService(text: string | null | undefined): Date | null {
  if (!text) return null;
  const utc = new Date(text);
  // Part by part: shifting by the zone's offset misses the day when the clocks change.
  const day = [utc.getUTCFullYear(), utc.getUTCMonth(), utc.getUTCDate()] as const;
  return new Date(...day, utc.getUTCHours(), utc.getUTCMinutes(), utc.getUTCSeconds(), utc.getUTCMilliseconds());
}

/** Both ends of a range for a backend that takes none alone: an open one is the year 1970 or now. Null when both are open. */
export function formatOpenRange(from: MaybeDate, to: MaybeDate): { from: string; to: string } | null {
  if (!from && !to) return null;
  return { from: from ? formatDateFilter(from) : '1970-01-01T00:00:00Z', to: formatDateFilter(to ?? new Date()) };
}

/** The calendar day, so that two times of one day compare as equal. */
export const startOfDay = (date: Date): number =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate()).getTime();

/** A range that ends before it begins, by calendar days. */
export const lateFrom = (from: MaybeDate, to: MaybeDate): boolean =>
  !!from && !!to && startOfDay(from) > startOfDay(to);

/** Calendar days from one date to another, also when the clocks change in between. */
export const daysBetween = (from: Date, to: Date): number => {
  const day = (date: Date) => Date.UTC(date.getFullYear(), date.getMonth(), date.getDate());
  return (day(to) - day(from)) / 86_400_000;
};

/** Local midnight a number of calendar days after a date. */
export const addDays = (date: Date, days: number): Date =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate() + days);

/** Local midnight a number of days before today. */
export const daysAgo = (days: number): Date => addDays(new Date(), -days);

export const isValidDate = (date: unknown): date is Date => date instanceof Date && !Number.isNaN(date.getTime());
