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
import { SelectAdvancedComponent } from './select-advanced.component';
import { SelectAutocompleteComponent } from './select-autocomplete.component';
import { SelectField } from './select-field';
import { SelectSearchComponent } from './select-search.component';

const LOADING_STEP = 500;
const loadingLabels: TextKey[] = [
  'APP.LOADING_COMBO_0',
  'APP.LOADING_COMBO_1',
  'APP.LOADING_COMBO_2',
  'APP.LOADING_COMBO_3',
];

/**
 * The choice widget: `<tes-select id="city" [data]="cities()" optionValue="id" optionDisplay="name" [(model)]="city" />`.
 * It speaks texts: the id 7 goes out as "7", the empty choice of a native list as "null", a cleared single one as "".
 */
@Component({
  selector: 'tes-select',
  imports: [MissingPartComponent, SelectAdvancedComponent, SelectAutocompleteComponent, SelectSearchComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  // The field inside has them; on the host they would stand twice in the page.
  host: { '[attr.id]': 'null', '[attr.name]': 'null', '[attr.aria-label]': 'null' },
  templateUrl: './select.component.html',
  styles: ':host { display: block; }',
})
export class SelectComponent implements SelectField {
  private readonly texts = inject(TextsService);
  private readonly generatedId = elementId('tes-select-');

  readonly type = input<SelectType>('native');
  readonly id = input(this.generatedId, { transform: (id: string | null | undefined) => id || this.generatedId });
  readonly name = input(this.generatedId, { transform: (name: string | null | undefined) => name || this.generatedId });
  readonly ariaLabel = input<string | null>(undefined, { alias: 'aria-label' });
  /** The row field that a choice gives; without it, the row itself. */
  readonly optionValue = input<string>();
  readonly optionDisplay = input<string>();
  readonly optionGroup = input<string>();
  readonly data = input<readonly any[] | null>();
  /** Rows that head the list while sorting is off. */
  readonly defaultData = input<readonly any[] | null>();
  readonly model = input<any>();
  readonly loading = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly alphabeticalSort = input(true, { transform: booleanAttribute });
  /** Native lists: offers the empty choice. */
  readonly allowNull = input(true, { transform: booleanAttribute });
  readonly placeholder = input<string | null>();
  readonly size = input<'' | 'sm' | 'lg' | (string & {})>('');
  readonly customStyle = input<string>();
  /** "body" hangs the list of a searchable select on the page, where nothing cuts it off. */
  readonly container = input<string>();
  readonly allowClear = input(true, { transform: booleanAttribute });
  readonly allowNewOptions = input(false, { transform: booleanAttribute });
  readonly selectionFormat = input<'counter' | 'summary' | null>();
  /** Type-ahead: how many characters bring suggestions. */
  readonly minlength = input(3, { transform: numberAttribute });
  readonly icon = input<string>();
  readonly itemTemplate = input<TemplateRef<{ $implicit: any }> | null>();

  readonly modelChange = output<any>();
  /** When the field is left: the text that was typed without choosing an entry, which is gone then. Otherwise empty. */
  readonly untaken = output<string>();
  protected readonly confirmed = new Subject<void>();
  readonly advancedConfirmFunction = outputFromObservable(this.confirmed);

  readonly selected = linkedSignal(() => this.model());
  readonly off = computed(() => this.disabled() || this.loading());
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
  /** In the order in which a native list shows them. */
  private readonly shown = computed(() => this.groups().flatMap(({ choices }) => choices));

  private readonly loadingStep = signal(0);
  readonly prompt = computed(() => {
    if (this.loading()) return this.texts.translateLabel(loadingLabels[this.loadingStep()]);
    const own = this.type() === 'autocomplete' ? 'APP.AUTOCOMPLETE_COMBO' : 'APP.SELECT_COMBO';
    return this.texts.lookup(this.placeholder()?.trim() || own);
  });

  /** Of an advanced select. A value that the screen found closes it, one that only comes back from there does not. */
  protected readonly dialog = linkedSignal<unknown, { open: boolean }>({
    source: () => this.model(),
    computation: (model, before) => (before && model === this.reported ? before.value : { open: false }),
  });
  private readonly native = viewChild<ElementRef<HTMLSelectElement>>('native');
  private reported?: any;

  constructor() {
    effect((onCleanup) => {
      if (!this.loading()) return;
      const steps = setInterval(() => this.loadingStep.update((n) => (n + 1) % loadingLabels.length), LOADING_STEP);
      onCleanup(() => clearInterval(steps));
    });
    effect(() => this.reportGivenList());
    // By its place, since a browser left alone falls back on the first entry when none matches.
    afterRenderEffect(() => {
      const [list, place] = [this.native()?.nativeElement, this.selectedPlace()];
      if (list) list.selectedIndex = place;
    });
  }

  /** Empties the value without telling the screen. */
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

  restore(): void {
    this.selected.set(this.model());
  }

  leaveUntaken(text: string): void {
    this.untaken.emit(text);
  }

  protected chooseAt(place: number): void {
    const at = place - (this.allowNull() ? 1 : 0);
    this.choose(at < 0 ? 'null' : this.shown()[at].value);
  }

  private selectedPlace(): number {
    const [model, first] = [this.selected(), this.allowNull() ? 1 : 0];
    if (model === undefined || model === null || model === 'null') return first - 1;
    const at = this.shown().findIndex((choice) => means(model, choice));
    return at < 0 ? -1 : at + first;
  }

  /**
   * A list that the screen itself sets is reported back like one that the user chose: dependent fields hear of both.
   * One that reads the same is not, or a screen that copies what it gets would never come to rest.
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
