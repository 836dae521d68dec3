import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  signal,
  untracked,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { FormsModule } from '@angular/forms';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { NgOption, NgSelectComponent, NgSelectModule } from '@ng-select/ng-select';
import { Choice, means } from './choices';
import { hasLeft } from './has-left';
import { plainLetters } from './match-words';
import type { SelectComponent } from './select.component';

/** The searchable types of `tes-select`: "single" and "multiple". */
@Component({
  selector: 'tes-select-search',
  imports: [FormsModule, NgSelectModule, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  // Without encapsulation, because component styles don't reach the library's elements.
  encapsulation: ViewEncapsulation.None,
  templateUrl: './select-search.component.html',
  styleUrl: './select-search.component.scss',
})
export class SelectSearchComponent {
  private readonly texts = inject(TextsService);

  readonly field = input.required<SelectComponent>();
  protected readonly multiple = computed(() => this.field().type() === 'multiple');

  private readonly chosen = computed<unknown[]>(() => {
    const selected = this.field().selected();
    return (Array.isArray(selected) ? selected : [selected]).filter((value) => value || value === 0);
  });

  /** The options. New entries of the user are included as long as they are selected. */
  protected readonly items = computed<Choice[]>(() => {
    const choices = this.field().choices();
    if (!this.field().allowNewOptions()) return choices;
    const added = this.chosen().filter((value) => !choices.some((choice) => means(value, choice)));
    return added.length ? [...choices, ...added.map((value) => freeEntry(String(value)))] : choices;
  });

  /** The selected values. Those whose rows haven't been loaded yet are left out until then. */
  protected readonly value = computed(() => {
    const found = this.chosen().flatMap((value) => this.items().find((choice) => means(value, choice))?.value ?? []);
    return this.multiple() ? found : (found[0] ?? null);
  });

  protected readonly freeEntry = freeEntry;
  protected readonly finds = (typed: string, { text }: Choice): boolean =>
    plainLetters(String(text)).includes(plainLetters(typed));

  protected choose(value: unknown): void {
    const field = this.field();
    if (this.multiple()) field.choose(value);
    else if (String(value ?? '') !== String(field.selected() ?? '')) field.choose(value ?? '');
    else {
      // The library shows the entry for none as a choice, until it is given the value.
      this.list().writeValue(this.value());
      field.leaveUntaken('');
    }
  }

  /** Whether the list was clicked while its rows were loading. It opens as soon as they are there. */
  protected readonly awaited = signal(false);
  private readonly list = viewChild.required(NgSelectComponent);

  constructor() {
    afterRenderEffect(() => {
      this.field().generation();
      // A choice that was made and taken back between two renders has reached only the library.
      untracked(() => this.list().writeValue(this.value()));
    });
    afterRenderEffect(() => {
      // The library takes over the selected values in a microtask, and would otherwise forget them with the next choice.
      if (!this.field().loading()) untracked(() => queueMicrotask(() => this.lookUp(this.list())));
    });
  }

  /** Looks up what was typed while the rows were loading. */
  private lookUp(list: NgSelectComponent): void {
    // Screen readers need to know that it is closed, which "undefined" doesn't tell.
    list.isOpen.set(!!list.isOpen());
    if (list.focused && this.awaited()) list.open();
    this.awaited.set(false);
    if (!list.searchTerm) return;
    list.filter(this.field().disabled() ? '' : list.searchTerm);
    if (list.focused) this.field().leaveUntaken('');
    else this.finish(list);
  }

  /** Whether the user has moved to an option with the arrow keys since he last typed a letter. */
  protected readonly pointed = signal(false);

  protected readonly keys = (list: NgSelectComponent) => (event: KeyboardEvent) => {
    if (this.field().loading()) {
      if (event.key === 'Enter') event.preventDefault();
      return false;
    }
    if (event.key.startsWith('Arrow')) this.pointed.set(true);
    if (event.key === 'Tab') {
      const taken = this.take(list, { withMarked: this.pointed() || !this.field().allowNewOptions() });
      // The library would clear the text before `left` can report it.
      if (!taken) return false;
    }
    const named = event.key === 'Enter' && this.named(list);
    if (named) {
      // The library would take the first option that contains the text, such as "Brejo dos Santos" for "Santos".
      list.select(named);
      event.preventDefault();
      return false;
    }
    // If the list is closed, Escape is meant for the dialog around it.
    return event.key !== 'Escape' || !!list.isOpen();
  };

  protected left(list: NgSelectComponent, event: FocusEvent): void {
    if (!hasLeft(event)) return;
    this.finish(list);
  }

  private finish(list: NgSelectComponent): void {
    const typed = list.searchTerm?.trim() ?? '';
    const isTaken = !this.field().loading() && this.take(list);
    this.field().leaveUntaken(isTaken ? '' : typed);
    list.close();
  }

  /**
   * Takes over the typed text when the user leaves the field: an existing option, or a new entry. Returns false when no option
   * has exactly this text: he may have looked for somebody without meaning to choose him.
   */
  private take(list: NgSelectComponent, { withMarked = false } = {}): boolean {
    if (!list.searchTerm?.trim()) return true;
    const entry = this.named(list) ?? (withMarked ? list.itemsList.markedItem : undefined);
    if (entry) list.select(entry);
    else if (list.showAddTag) list.selectTag();
    else return false;
    return true;
  }

  /** The only option whose text is exactly the typed one, unless the user has moved to another with the arrow keys. */
  private named(list: NgSelectComponent): NgOption | undefined {
    const typed = plainLetters(list.searchTerm ?? '');
    if (!typed || this.pointed()) return undefined;
    const found = entries(list).filter(({ label }) => plainLetters(label ?? '') === typed);
    return found.length === 1 ? found[0] : undefined;
  }

  protected summary(chosen: readonly Choice[]): string {
    if (this.field().selectionFormat() === 'summary') return chosen.map(({ text }) => text).join(', ');
    return chosen.length === 1
      ? this.texts.translateLabel('APP.SELECTION_COUNTER_ONE')
      : this.texts.translateLabel('APP.SELECTION_COUNTER_MANY', chosen.length);
  }
}

/** The options that match the typed text, without the headings of groups. */
const entries = ({ itemsList }: NgSelectComponent) => itemsList.filteredItems.filter(({ children }) => !children);

const freeEntry = (text: string): Choice => ({ value: text.trim(), text: text.trim(), row: null });
