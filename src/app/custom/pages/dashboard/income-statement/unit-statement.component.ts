/*
 * Prepares one business unit's statement and its table of deviations for the template, and saves
 * the statement as a sheet. The columns depend on the currency and on whether the last balance
 * shows; the phone's table and the sheet both build on them. A row whose details are wanted is
 * handed to the parent through `showDetails`.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, model, output } from '@angular/core';
import { Viewport } from '@core/platform/viewport.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { injectSheets } from '@lists/columns';
import { DownloadComponent } from '@shared/download/download.component';
import { SwitchComponent } from '@shared/switch/switch.component';
import { FiguresComponent } from '@shared/table/figures.component';
import { FigureSettings } from '@shared/table/table-settings';
import { WidgetHeaderComponent } from '@shared/widget/widget-header.component';
import { WidgetDirective } from '@shared/widget/widget.directive';
import { amountsIn } from '../parts/columns';
import { injectMoney } from '../parts/dashboard-parts';
import { DreTreeComponent } from './dre-tree.component';
import { ACCOUNTING, DreTreeRow, unfolded, UnitStatement } from './statement';
import { accountColumn, amountColumns } from './statement-columns';
import { IncomeStatementTopAccount } from './statement-reads';

/** The two panels of a business unit: its statement, and its largest deviations from the budget. */
@Component({
  selector: 'unit-statement',
  imports: [
    DownloadComponent,
    DreTreeComponent,
    FiguresComponent,
    SwitchComponent,
    TranslatePipe,
    WidgetDirective,
    WidgetHeaderComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './unit-statement.component.html',
  styles: `
    img {
      max-height: 60px;
      margin-right: var(--zv-space-2);
      filter: grayscale(1);
    }

    .people {
      color: var(--zv-text-soft);
      font-size: var(--zv-text-small);
    }
  `,
})
export class UnitStatementComponent {
  private readonly saveSheet = injectSheets();

  readonly statement = input.required<UnitStatement>();
  /** Index of the unit on the page. */
  readonly place = input.required<number>();
  readonly currency = input.required<string>();
  readonly picture = input.required<string>();
  /** Whether the column with the balance of the year before shows. */
  readonly lastBalance = model.required<boolean>();
  readonly showDetails = output<DreTreeRow>();

  /**
   * Must come after `currency`, because fields are initialised from top to bottom and this one
   * hands that input on.
   */
  private readonly money = injectMoney(this.currency);
  protected readonly isMobile = inject(Viewport).isMobile;
  /**
   * Keeps ids unique when several units share a page: place 0 gives "show-dre-tree" and place 1
   * gives "show-dre-tree-1".
   */
  protected readonly switchId = computed(() => (this.place() ? `show-dre-tree-${this.place()}` : 'show-dre-tree'));
  /**
   * Computed anew when `lastBalance` changes. The phone's table takes over caption and text alone,
   * leaving out widths and the mark for the magnifier.
   */
  protected readonly columns = computed(() => amountColumns(this.money, this.lastBalance()));
  /** On a phone this table replaces the tree. It has only the rows of the top level. */
  protected readonly topRows = computed((): FigureSettings<DreTreeRow> => ({
    columns: [accountColumn, ...this.columns().map(({ caption, text }) => ({ caption, text }))],
  }));
  protected readonly deviations: FigureSettings<IncomeStatementTopAccount> = {
    asCards: () => false,
    columns: [
      { caption: `${ACCOUNTING}.NAME`, field: 'AcctName' },
      amountsIn(this.currency)(`${ACCOUNTING}.VARIATION`, 'Variation'),
    ],
  };

  /** Saves all rows, including those of closed groups. */
  protected downloadReport(): void {
    // `rows` holds the top level alone; the rows below are created by unfolding. Treating every
    // row as open yields the whole tree, with each group followed by its children, whatever is
    // open on the screen.
    const { unit, rows } = this.statement();
    const all = unfolded(rows, () => true);
    // The sheet has the last balance only if that column is switched on at the moment of saving.
    void this.saveSheet({ name: `${unit.Name}_DRE` }, [accountColumn, ...this.columns()], all);
  }
}
