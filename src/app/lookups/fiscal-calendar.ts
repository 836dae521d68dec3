import { inject } from '@angular/core';
import { Answer } from '@core/backend/answer';
import { AppService } from '@core/backend/app.service';
import { removeExtraWhiteSpaces } from '@core/values/lists';
import { getCalendars, getPeriods, getYears, Period, Year } from './calendars';
import { SelectField } from '@lists/definition';
import { List } from '@lists/list';
import { OptionList } from '@forms/option-list';

/** The part of a sales report's form that says which time it is about. */
export interface FiscalTime {
  calendar: string | null;
  year: string | null;
  periods: string[];
}

/**
 * Calendar, year and periods of the sales reports. Each choice loads the next list; the backend names the calendar and the year
 * that are chosen at first. `begin` runs once, when the first periods are there.
 */
export class FiscalCalendar<F extends FiscalTime> {
  private readonly app = inject(AppService);
  private preset: string | null = null;
  private begun = false;

  private readonly calendars: OptionList<{ C_Calendar_ID: number; Name: string }>;
  private readonly years: OptionList<Year, [string]>;
  private readonly periods: OptionList<Period, [string]>;
  readonly fields: SelectField<FiscalTime>[];

  constructor(
    private readonly list: List<F, any>,
    private readonly begin: () => void,
  ) {
    const { screen } = list;
    this.periods = new OptionList<Period, [string]>(screen, (year) => getPeriods(year), {
      id: 'C_Period_ID',
      text: 'Name',
      rows: ({ value }: Answer<Period[]>) => removeExtraWhiteSpaces(value),
      loaded: () => this.beginOnce(),
    });
    this.years = new OptionList<Year, [string]>(screen, getYears, {
      id: 'C_Year_ID',
      text: 'FiscalYear',
      loaded: () => this.byDefault('ZV_O_C_YEAR', (year) => this.presetYear(year)),
    });
    this.calendars = new OptionList(screen, getCalendars, {
      id: 'C_Calendar_ID',
      text: 'Name',
      loaded: () => this.byDefault('ZV_O_C_CALENDAR', (calendar) => this.presetCalendar(calendar)),
    });
    this.calendars.load();
    this.fields = [
      {
        kind: 'native',
        of: 'calendar',
        name: 'calendar',
        label: 'REPORT.SALE.CALENDAR',
        options: this.calendars,
        unsorted: true,
        required: true,
        changed: this.calendarChanged,
      },
      {
        kind: 'native',
        of: 'year',
        name: 'year',
        label: 'REPORT.YEAR',
        options: this.years,
        unsorted: true,
        required: true,
        changed: this.yearChanged,
      },
      {
        kind: 'multiple',
        of: 'periods',
        name: 'select-period',
        label: 'REPORT.PERIOD',
        options: this.periods,
        unsorted: true,
      },
    ];
  }

  /** Without the periods of a year a search would find what is of any time. */
  readonly ready = (): boolean => this.periods.rows().length > 0;

  /** A search without a choice of periods is about all of the year. */
  readonly asked = <T extends FiscalTime>(form: T): T =>
    form.periods.length
      ? form
      : { ...form, periods: this.periods.rows().map(({ C_Period_ID }) => String(C_Period_ID)) };

  // After a choice: the values that change with it.

  private readonly calendarChanged = ({ calendar }: FiscalTime) => {
    this.periods.empty();
    if (calendar) this.years.load(calendar);
    else this.years.empty();
    return { year: null, periods: [] as string[] };
  };

  private readonly yearChanged = ({ year }: FiscalTime) => {
    if (year) this.periods.load(year);
    else this.periods.empty();
    return { periods: [] as string[] };
  };

  /** The time that Clear leaves: the calendar and the year named by the backend. */
  cleared(): FiscalTime {
    const time = { calendar: this.preset, year: null, periods: [] };
    this.calendarChanged(time);
    return time;
  }

  private byDefault(channel: string, use: (id: string) => void): void {
    const answered = ({ value }: Answer<{ Value: string }[]>) => {
      const id = Number.parseInt(value?.[0]?.Value, 10);
      if (!Number.isNaN(id)) use(String(id));
    };
    this.list.screen.run(channel, this.app.getDefaultValue(channel), answered, { messages: false, quiet: true });
  }

  // A user who was quicker than the answer keeps his choice.

  private presetCalendar(calendar: string): void {
    if (!this.calendars.find(calendar)) return;
    this.preset = calendar;
    if (!this.list.form().calendar)
      this.choose({ calendar, ...this.calendarChanged({ calendar, year: null, periods: [] }) });
  }

  private presetYear(year: string): void {
    if (this.list.form().year || !this.years.find(year)) return;
    this.choose({ year, ...this.yearChanged({ calendar: null, year, periods: [] }) });
  }

  private choose(time: Partial<FiscalTime>): void {
    this.list.change(time as Partial<F>);
  }

  private beginOnce(): void {
    if (this.begun) return;
    this.begun = true;
    this.begin();
  }
}
