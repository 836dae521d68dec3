import { signal } from '@angular/core';
import { FacetChoice, logicalType, QuickFilterConfig, QuickFilterSelection } from './facets';
import { rangeSelection, RangeTexts } from './range';

/** The user's choices in a quick filter. */
export class FacetState {
  readonly choices = signal<readonly FacetChoice[]>([]);
  /** The texts in the fields of ranges: as they are typed, and as they were when the user last applied them. */
  readonly ranges = signal<Partial<Record<string, RangeTexts>>>({});
  readonly appliedRanges = signal<Partial<Record<string, RangeTexts>>>({});

  /** Whether the user has closed the panel. */
  readonly closed = signal(false);

  clear(): void {
    this.choices.set([]);
    this.ranges.set({});
    this.appliedRanges.set({});
  }

  takeOver(other: FacetState): void {
    this.choices.set(other.choices());
    this.ranges.set(other.ranges());
    this.appliedRanges.set(other.appliedRanges());
    this.closed.set(other.closed());
  }

  selections(config: QuickFilterConfig | null | undefined): QuickFilterSelection[] {
    const type = logicalType(config);
    return (config?.filters ?? []).flatMap(({ filterId, filterType }): QuickFilterSelection[] => {
      if (filterType === 'range') return rangeSelection(filterId, type, this.appliedRanges()[filterId]);
      const filters = this.choices()
        .filter(({ selector }) => selector === filterId)
        .map(({ id }) => id);
      return filters.length ? [{ selector: filterId, filters, logicalType: type }] : [];
    });
  }
}
