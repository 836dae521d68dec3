import { ChangeDetectionStrategy, Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { NgSelectComponent, NgSelectModule } from '@ng-select/ng-select';
import { Choice, means } from './choices';
import { SearchSettings, SelectField } from './select-field';

/** The searchable kinds of `tes-select`: one choice or several. */
@Component({
  selector: 'tes-select-search',
  imports: [FormsModule, NgSelectModule, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  // The library's markup is reached by global styles only.
  encapsulation: ViewEncapsulation.None,
  templateUrl: './select-search.component.html',
  styleUrl: './select-search.component.scss',
})
export class SelectSearchComponent {
  private readonly texts = inject(TextsService);

  readonly field = input.required<SelectField>();
  readonly settings = input.required<SearchSettings>();

  private readonly chosen = computed<unknown[]>(() => {
    const selected = this.field().selected();
    return (Array.isArray(selected) ? selected : [selected]).filter((value) => value || value === 0);
  });

  /** Free entries that were added belong to the list as long as they are chosen. */
  protected readonly items = computed<Choice[]>(() => {
    const choices = this.field().choices();
    if (!this.settings().allowNewOptions) return choices;
    const added = this.chosen().filter((value) => !choices.some((choice) => means(value, choice)));
    return added.length ? [...choices, ...added.map((value) => freeEntry(String(value)))] : choices;
  });

  /** Values whose rows have not come yet wait unseen. */
  protected readonly value = computed(() => {
    const found = this.chosen().flatMap((value) => this.items().find((choice) => means(value, choice))?.value ?? []);
    return this.settings().multiple ? found : (found[0] ?? null);
  });

  protected readonly freeEntry = freeEntry;

  protected choose(value: unknown): void {
    const field = this.field();
    if (this.settings().multiple) field.choose(value);
    else if (String(value ?? '') !== String(field.selected() ?? '')) field.choose(value ?? '');
  }

  /** Escape on a closed list is left to the dialog around it. */
  protected readonly keys = (list: NgSelectComponent) => (event: KeyboardEvent) =>
    event.key !== 'Escape' || !!list.isOpen();

  protected summary(chosen: readonly Choice[]): string {
    if (this.settings().selectionFormat === 'summary') return chosen.map(({ text }) => text).join(', ');
    return chosen.length === 1
      ? this.texts.translateLabel('APP.SELECTION_COUNTER_ONE')
      : this.texts.translateLabel('APP.SELECTION_COUNTER_MANY', chosen.length);
  }
}

const freeEntry = (text: string): Choice => ({ value: text, text, row: null });
