import { daysBetween } from '@core/values/dates';

const LONGEST = 180;

/** More calendar days lie between the two dates, in whichever order, than a report covers. */
export const tooLong = ({ from, to }: { from: Date | null; to: Date | null }): boolean =>
  !!from && !!to && Math.abs(daysBetween(from, to)) > LONGEST;
