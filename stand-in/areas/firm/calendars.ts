import { type Area, type Make, phrase, type Row, t } from '../../area';

export const MONTHS = 1000000;
export const QUARTERS = 1000001;

const names = [
  t('Jan', 'Jan', 'Ene'),
  t('Feb', 'Fev', 'Feb'),
  t('Mar', 'Mar', 'Mar'),
  t('Apr', 'Abr', 'Abr'),
  t('May', 'Mai', 'May'),
  t('Jun', 'Jun', 'Jun'),
  t('Jul', 'Jul', 'Jul'),
  t('Aug', 'Ago', 'Ago'),
  t('Sep', 'Set', 'Sep'),
  t('Oct', 'Out', 'Oct'),
  t('Nov', 'Nov', 'Nov'),
  t('Dec', 'Dez', 'Dic'),
];
const quarter = t('Q', 'T', 'T');
export const yearId = (calendar: number, year: number) => (calendar - 999_999) * 10_000 + year;

export const thisYear = ({ daysAgo }: Pick<Make, 'daysAgo'>) => Number(daysAgo(0).slice(0, 4));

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
      rows: ({ rows, many }) =>
        rows('C_Year').flatMap(({ C_Year_ID, C_Calendar_ID, FiscalYear }) =>
          many(C_Calendar_ID === MONTHS ? 12 : 4, (i) => ({
            C_Period_ID: C_Year_ID * 100 + i + 1,
            C_Year_ID,
            // The backend pads names with blanks.
            Name: phrase`${C_Calendar_ID === MONTHS ? names[i] : phrase`${quarter}${i + 1}`}   ${FiscalYear}`,
            PeriodNo: i + 1,
            IsActive: true,
          })),
        ),
    },
  },
  adds: {
    AppDefaultValues: (make) => [
      { Channel_Value: 'ZV_O_C_CALENDAR', Value: String(MONTHS) },
      { Channel_Value: 'ZV_O_C_YEAR', Value: String(yearId(MONTHS, thisYear(make))) },
    ],
  },
};
