/*
 * Shows the search form, a summary of the contract's bank and the statement of its entries, or one
 * opened entry with its movements. The list built from bankHours holds the state: the last search,
 * the rows and the opened entry. The summary is computed from that search and disappears while an
 * entry is open. Going back sets the opened entry to null, which brings the summary back.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { List } from '@lists/list';
import { ListDetailComponent } from '@lists/list-detail.component';
import { FiguresComponent } from '@shared/table/figures.component';
import { TableCellDirective } from '@shared/table/table-cell.directive';
import { LIST_PARTS } from '@lists/list-parts';
import { bankHours, entryDetail, movementTable, summaryTable } from './report-bank-hours';

/** What a contract has left in its bank of hours, and which months have drawn on it. */
@Component({
  selector: '[monthlyclosedconsumption]',
  imports: [LIST_PARTS, FiguresComponent, ListDetailComponent, TableCellDirective, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-page-title />
    <tes-alert [screen]="list.screen" />
    <filter-panel [panel]="list.panel" />
    @if (summary().length && !list.opened()) {
      <section class="panel summary" [class.outdated]="list.changing()">
        <h2>{{ 'REPORT.OUTSOURCING.BANK_HOURS.SUMMARY' | translate }}</h2>
        <tes-figures [data]="summary()" [settings]="summaryTable" />
      </section>
      <h2>{{ 'REPORT.OUTSOURCING.BANK_HOURS.ANNUAL_STATEMENT' | translate }}</h2>
    }
    <list-result [list]="list">
      <ng-template #opened let-entry>
        <list-detail [detail]="entryDetail" [row]="entry" (back)="list.opened.set(null)">
          <ng-template tesCell="movements">
            <tes-figures [data]="entry.Hour_Bank_Movement" [settings]="movementTable" />
          </ng-template>
        </list-detail>
      </ng-template>
    </list-result>
  `,
  styleUrl: '../summary.scss',
})
export class ReportBankHoursComponent {
  /**
   * Must stay above the fields that use it, because class fields are initialised in the order in
   * which they are written.
   */
  private readonly texts = inject(TextsService);

  protected readonly list = new List(bankHours);
  protected readonly summaryTable = summaryTable(this.texts);
  protected readonly entryDetail = entryDetail(this.texts);
  protected readonly movementTable = movementTable;
  /**
   * The rows of the summary table: one, or none before a search. It names the contract of the last search, whatever the form
   * holds now.
   */
  protected readonly summary = computed(() => {
    const found = this.list.found();
    // Merges the first bank of the answer with the contract that was asked for; on equal names the
    // contract's member wins. The contract can't be null here, since a search needs one. A bank
    // without entries gives no summary.
    return found?.rows.length ? [{ ...found.answer.value[0], ...found.asked.contract! }] : [];
  });
}
