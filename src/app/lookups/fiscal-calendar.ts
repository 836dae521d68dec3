import { inject, signal } from '@angular/core';
import { AppService } from '@core/backend/app.service';
import { tidied } from '@core/backend/read';
import { Screen } from '@core/screen/screen';
import { TextKey } from '@core/texts/dictionaries';
import { Rule, SelectField } from '@forms/field';
import { OptionList } from '@forms/option-list';
import { getCalendars, getPeriods, getYears, Period, Year } from './calendars';

/** The fields for calendar, year and periods in the forms of sales screens. */
export interface FiscalTime {
  calendar: string | null;
  year: string | null;
  periods: string[];
}

/** The parts of the filter panel that the calendar uses. */
interface Panel {
  form: { values(): FiscalTime; set(values: Partial<FiscalTime>): void };
  begin(): void;
}

export interface FiscalSettings {
  /** The year that is selected at first: the backend's default, or the current one. */
  firstYear: 'default' | 'clock';
  /** When the screen starts its first search by itself: as soon as the periods or the year are known. */
  begins: 'with periods' | 'with year';
  /**
   * What a search without selected periods asks for. "all": all periods of the year. "all ticked": the same, and they are also
   * selected in the form. "none": no periods.
   */
  noPeriods: 'all' | 'all ticked' | 'none';
  /** Field by which periods are sorted; by default their id. */
  periodOrder?: string;
  labels?: [calendar: TextKey, year: TextKey, period: TextKey];
}

/**
 * Calendar, year and periods for sales reports and dashboards. Each choice loads the next list, and the backend tells which
 * calendar is selected at first. Use `fields`, `ready`, `tooEarly`, `rules`, `asked` and `cleared()` in the screen's
 * definition.
 */
export class FiscalCalendar {
  private readonly app = inject(AppService);
  private preset: string | null = null;
  private readonly begun = signal(false);
  private readonly askingDefault = signal(false);

  private readonly calendars: OptionList<{ C_Calendar_ID: number; Name: string }>;
  readonly years: OptionList<Year, [string]>;
  readonly periods: OptionList<Period, [string]>;
  readonly fields: SelectField<FiscalTime>[];

  constructor(
    private readonly screen: Screen,
    /** A function, because the panel is only created after its fields. */
    private readonly panel: () => Panel,
    private readonly settings: FiscalSettings,
  ) {
    const { periodOrder, labels = ['REPORT.SALE.CALENDAR', 'REPORT.YEAR', 'REPORT.PERIOD'] } = settings;
    const periodsOf = (year: string) => tidied(getPeriods(year, periodOrder));
    this.periods = new OptionList(screen, periodsOf, {
      id: 'C_Period_ID',
      text: 'Name',
      loaded: () => this.ready(this.panel().form.values()) && this.begin('with periods'),
    });
    this.years = new OptionList(screen, (calendar: string) => getYears(calendar), {
      id: 'C_Year_ID',
      text: 'FiscalYear',
      loaded: () => this.findYear(),
    });
    this.calendars = new OptionList(screen, getCalendars, {
      id: 'C_Calendar_ID',
      text: 'Name',
      loaded: () => this.byDefault('ZV_O_C_CALENDAR', (calendar) => this.presetCalendar(calendar)),
    });
    this.calendars.load();
    const required = { kind: 'native', unsorted: true, required: true } as const;
    this.fields = [
      {
        ...required,
        of: 'calendar',
        id: 'calendar',
        label: labels[0],
        options: this.calendars,
        changed: this.calendarChanged,
      },
      { ...required, of: 'year', id: 'year', label: labels[1], options: this.years, changed: this.yearChanged },
      {
        kind: 'multiple',
        of: 'periods',
        id: 'select-period',
        label: labels[2],
        options: this.periods,
        unsorted: true,
        counted: true,
      },
    ];
  }

