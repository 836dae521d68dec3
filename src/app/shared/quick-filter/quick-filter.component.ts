import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, ElementRef, inject, input, output, signal } from '@angular/core';
import { Viewport } from '@core/platform/viewport.service';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { TableRow } from '../table/table-column';
import { WidgetDirective } from '../widget/widget.directive';
import { WidgetHeaderComponent } from '../widget/widget-header.component';
import { FacetState } from './facet-state';
import {
  FacetChoice,
  facetValues,
  FacetValue,
  QuickFilterConfig,
  QuickFilterDefinition,
  QuickFilterSelection,
} from './facets';
import { numbersOf, RangeTexts, rangeChip } from './range';

/** Values beyond these are shown on request. */
const SHORT_LIST = 5;
/** From this width on the panel stands beside the rows. */
const DESK = 992;

/**
 * Offers the values that the rows hold in some fields, and tells what the user has chosen. Its host narrows the rows:
 * `narrowRows(rows, $event)`. A host that hands back what is left through `updateFilters` gets values and counts that
 * follow the choice.
 */
@Component({
  selector: 'tes-quick-filter',
  imports: [NgTemplateOutlet, TranslatePipe, WidgetDirective, WidgetHeaderComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './quick-filter.component.html',
  styleUrl: './quick-filter.component.scss',
})
export class QuickFilterComponent {
  private readonly texts = inject(TextsService);
  private readonly viewport = inject(Viewport);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly dataInitialFilters = input.required<QuickFilterConfig | null | undefined>();
  readonly updateFilters = input<readonly TableRow[] | null>();
  /** A host that holds the choices keeps them while the panel is off the page. */
  readonly state = input(new FacetState());
  /** Everything that is chosen, after each change; an empty list lets all rows pass. */
  readonly modifyData = output<readonly QuickFilterSelection[]>();

  protected readonly phone = computed(() => this.viewport.width() < DESK);

  private readonly long = signal<readonly string[]>([]);
  /** Facets that the user has opened or closed against their first state. */
  private readonly turned = signal<readonly string[]>([]);

  private readonly definitions = computed(() => this.dataInitialFilters()?.filters ?? []);
  private readonly rows = computed(() => this.updateFilters() ?? this.dataInitialFilters()?.dataInitial ?? []);
  protected readonly facets = computed(() =>
    this.definitions().map((definition) => {
      const values =
        definition.filterType === 'range' ? [] : facetValues(definition, this.rows(), this.state().choices());
      const whole = this.long().includes(definition.filterId);
      return {
        definition,
        whole,
        values: whole ? values : values.slice(0, SHORT_LIST),
        more: values.length > SHORT_LIST,
        open: this.turned().includes(definition.filterId) === !!definition.filterCollapsed,
      };
    }),
  );
  protected readonly chips = computed(() =>
    this.definitions().flatMap((definition) => {
      const { filterId } = definition;
      const chosen = this.state()
        .choices()
        .filter(({ selector }) => selector === filterId);
      const range = rangeChip(definition, this.state().appliedRanges()[filterId], (key) =>
        this.texts.translateLabel(key),
      );
      return [
        ...chosen.map((choice) => ({ text: choice.name, remove: () => this.unselect(choice) })),
        ...(range ? [{ text: range, remove: () => this.emptyRange(filterId) }] : []),
      ];
    }),
  );

  protected select({ filterId, filterType }: QuickFilterDefinition, { id, name }: FacetValue, selected: boolean): void {
    const kept = this.state()
      .choices()
      .filter((choice) => choice.selector !== filterId || (filterType !== 'radio' && choice.id !== id));
    this.state().choices.set(selected ? [...kept, { selector: filterId, id, name }] : kept);
    this.tell();
  }

  protected typeRange(filterId: string, change: Partial<RangeTexts>): void {
    this.state().ranges.update((ranges) => ({
      ...ranges,
      [filterId]: { min: '', max: '', ...ranges[filterId], ...change },
    }));
  }

  protected applyRanges(): void {
    // What is no whole number empties its field.
    this.state().ranges.update((ranges) =>
      Object.fromEntries(Object.entries(ranges).map(([id, texts]) => [id, texts && numbersOf(texts)])),
    );
    this.state().appliedRanges.set(this.state().ranges());
    this.tell();
  }

  /** Closing the panel takes away the means to undo a choice, so nothing stays chosen. */
  protected close(): void {
    this.state().clear();
    this.state().closed.set(true);
    this.tell();
  }

  protected readonly fold = (filterId: string): void => this.turned.update((ids) => toggled(ids, filterId));
  protected readonly showAll = (filterId: string): void => this.long.update((ids) => toggled(ids, filterId));

  private unselect(choice: FacetChoice): void {
    this.state().choices.update((choices) => choices.filter((other) => other !== choice));
    this.tell();
  }

  private emptyRange(filterId: string): void {
    this.typeRange(filterId, { min: '', max: '' });
    this.applyRanges();
  }

  private tell(): void {
    this.modifyData.emit(this.state().selections(this.dataInitialFilters()));
  }

  /** A chip that is removed would take the focus with it. */
  protected focusFacets(): void {
    this.host.querySelector<HTMLElement>('.caption')?.focus({ preventScroll: true });
  }
}

const toggled = (list: readonly string[], entry: string): readonly string[] =>
  list.includes(entry) ? list.filter((other) => other !== entry) : [...list, entry];
