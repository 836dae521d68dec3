import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, ElementRef, inject, input, output, signal } from '@angular/core';
import { Viewport } from '@core/platform/viewport.service';
import { injectTranslate } from '@core/texts/texts.service';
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

/** Number of values that are shown at first; the user can show the others. */
const SHORT_LIST = 5;
/** In windows from this width, the panel stands beside the rows. */
const DESK = 992;

/**
 * A panel of facets: it offers the values that the rows have in some fields, and emits what the user selects. The host filters
 * its rows: `narrowRows(rows, $event)`. If it passes the remaining rows to `updateFilters`, values and counts are updated too.
 */
@Component({
  selector: 'tes-quick-filter',
  imports: [NgTemplateOutlet, TranslatePipe, WidgetDirective, WidgetHeaderComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './quick-filter.component.html',
  styleUrl: './quick-filter.component.scss',
})
export class QuickFilterComponent {
  private readonly translate = injectTranslate();
  private readonly viewport = inject(Viewport);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly dataInitialFilters = input.required<QuickFilterConfig | null | undefined>();
  readonly updateFilters = input<readonly TableRow[] | null>();
  /** The user's choices. Pass your own object to keep them while the panel isn't on the page. */
  readonly state = input(new FacetState());
  /** Emits all selections after each change. An empty list means that all rows match. */
  readonly modifyData = output<readonly QuickFilterSelection[]>();

  protected readonly phone = computed(() => this.viewport.width() < DESK);

  private readonly long = signal<readonly string[]>([]);
  /** Ids of the facets that the user has opened or closed, contrary to their initial state. */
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
      const range = rangeChip(definition, this.state().appliedRanges()[filterId], this.translate);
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
    // Clears fields that don't contain a whole number.
    this.state().ranges.update((ranges) =>
      Object.fromEntries(Object.entries(ranges).map(([id, texts]) => [id, texts && numbersOf(texts)])),
    );
    this.state().appliedRanges.set(this.state().ranges());
    this.tell();
  }

  /** Closes the panel and clears all selections, because the user couldn't undo them any more. */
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

  /** Moves the focus, because removing a chip removes the focused button. */
  protected focusFacets(): void {
    this.host.querySelector<HTMLElement>('.caption')?.focus({ preventScroll: true });
  }
}

const toggled = (list: readonly string[], entry: string): readonly string[] =>
  list.includes(entry) ? list.filter((other) => other !== entry) : [...list, entry];
