import { ChangeDetectionStrategy, Component, computed, input, output, signal } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { sum } from '@shared/format/numbers';
import { DreTreeRow, isGroup, OpenGroups, toggled, unfolded } from './statement';
import { AmountColumn } from './statement-columns';

/** Pixels. Where the panel has less for the account's name, the tree scrolls. */
const LEAST_NAME = 220;
const MAGNIFIER = 30;

/** A unit's accounts. A group opens on a click, and only then are its rows drawn. */
@Component({
  selector: 'dre-tree',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './dre-tree.component.html',
  styleUrl: './dre-tree.component.scss',
})
export class DreTreeComponent {
  /** The top rows. */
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
