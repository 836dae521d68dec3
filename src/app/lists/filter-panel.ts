import { computed, effect, inject, signal, WritableSignal } from '@angular/core';
import { AlertEntry, Screen } from '@core/screen/screen';
import { UnsentForms } from '@core/screen/unsent';
import { startOfDay } from '@core/values/dates';
import { FormDefinition } from '@forms/field';
import { Form } from '@forms/form';

/** Describes a filter panel. `F` is the type of its form's values. */
export interface PanelDefinition<F> extends FormDefinition<F> {
  panel: 'open' | 'collapsed';
  /** Returns the values after Clear; by default the initial ones. */
  cleared?: (form: F) => F;
  /** Makes Clear also hide the result and cancel a search that is under way. */
  clearsResult?: boolean;
  /** Whether the form holds enough for a search. Until then the search button is disabled. */
  ready?: (form: F) => boolean;
  /**
   * Called when Search is pressed while the form isn't ready. It can wait and then call `again`, or tell the user what is missing.
   */
  tooEarly?: (again: () => void) => void;
  /** Keeps the search button enabled while a slow search is under way. Only the result of the newest search is shown. */
  searchWhileLoading?: boolean;
  /**
   * Called when Search is pressed, before the form is checked. It can ask the user something or fill in values; the search only
   * continues if it calls `goOn`.
   */
  beforeSearch?: (goOn: () => void) => void;
  /** Derives the search values from the form; by default they are the form's values. */
  asked?: (form: F) => F;
}

/** What a filter panel controls: a `Search` or a `List`. */
export interface Searchable<F> {
  run(asked: F): void;
  clear(): void;
  loading(): boolean;
}

/** The state of a filter panel: a form with the buttons Search and Clear. `filter-panel` draws it. */
export class FilterPanel<F extends object> {
  private readonly unsent = inject(UnsentForms);
  /** The notice that the panel says something else than what is shown. */
  private readonly refused = signal<{ shown: F; notice: AlertEntry } | null>(null);
  readonly form: Form<F>;
  readonly collapsed: WritableSignal<boolean>;
  /** Whether the form holds enough for a search. */
  readonly complete = computed(() => this.definition.ready?.(this.form.values()) ?? true);
  /**
   * Whether the search button is enabled. It also is when a list of options failed to load, because the form may lack a value
   * from there; the button then loads the list again.
   */
  readonly ready = computed(
    () =>
      (!!this.definition.searchWhileLoading || !this.target.loading()) && (this.complete() || this.screen.canRetry()),
  );

  constructor(
    readonly screen: Screen,
    readonly target: Searchable<F>,
    private readonly definition: PanelDefinition<F>,
  ) {
    this.form = new Form({ focus: 'none', ...definition });
    this.collapsed = signal(definition.panel === 'collapsed');
    effect(() => this.dropNotice());
  }

  /** Called by the search button. It clears the alert panel and reloads lists of options that failed. */
  search(): void {
    if (!this.ready() || !this.complete()) {
      this.screen.retryFailed();
      return this.definition.tooEarly?.(() => this.search());
    }
    this.prepare(() => {
      const asked = this.checked();
      if (!asked) return void this.screen.retryFailed();
      // New rows close a form that was opened from the last ones.
      this.unsent.leave(() => {
        this.screen.clear();
        this.screen.retryFailed();
        this.target.run(asked);
      });
    });
  }

  /**
   * Starts a search on behalf of the screen. Unlike `search`, it leaves messages in the alert panel, such as that a list of
   * options failed.
   */
  begin(): void {
    this.prepare(() => {
      const asked = this.checked();
      if (asked) this.target.run(asked);
    });
  }

  clear(): void {
    const { cleared, clearsResult } = this.definition;
    const clear = () => {
      this.screen.clear();
      this.form.clear(cleared?.(this.form.values()));
      if (clearsResult) this.target.clear();
      this.screen.retryFailed();
    };
    if (clearsResult) this.unsent.leave(clear);
    else clear();
  }

  /** Checks the form and returns the values to search for, or null when something is wrong; its fields then show the errors. */
  checked(): F | null {
    if (this.form.check()) return this.asked();
    // The errors would be invisible in a collapsed panel.
    this.collapsed.set(false);
    return null;
  }

  /**
   * Returns what to download: what was searched for, as long as its result is shown, and otherwise what the panel says. While the
   * panel says something else than the result, either may be meant. The user is then asked to search first, and nothing returned.
   */
  forFile(shown: F | null | undefined): F | null {
    if (!shown) return this.checked();
    if (this.says(shown)) return shown;
    this.screen.clear();
    this.screen.tell('warning', 'APP.MESSAGES.OTHER_SEARCH');
    this.refused.set({ shown, notice: this.screen.alerts()[0] });
    return null;
  }

  /** Removes the notice of `forFile` when the panel says the same as the result again. */
  private dropNotice(): void {
    const refused = this.refused();
    if (!refused || !this.says(refused.shown)) return;
    this.refused.set(null);
    this.screen.alerts.update((alerts) => alerts.filter((alert) => alert !== refused.notice));
  }

  /** Whether the panel holds these values. */
  private says(shown: F): boolean {
    const now = this.asked();
    return Object.keys(now).every((name) => isSame(now[name as keyof F], shown[name as keyof F]));
  }

  /**
   * Each search gets an object of its own, even if the values are the same: the list compares objects to tell a new search from a
   * repeated one.
   */
  private asked(): F {
    const form = trimmed(this.form);
    return { ...(this.definition.asked?.(form) ?? form) };
  }

  private prepare(goOn: () => void): void {
    const { beforeSearch } = this.definition;
    if (beforeSearch) beforeSearch(goOn);
    else goOn();
  }
}

/**
 * What a form asks to search for. A number that was copied from somewhere often has blanks around it, which would find nothing.
 */
export function trimmed<F extends object>({ sections, values }: Form<F>): F {
  const form = { ...values() };
  for (const field of sections.flatMap(({ fields }) => fields))
    if (field.kind === 'text' && form[field.of]) Object.assign(form, { [field.of]: String(form[field.of]).trim() });
  return form;
}

/**
 * Compares two values of a filter. A date that was chosen again has lost the time of its first value, and an entry of several that
 * was chosen again stands last.
 */
function isSame(one: unknown, other: unknown): boolean {
  if (one instanceof Date && other instanceof Date) return startOfDay(one) === startOfDay(other);
  const [first, second] = [one, other].map((value) => JSON.stringify(Array.isArray(value) ? value.toSorted() : value));
  return first === second;
}