  /**
   * State of the first search: it is being prepared, it has begun, or it waits for the user because a default is missing or a
   * list failed.
   */
  readonly firstSearch = (): 'preparing' | 'begun' | 'waiting' => {
    if (this.begun()) return 'begun';
    const lists = [this.calendars, this.years, this.periods];
    return this.askingDefault() || lists.some((list) => list.loading()) ? 'preparing' : 'waiting';
  };

  /**
   * Whether a search is possible. Normally the periods must be loaded, because the request identifies the year only by them;
   * without periods it would find data of any time.
   */
  readonly ready = ({ calendar, year }: FiscalTime): boolean =>
    this.settings.noPeriods === 'none' ? !!calendar && !!year : this.periods.rows().length > 0;

  /** Handles a search or a download before the periods are loaded: waits for them. */
  readonly tooEarly = (again: () => void): void => {
    if (this.periods.loading()) this.periods.whenEnded(() => !this.periods.failed() && again());
  };

  /** Tells at once that a year without periods was chosen, because no search is possible then. */
  readonly rules: Rule<FiscalTime>[] = [
    ({ year }) =>
      !!year &&
      !(this.periods.rows().length || this.periods.loading() || this.periods.failed()) && {
        at: 'periods',
        message: 'REPORT.NO_PERIODS',
        atOnce: true,
      },
  ];

  readonly asked = <T extends FiscalTime>(form: T): T => {
    if (form.periods.length || this.settings.noPeriods === 'none') return form;
    const periods = this.periods.rows().map(({ C_Period_ID }) => String(C_Period_ID));
    if (this.settings.noPeriods === 'all ticked') this.panel().form.set({ periods });
    return { ...form, periods };
  };

  // These two return the values that change after a choice.

  private readonly calendarChanged = ({ calendar }: Pick<FiscalTime, 'calendar'>) => {
    this.periods.empty();
    this.years.loadFor(calendar);
    return { year: null, periods: [] as string[] };
  };

  private readonly yearChanged = ({ year }: Pick<FiscalTime, 'year'>) => {
    this.periods.loadFor(year);
    return { periods: [] as string[] };
  };

  /** Returns the values after Clear: the backend's default calendar. Its year is selected as soon as the years are loaded. */
  cleared(): FiscalTime {
    return { calendar: this.preset, ...this.calendarChanged({ calendar: this.preset }) };
  }

  private byDefault(channel: string, use: (id: string) => void): void {
    const answered = ({ value }: { value: { Value: string }[] }) => {
      this.askingDefault.set(false);
      const id = Number.parseInt(value?.[0]?.Value, 10);
      if (!Number.isNaN(id)) use(String(id));
    };
    const retry = () => this.byDefault(channel, use);
    const failed = () => this.askingDefault.set(false);
    this.askingDefault.set(true);
    this.screen.run(channel, this.app.getDefaultValue(channel), answered, {
      messages: false,
      quiet: true,
      retry,
      failed,
    });
  }

  private findYear(): void {
    if (this.settings.firstYear === 'default') return this.byDefault('ZV_O_C_YEAR', (year) => this.presetYear(year));
    const year = this.years.rows().find(({ FiscalYear }) => Number(FiscalYear) === new Date().getFullYear());
    if (year) this.presetYear(String(year.C_Year_ID));
  }

  // If the user has already chosen something, the defaults don't replace it.

  private presetCalendar(calendar: string): void {
    if (!this.calendars.find(calendar)) return;
    this.preset = calendar;
    const { form } = this.panel();
    if (!form.values().calendar) form.set({ calendar, ...this.calendarChanged({ calendar }) });
  }

  private presetYear(year: string): void {
    const { form } = this.panel();
    if (form.values().year || !this.years.find(year)) return;
    form.set({ year, ...this.yearChanged({ year }) });
    this.begin('with year');
  }

  private begin(moment: FiscalSettings['begins']): void {
    if (this.begun() || moment !== this.settings.begins) return;
    this.begun.set(true);
    this.panel().begin();
  }
}
