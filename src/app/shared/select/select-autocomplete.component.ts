import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, input, linkedSignal, signal } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { NgbHighlight, NgbTypeahead } from '@ng-bootstrap/ng-bootstrap/typeahead';
import { map, Observable } from 'rxjs';
import { Choice, means } from './choices';
import { matchWords } from './match-words';
import { SelectField, SuggestionSettings } from './select-field';

const MOST_SUGGESTIONS = 100;

/** The type-ahead kind of `tes-select`. */
@Component({
  selector: 'tes-select-autocomplete',
  imports: [NgbHighlight, NgbTypeahead, NgTemplateOutlet, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './select-autocomplete.component.html',
})
export class SelectAutocompleteComponent {
  readonly field = input.required<SelectField>();
  readonly settings = input.required<SuggestionSettings>();

  /** What the field shows: the chosen row's text, until somebody types. */
  protected readonly text = linkedSignal<{ model: unknown; choices: Choice[] }, string>({
    source: () => ({ model: this.field().selected(), choices: this.field().choices() }),
    computation: ({ model, choices }, before) => {
      if (model === undefined || model === null) return '';
      const content = JSON.stringify(model);
      const chosen = choices.find(
        (choice) => means(model, choice) || (typeof model === 'object' && JSON.stringify(choice.value) === content),
      );
      return chosen ? String(chosen.text) : (before?.value ?? '');
    },
  });

  /** What was typed is in no choice. */
  protected readonly foundNothing = signal(false);

  protected readonly suggest = (typed: Observable<string>): Observable<Choice[]> =>
    typed.pipe(
      map((text) => {
        const asked = text.length >= this.settings().minlength;
        const found = asked ? this.find(text) : [];
        this.foundNothing.set(asked && !!text.trim() && !found.length);
        return found;
      }),
    );

  protected readonly textOf = ({ text }: Choice): string => String(text);

  protected readonly wordsOf = (text: string): string[] => text.split(/["'\s]+/).filter(Boolean);

  private find(text: string): Choice[] {
    const matches = matchWords(text);
    return this.field()
      .choices()
      .filter((choice) => matches(choice.text))
      .slice(0, MOST_SUGGESTIONS);
  }

  protected pick(choice: Choice): void {
    this.text.set(this.textOf(choice));
    this.field().choose(choice.value);
  }

  /** Only an emptied field says something before a suggestion is picked. */
  protected typed(text: string): void {
    this.text.set(text);
    if (!text.trim()) this.field().choose(undefined);
  }

  /** The list scrolls along with the arrow keys. */
  protected followKeys(typeahead: NgbTypeahead): void {
    requestAnimationFrame(() => {
      const active = typeahead.activeDescendant && document.getElementById(typeahead.activeDescendant);
      if (active) active.scrollIntoView({ block: 'nearest' });
    });
  }
}
