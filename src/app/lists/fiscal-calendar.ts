import { inject } from '@angular/core';
import { Answer } from '@core/backend/answer';
import { AppService } from '@core/backend/app.service';
import { removeExtraWhiteSpaces } from '@core/values/lists';
import { getCalendars, getPeriods, getYears, Period, Year } from './calendars';
import { List } from './list';
import { OptionList } from './option-list';

/** The part of a sales report's form that says which time it is about. */
export interface FiscalTime {
  calendar: string | null;
  year: string | null;
  periods: string[];
}

/**
 * Calendar, year and periods of the sales reports. Each choice loads the next list; the backend names the calendar and the year
 * that are chosen at first. `ready` runs once, when the first periods are there.
 */
export class FiscalCalendar<F extends FiscalTime> {
  private readonly app = inject(AppService);
  private preset: string | null = null;
  private begun = false;

  readonly calendars: OptionList<{ C_Calendar_ID: number; Name: string }>;
  readonly years: OptionList<Year, [string]>;
  readonly periods: OptionList<Period, [string]>;

  constructor(
    private readonly list: List<F, any>,
    private readonly ready: () => void,
  ) {
    const { screen } = list;
    this.periods = new OptionList<Period, [string]>(screen, (year) => getPeriods(year), {
      id: 'C_Period_ID',
      text: 'Name',
      rows: ({ value }: Answer<Period[]>) => removeExtraWhiteSpaces(value),
      loaded: () => this.begin(),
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
  }

  /** After a choice of the calendar: the values that change with it. */
  readonly calendarChanged = ({ calendar }: FiscalTime) => {
    this.periods.empty();
    if (calendar) this.years.load(calendar);
    else this.years.empty();
    return { year: null, periods: [] as string[] };
  };

  readonly yearChanged = ({ year }: FiscalTime) => {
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

  private begin(): void {
    if (this.begun) return;
    this.begun = true;
    this.ready();
  }
}
