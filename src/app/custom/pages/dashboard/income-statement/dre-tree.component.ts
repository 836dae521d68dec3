import { ChangeDetectionStrategy, Component, computed, input, output, signal } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { sum } from '@shared/format/numbers';
import { DreTreeRow, isGroup, OpenGroups, toggled, unfolded } from './statement';
import { AmountColumn } from './statement-columns';

/** Least width of the account's name in pixels. In a narrower panel the tree scrolls sideways. */
const LEAST_NAME = 220;
const MAGNIFIER = 30;

/** The accounts of a business unit as a tree. A group's rows are rendered only while it is open. */
@Component({
  selector: 'dre-tree',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './dre-tree.component.html',
  styleUrl: './dre-tree.component.scss',
})
export class DreTreeComponent {
  /** Rows of the top level. */
  readonly data = input.required<readonly DreTreeRow[]>();
  readonly columns = input.required<readonly AmountColumn[]>();
  /** The row whose magnifier was clicked. */
  readonly showDetails = output<DreTreeRow>();

  protected readonly open = signal<OpenGroups>(new Set());
  protected readonly rows = computed(() => unfolded(this.data(), ({ account }) => this.open().has(account)));
  protected readonly leastWidth = computed(
    () => LEAST_NAME + MAGNIFIER + sum(this.columns().map(({ width }) => width)),
  );
  protected readonly magnifier = MAGNIFIER;
  protected readonly isGroup = isGroup;

  protected toggle(row: DreTreeRow): void {
    if (isGroup(row)) this.open.update((open) => toggled(open, row));
  }
}
