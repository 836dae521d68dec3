import { daysBetween } from '@core/values/dates';

const LONGEST = 180;

/** Whether a range of dates is longer than reports allow (180 days). The order of the two dates doesn't matter. */
export const tooLong = ({ from, to }: { from: Date | null; to: Date | null }): boolean =>
  !!from && !!to && Math.abs(daysBetween(from, to)) > LONGEST;
