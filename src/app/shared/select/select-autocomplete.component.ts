import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  linkedSignal,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { NgbHighlight, NgbTypeahead } from '@ng-bootstrap/ng-bootstrap/typeahead';
import { combineLatest, map, Observable } from 'rxjs';
import { Choice, means } from './choices';
import { hasLeft } from './has-left';
import { matchWords, plainLetters } from './match-words';
import type { SelectComponent } from './select.component';

const MOST_SUGGESTIONS = 100;

/** The type "autocomplete" of `tes-select`: suggests options while the user types. */
@Component({
  selector: 'tes-select-autocomplete',
  imports: [NgbHighlight, NgbTypeahead, NgTemplateOutlet, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './select-autocomplete.component.html',
  styles: `
    // The message may cover a button, so clicks must pass through it.
    [role='status'] {
      pointer-events: none;
    }
  `,
})
export class SelectAutocompleteComponent {
  readonly field = input.required<SelectComponent>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly typeahead = viewChild.required(NgbTypeahead);

  /** The text being typed. It is kept until a suggestion is selected or the user leaves the field. */
  private readonly typedText = signal<string | null>(null);
  /** The text of the selected option. It is kept even if a newly loaded list lacks that option. */
  private readonly chosenText = linkedSignal<{ model: unknown; choices: Choice[] }, string>({
    source: () => ({ model: this.field().selected(), choices: this.field().choices() }),
    computation: ({ model, choices }, before) => {
      if (model === undefined || model === null) return '';
      const content = JSON.stringify(model);
      const chosen = choices.find(
        (choice) => means(model, choice) || (typeof model === 'object' && JSON.stringify(choice.value) === content),
      );
      return chosen ? String(chosen.text) : before?.source.model === model ? before.value : '';
    },
  });
  protected readonly text = computed(() => this.typedText() ?? this.chosenText());

  /** Whether no option matches the typed text. */
  protected readonly foundNothing = signal(false);

  private readonly choices = toObservable(computed(() => this.field().choices()));

  /** Suggestions for the typed text. They are updated when new rows arrive while somebody types. */
  protected readonly suggest = (typed: Observable<string>): Observable<Choice[]> =>
    combineLatest([typed, this.choices]).pipe(
      map(([text]) => {
        const asked = text.length >= this.field().minlength();
        const found = asked ? this.find(text) : [];
        this.foundNothing.set(asked && !!text.trim() && !found.length);
        return found;
      }),
    );

  constructor() {
    effect(() => {
      if (!this.field().loading()) untracked(() => this.lookUp());
    });
    // This must run before the library's own listener. That one selects the marked suggestion too, but keeps the focus in this
    // field.
    const pick = ({ key }: KeyboardEvent) => key === 'Tab' && this.marked()?.click();
    this.element.addEventListener('keydown', pick, { capture: true });
  }

  protected readonly textOf = ({ text }: Choice): string => String(text);

  protected readonly wordsOf = (text: string): string[] => text.split(/["'\s]+/).filter(Boolean);

  /**
   * Finds the options for a text. One whose name was typed completely comes first, even if longer names contain the same words.
   */
  private find(text: string): Choice[] {
    const [matches, typed] = [matchWords(text), plainLetters(text)];
    const found = this.field()
      .choices()
      .filter((choice) => matches(choice.text));
    const named = found.filter((choice) => plainLetters(this.textOf(choice)) === typed);
    return [...new Set([...named, ...found])].slice(0, MOST_SUGGESTIONS);
  }

  /** Looks up what was typed before the rows were there, if the user has left the field since. */
  private lookUp(): void {
    const typed = this.unchosen();
    if (!typed || this.element.contains(document.activeElement)) return;
    const named = this.find(typed).filter((choice) => plainLetters(this.textOf(choice)) === plainLetters(typed));
    if (named.length === 1) return this.pick(named[0]);
    this.typedText.set(null);
    this.field().leaveUntaken(typed);
  }

  protected pick(choice: Choice): void {
    this.typedText.set(null);
    this.field().choose(choice.value);
  }

  /** Until a suggestion is selected, only an emptied field changes the value. */
  protected typed(text: string): void {
    this.typedText.set(text);
    if (!text.trim()) this.field().choose(undefined);
  }

  protected left(event: FocusEvent): void {
    if (!hasLeft(event)) return;
    this.field().leaveUntaken(this.unchosen());
    // While the rows are loading, the text waits for them.
    if (this.field().loading()) return;
    this.typedText.set(null);
    this.foundNothing.set(false);
  }

  /** Prevents Enter from submitting the form while the field shows another text than that of the selected option. */
  protected holdBack(event: Event): void {
    if (this.unchosen()) event.preventDefault();
  }

  /** The typed text, unless it is that of the chosen option. */
  private unchosen(): string {
    const typed = this.typedText()?.trim() ?? '';
    return typed === this.chosenText().trim() ? '' : typed;
  }

  /** Scrolls the list when the user moves through it with the arrow keys. */
  protected followKeys(): void {
    requestAnimationFrame(() => this.marked()?.scrollIntoView({ block: 'nearest' }));
  }

  private marked(): HTMLElement | null {
    return document.getElementById(this.typeahead().activeDescendant ?? '');
  }
}
