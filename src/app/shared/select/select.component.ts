import {
  afterRenderEffect,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  linkedSignal,
  numberAttribute,
  output,
  signal,
  TemplateRef,
  untracked,
  viewChild,
} from '@angular/core';
import { outputFromObservable } from '@angular/core/rxjs-interop';
import { TextKey } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { Subject } from 'rxjs';
import { elementId } from '../element-id';
import { MissingPartComponent } from '../missing-part/missing-part.component';
import { buildChoices, inGroups, isSearchable, means, SelectType } from './choices';
import { plainLetters } from './match-words';
import { SelectAdvancedComponent } from './select-advanced.component';
import { SelectAutocompleteComponent } from './select-autocomplete.component';
import { SelectSearchComponent } from './select-search.component';

const LOADING_STEP = 500;
const loadingLabels: TextKey[] = [
  'APP.LOADING_COMBO_0',
  'APP.LOADING_COMBO_1',
  'APP.LOADING_COMBO_2',
  'APP.LOADING_COMBO_3',
];

/**
 * A field for choosing from a list. It emits values as text: the id 7 becomes "7". The empty option is "null" in a native list
 * and "" in a searchable one.
 *
 *     <tes-select id="city" [data]="cities()" optionValue="id" optionDisplay="name" [(model)]="city" />
 */
