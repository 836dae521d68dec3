import { computed, signal, WritableSignal } from '@angular/core';
import { Screen } from '@core/screen/screen';
import { FormDefinition } from '@forms/field';
import { Form } from '@forms/form';

/** F: the values of the panel's form. */
export interface PanelDefinition<F> extends FormDefinition<F> {
  panel: 'open' | 'collapsed';
  /** What Clear leaves; unless given, the values of the start. */
  cleared?: (form: F) => F;
  /** Clear also hides the result, and drops a search on its way. */
  clearsResult?: boolean;
  /** Whether the form holds what a search needs; until then Search can't be pressed. */
  ready?: (form: F) => boolean;
  /** Search, or a download by the form, was pressed too early: waits and calls `again`, or says why it can't be. */
  tooEarly?: (again: () => void) => void;
  /** Search can be pressed while a slow one is under way; the newest answers. */
  searchWhileLoading?: boolean;
  /** Between Search and its checks: asks a question or fills in values, and then calls `goOn`, or doesn't. */
  beforeSearch?: (goOn: () => void) => void;
  /** The values that the search goes by; unless given, the form as it stands. */
  asked?: (form: F) => F;
}

/** What a panel starts: a `Search`, or a list. */
export interface Searchable<F> {
  run(asked: F): void;
  clear(): void;
  loading(): boolean;
}

/** A form with Search and Clear, which `filter-panel` draws. */
export class FilterPanel<F extends object> {
  readonly form: Form<F>;
  readonly collapsed: WritableSignal<boolean>;
  /** The form holds what a search needs. */
  readonly complete = computed(() => this.definition.ready?.(this.form.values()) ?? true);
  /** Search can be pressed. While a list is missing, the form may lack what only that can offer; Search then asks for it. */
  readonly ready = computed(
    () =>
      (!!this.definition.searchWhileLoading || !this.target.loading()) && (this.complete() || this.screen.canRetry()),
  );
  private readonly refused = signal(0);
  /** Counts the searches that the form has stopped. */
  readonly refusals = this.refused.asReadonly();

  constructor(
    readonly screen: Screen,
    readonly target: Searchable<F>,
    private readonly definition: PanelDefinition<F>,
  ) {
    this.form = new Form({ focus: 'none', ...definition });
    this.collapsed = signal(definition.panel === 'collapsed');
  }

  /** The user's Search. It empties the alert panel and asks again for lists that failed. */
  search(): void {
    if (!this.ready() || !this.complete()) {
      this.screen.retryFailed();
      return this.definition.tooEarly?.(() => this.search());
    }
    this.prepare(() => {
      const asked = this.checked();
      if (asked) this.screen.clear();
      this.screen.retryFailed();
      if (asked) this.target.run(asked);
    });
  }

  /** A search that the screen starts by itself. What the alert panel says, as about a failed list, stays. */
  begin(): void {
    this.prepare(() => {
      const asked = this.checked();
      if (asked) this.target.run(asked);
    });
  }

  clear(): void {
    const { cleared, clearsResult } = this.definition;
    this.screen.clear();
    this.form.clear(cleared?.(this.form.values()));
    if (clearsResult) this.target.clear();
    this.screen.retryFailed();
  }

  /** What the form asks for, or null when something is wrong with it, which its fields then tell. */
  checked({ anyOrder = false }: { anyOrder?: boolean } = {}): F | null {
    const form = this.form.values();
    // A copy: each search is one of its own, also with the values of the last one.
    if ((anyOrder && this.form.onlyDatesOutOfOrder()) || this.form.check())
      return { ...(this.definition.asked?.(form) ?? form) };
    // Nobody would see the message otherwise.
    this.collapsed.set(false);
    this.refused.update((count) => count + 1);
    return null;
  }

  private prepare(goOn: () => void): void {
    const { beforeSearch } = this.definition;
    if (beforeSearch) beforeSearch(goOn);
    else goOn();
  }
}
