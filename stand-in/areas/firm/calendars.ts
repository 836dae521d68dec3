/*
 * Serves a calendar of months and one of quarters, each with its years and periods, and apart from
 * these the timesheet periods as a filter list. The tables build on each other: a year carries its
 * calendar's id, and the periods are derived from the C_Year rows, so a change to the years
 * carries over to them. The defaults name the month calendar and the current year.
 */
import { type Area, MONTHS, periodsOf, phrase, QUARTERS, staff, t, timesheetPeriods, yearId } from '../../area';

/**
 * Takes a text that starts with year, month and day, so 2025-03-26 becomes 26/03.
 */
const dayAndMonth = (date: string) => `${date.slice(8, 10)}/${date.slice(5, 7)}`;

/** The calendars that nearly all reports choose their time from. */
export const area: Area = {
  zv: {
    C_Calendar: {
      key: 'C_Calendar_ID',
      rows: [
        { C_Calendar_ID: MONTHS, Name: t('Months', 'Meses', 'Meses'), IsActive: true },
        { C_Calendar_ID: QUARTERS, Name: t('Quarters', 'Trimestres', 'Trimestres'), IsActive: true },
      ],
    },
    C_Year: {
      key: 'C_Year_ID',
      rows: ({ many, today }) =>
        [MONTHS, QUARTERS].flatMap((calendar) =>
          many(5, (back) => ({
            C_Year_ID: yearId(calendar, today.getFullYear() - back),
            C_Calendar_ID: calendar,
            FiscalYear: String(today.getFullYear() - back),
            IsActive: true,
          })),
        ),
    },
    C_Period: {
      key: 'C_Period_ID',
      rows: ({ rows }) =>
        rows('C_Year').flatMap(({ C_Year_ID, C_Calendar_ID, FiscalYear }) =>
          periodsOf(C_Calendar_ID, Number(FiscalYear)).map(({ id, name, number }) => ({
            C_Period_ID: id,
            C_Year_ID,
            // The backend pads names with blanks.
            Name: name.map((text) => text.replace(' ', '   ')),
            PeriodNo: number,
            IsActive: true,
          })),
        ),
    },
    FilterPeriodService: {
      key: 'periodId',
      read: staff,
      // The newest period comes first, so the position alone decides the flag: it is false for the
      // first two periods and true from the third on.
      rows: ({ today }) =>
        timesheetPeriods(today).map(({ id, name, from, to }, back) => ({
          periodId: id,
          descr: phrase`${name} (${dayAndMonth(from)} – ${dayAndMonth(to)})`,
          OpenedToManagers: back >= 2,
        })),
    },
  },
  adds: {
    // The year's id must be made from the same calendar and year as in C_Year, or the default
    // would match no row there.
    AppDefaultValues: ({ today }) => [
      { Channel_Value: 'ZV_O_C_CALENDAR', Value: String(MONTHS) },
      { Channel_Value: 'ZV_O_C_YEAR', Value: String(yearId(MONTHS, today.getFullYear())) },
    ],
  },
};
