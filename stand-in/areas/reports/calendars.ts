/*
 * Supplies sample calendars, their years and the periods in these as three linked tables. Years
 * are made for both calendars, and periods are derived from the stored years, so the ids of each
 * level build on the one above.
 */
import { type Entity, type Make, type Row } from '../../area';

export const MONTHS = 1000000;
export const QUARTERS = 1000001;

const names = 'Jan,Feb,Mar,Apr,May,Jun,Jul,Aug,Sep,Oct,Nov,Dec'.split(',');
/**
 * Puts the calendar in front of the year: 2024 becomes 12024 for months and 22024 for quarters, so
 * the two calendars never share a year's id.
 */
export const yearId = (calendar: number, year: number) => (calendar - 999_999) * 10_000 + year;

export const thisYear = ({ daysAgo }: Pick<Make, 'daysAgo'>) => Number(daysAgo(0).slice(0, 4));

/** The calendars that nearly all reports choose their time from. */
export const calendars: Record<string, Entity> = {
  C_Calendar: {
    key: 'C_Calendar_ID',
    rows: [
      { C_Calendar_ID: MONTHS, Name: 'Months', IsActive: true },
      { C_Calendar_ID: QUARTERS, Name: 'Quarters', IsActive: true },
    ],
  },
  C_Year: {
    key: 'C_Year_ID',
    // Each calendar gets the current year and the four before it, newest first.
    rows: (make) =>
      [MONTHS, QUARTERS].flatMap((calendar) =>
        make.many(5, (i): Row => {
          const year = thisYear(make) - i;
          return {
            C_Year_ID: yearId(calendar, year),
            C_Calendar_ID: calendar,
            FiscalYear: String(year),
            IsActive: true,
          };
        }),
      ),
  },
  C_Period: {
    key: 'C_Period_ID',
    // Two digits are added to the year's id, enough for 12 periods: March of year 12024 is
    // 1202403.
    rows: ({ rows, many }) =>
      rows('C_Year').flatMap(({ C_Year_ID, C_Calendar_ID, FiscalYear }) =>
        many(C_Calendar_ID === MONTHS ? 12 : 4, (i) => ({
          C_Period_ID: C_Year_ID * 100 + i + 1,
          C_Year_ID,
          // The backend pads names with blanks.
          Name: C_Calendar_ID === MONTHS ? `${names[i]}   ${FiscalYear}` : `Q${i + 1}   ${FiscalYear}`,
          PeriodNo: i + 1,
          IsActive: true,
        })),
      ),
  },
};
