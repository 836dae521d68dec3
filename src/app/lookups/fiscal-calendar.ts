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
  form: {
    values(): FiscalTime;
    set(values: Partial<FiscalTime>): void;
    choose(field: 'calendar' | 'year', id: string): void;
  };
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
 * Calendar, year and periods for sales reports and dashboards. Use `fields`, `ready`, `tooEarly`, `rules`,
 * `beforeSearch`, `asked` and `cleared()` in the screen's definition.
 *
 * It leads from the opened screen to the first search, in the order in which the methods stand below:
 * 1. The calendars load, and the backend's default calendar is entered.
 * 2. The years of the calendar load, and the first year is entered.
 * 3. The periods of the year load.
 * 4. The search begins.
 *
 * A list takes the next step as soon as it has loaded. So the way also goes on when a failed list is loaded again, and when the
 * user has chosen something himself, which no default replaces.
 */
export class FiscalCalendar {
  private readonly app = inject(AppService);
  private defaultCalendar: string | null = null;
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
    this.calendars = new OptionList(screen, getCalendars, {
      id: 'C_Calendar_ID',
      text: 'Name',
      loaded: () => this.enterCalendar(),
    });
    this.years = new OptionList(screen, (calendar: string) => getYears(calendar), {
      id: 'C_Year_ID',
      text: 'FiscalYear',
      loaded: () => this.enterYear(),
    });
    this.periods = new OptionList(screen, (year: string) => tidied(getPeriods(year, periodOrder)), {
      id: 'C_Period_ID',
      text: 'Name',
      loaded: () => this.begin('with periods'),
    });
    const required = { kind: 'native', unsorted: true, required: true } as const;
    this.fields = [
      {
        ...required,
        of: 'calendar',
        id: 'calendar',
        label: labels[0],
        options: this.calendars,
        changed: ({ calendar }) => this.loadYears(calendar),
      },
      {
        ...required,
        of: 'year',
        id: 'year',
        label: labels[1],
        options: this.years,
        changed: ({ year }) => this.loadPeriods(year),
      },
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
    this.calendars.load();
  }

  private enterCalendar(): void {
    this.askDefault('ZV_O_C_CALENDAR', (calendar) => {
      if (!this.calendars.find(calendar)) return;
      this.defaultCalendar = calendar;
      const { form } = this.panel();
      if (!form.values().calendar) form.choose('calendar', calendar);
    });
  }

  /** Returns the values that change with the calendar. */
  private loadYears(calendar: string | null) {
    this.periods.empty();
    this.years.loadFor(calendar);
    return { year: null, periods: [] as string[] };
  }

  private enterYear(): void {
    const enter = (year: string) => {
      const { form } = this.panel();
      if (form.values().year || !this.years.find(year)) return;
      form.choose('year', year);
      this.begin('with year');
    };
    if (this.settings.firstYear === 'default') return this.askDefault('ZV_O_C_YEAR', enter);
    const current = this.years.rows().find(({ FiscalYear }) => Number(FiscalYear) === new Date().getFullYear());
    if (current) enter(String(current.C_Year_ID));
  }

  /** Returns the values that change with the year. */
  private loadPeriods(year: string | null) {
    this.periods.loadFor(year);
    return { periods: [] as string[] };
  }

  private begin(moment: FiscalSettings['begins']): void {
    const panel = this.panel();
    if (!this.begun() && moment === this.settings.begins && this.ready(panel.form.values())) panel.begin();
  }

  /** Asks for the backend's default value of a field. Without one, or when the request fails, the user has to choose. */
  private askDefault(name: string, use: (id: string) => void): void {
    const answered = ({ value }: { value: { Value: string }[] }) => {
      this.askingDefault.set(false);
      const id = Number.parseInt(value?.[0]?.Value, 10);
      if (!Number.isNaN(id)) use(String(id));
    };
    this.askingDefault.set(true);
    this.screen.run(name, this.app.getDefaultValue(name), answered, {
      messages: false,
      quiet: true,
      retry: () => this.askDefault(name, use),
      failed: () => this.askingDefault.set(false),
    });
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

  /**
   * Counts any search as the first one, so that none follows by itself after the user's own. If the settings say so, it selects the
   * periods that the search asks for.
   */
  readonly beforeSearch = (goOn: () => void): void => {
    this.begun.set(true);
    const { form } = this.panel();
    if (this.settings.noPeriods === 'all ticked') form.set({ periods: this.asked(form.values()).periods });
    goOn();
  };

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

  /** Adds the periods that a search without selected ones asks for. The form stays as it is, because effects read this too. */
  readonly asked = <T extends FiscalTime>(form: T): T => {
    if (form.periods.length || this.settings.noPeriods === 'none') return form;
    const periods = this.periods.rows().map(({ C_Period_ID }) => String(C_Period_ID));
    return { ...form, periods };
  };

  /** Returns the values after Clear: the default calendar. Its first year is entered again as soon as the years are loaded. */
  cleared(): FiscalTime {
    return { calendar: this.defaultCalendar, ...this.loadYears(this.defaultCalendar) };
  }
}