@Component({
  selector: 'tes-select',
  imports: [MissingPartComponent, SelectAdvancedComponent, SelectAutocompleteComponent, SelectSearchComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  // Removed from the host, because the input inside has the same attributes, and ids must be unique.
  host: { '[attr.id]': 'null', '[attr.name]': 'null', '[attr.aria-label]': 'null' },
  templateUrl: './select.component.html',
  styles: ':host { display: block; }',
})
export class SelectComponent {
  private readonly texts = inject(TextsService);
  private readonly generatedId = elementId('tes-select-');

  readonly type = input<SelectType>('native');
  readonly id = input(this.generatedId, { transform: (id: string | null | undefined) => id || this.generatedId });
  readonly name = input(this.generatedId, { transform: (name: string | null | undefined) => name || this.generatedId });
  /** Name for screen readers, if the field has no label. */
  readonly ariaLabel = input<string | null>(undefined, { alias: 'aria-label' });
  /** Field of the row that is the option's value. By default it is the whole row. */
  readonly optionValue = input<string>();
  readonly optionDisplay = input<string>();
  readonly optionGroup = input<string>();
  readonly data = input<readonly any[] | null>();
  /** Rows at the top of the list, if it isn't sorted. */
  readonly defaultData = input<readonly any[] | null>();
  readonly model = input<any>();
  /** Another number makes the field show its `model` again, such as after Cancel, whatever was chosen just before. */
  readonly generation = input(0);
  /** Whether the field waits for its rows. Tab doesn't skip it then, and what is typed is looked up when they are there. */
  readonly loading = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly alphabeticalSort = input(true, { transform: booleanAttribute });
  /** Adds an empty option to native lists. */
  readonly allowNull = input(true, { transform: booleanAttribute });
  readonly placeholder = input<string | null>();
  readonly size = input<'' | 'sm' | 'lg' | (string & {})>('');
  readonly customStyle = input<string>();
  /** With "body", the list of a searchable select is attached to the page's body, where nothing cuts it off. */
  readonly container = input<string>();
  readonly allowClear = input(true, { transform: booleanAttribute });
  readonly allowNewOptions = input(false, { transform: booleanAttribute });
  readonly selectionFormat = input<'counter' | 'summary' | null>();
  /** Number of characters from which a type-ahead suggests options. */
  readonly minlength = input(3, { transform: numberAttribute });
  readonly icon = input<string>();
  readonly itemTemplate = input<TemplateRef<{ $implicit: any }> | null>();

  readonly modelChange = output<any>();
  /** Emits when the field is left: the text that was typed without choosing an option, or an empty text. */
  readonly untaken = output<string>();
  readonly confirmed = new Subject<void>();
  readonly advancedConfirmFunction = outputFromObservable(this.confirmed);

  readonly selected = linkedSignal({
    source: () => [this.model(), this.generation()],
    computation: ([model]) => model,
  });
  protected readonly searchable = computed(() => isSearchable(this.type()));
  readonly choices = computed(() =>
    buildChoices(this.data() ?? [], this.defaultData() ?? [], {
      type: this.type(),
      optionValue: this.optionValue(),
      optionDisplay: this.optionDisplay(),
      optionGroup: this.optionGroup(),
      alphabeticalSort: this.alphabeticalSort(),
    }),
  );
  protected readonly groups = computed(() => inGroups(this.choices()));
  /** The options in the order in which a native list shows them. */
  private readonly shown = computed(() => this.groups().flatMap(({ choices }) => choices));

  private readonly loadingStep = signal(0);
  readonly prompt = computed(() => {
    if (this.loading()) return this.texts.translateLabel(loadingLabels[this.loadingStep()]);
    const own = this.type() === 'autocomplete' ? 'APP.AUTOCOMPLETE_COMBO' : 'APP.SELECT_COMBO';
    return this.texts.lookup(this.placeholder()?.trim() || own);
  });

  /**
   * Whether the dialog of an advanced select is open. It closes when the screen sets a new value, but not when the screen only
   * returns the value that was just emitted. Each new object applies, even if its value is the same as before, because the user
   * may have closed or opened the dialog meanwhile.
   */
  readonly dialog = linkedSignal<unknown, { open: boolean }>({
    source: () => this.model(),
    computation: (model, before) => (before && model === this.reported ? before.value : { open: false }),
  });
  private readonly native = viewChild<ElementRef<HTMLSelectElement>>('native');
  private reported?: any;
  /** What was typed into a native list before its rows were there. */
  private typedEarly = '';

  constructor() {
    effect((onCleanup) => {
      if (!this.loading()) return;
      const steps = setInterval(() => this.loadingStep.update((n) => (n + 1) % loadingLabels.length), LOADING_STEP);
      onCleanup(() => clearInterval(steps));
    });
    effect(() => this.reportGivenList());
    // Set by position, because browsers select the first option if none matches the value.
    afterRenderEffect(() => {
      const [list, place] = [this.native()?.nativeElement, this.selectedPlace()];
      if (list) list.selectedIndex = place;
    });
    effect(() => !this.loading() && untracked(() => this.chooseTyped()));
  }

  /** Clears the value without emitting a change. */
  clear(): void {
    this.selected.set(undefined);
  }

  /** Opens or closes the dialog of an advanced select. */
  advancedModalToggle(open: boolean): void {
    this.dialog.set({ open });
  }

  choose(value: unknown): void {
    this.selected.set(value);
    this.reported = value;
    this.modelChange.emit(value);
  }

  /** Resets the field to the screen's value. */
  restore(): void {
    this.selected.set(this.model());
  }

  /** Reports that the user has left the field, with the text that he had typed without choosing an option, or an empty text. */
  leaveUntaken(text: string): void {
    this.untaken.emit(text);
  }

  /** A list whose options are still loading doesn't open. A handler that returned false would keep any list closed. */
  protected keepClosed(event: Event): void {
    if (this.loading()) event.preventDefault();
  }

  /** Browsers find the options of a native list by their first letters, but none that aren't there yet. */
  protected keepLetter({ key, ctrlKey, metaKey }: KeyboardEvent): void {
    if (this.loading() && key.length === 1 && !ctrlKey && !metaKey) this.typedEarly += key;
  }

  private chooseTyped(): void {
    const typed = plainLetters(this.typedEarly);
    this.typedEarly = '';
    const found = typed && this.shown().find(({ text }) => plainLetters(String(text)).startsWith(typed));
    if (found && !this.disabled()) this.choose(found.value);
  }

  protected chooseAt(list: HTMLSelectElement): void {
    // An arrow key would put "Loading" in the place of a stored choice whose row isn't there yet.
    if (this.loading()) return void (list.selectedIndex = this.selectedPlace());
    const at = list.selectedIndex - (this.allowNull() ? 1 : 0);
    this.choose(at < 0 ? 'null' : this.shown()[at].value);
  }

  private selectedPlace(): number {
    const [model, first] = [this.selected(), this.allowNull() ? 1 : 0];
    if (model === undefined || model === null || model === 'null') return first - 1;
    const at = this.shown().findIndex((choice) => means(model, choice));
    return at < 0 ? -1 : at + first;
  }

  /**
   * If the screen itself sets the value of a "multiple" select, that is emitted like a choice of the user, because dependent
   * fields rely on it. A list with the same content isn't, or a screen that copies what it receives would cause an endless
   * loop.
   */
  private reportGivenList(): void {
    const list = this.model();
    untracked(() => {
      if (this.type() !== 'multiple' || String(list ?? []) === String(this.reported ?? [])) return;
      this.reported = list;
      this.modelChange.emit(list);
    });
  }
}
