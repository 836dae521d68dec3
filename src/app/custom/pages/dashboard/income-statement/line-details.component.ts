/*
 * Shows one line of a statement in detail: its months as a chart and, if there are postings, a
 * table of them with totals. The parent passes the line and the currency in, and `back` tells it
 * that the user wants to return. Chart and total are computed from the `line` input, so a new line
 * refreshes both. The two downloads use the column definitions of the months and of the postings
 * table.
 */
import { afterNextRender, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { injectTranslate } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { manualFocus } from '@core/values/page';
import { injectSheets } from '@lists/columns';
import { STATEMENT_COLOURS } from '@shared/chart/palettes';
import { DownloadComponent } from '@shared/download/download.component';
import { TableComponent } from '@shared/table/table.component';
import { TableSettings } from '@shared/table/table-settings';
import { injectMoney } from '../parts/dashboard-parts';
import { MonthChartComponent } from '../parts/month-chart.component';
import { ACCOUNTING, monthsChart } from './statement';
import { balanceOf, monthColumns, postingColumns, withTotal } from './statement-columns';
import { IncomeStatementDetailRow, IncomeStatementMonthRow } from './statement-reads';

export interface LineDetails {
  name: string;
  months: IncomeStatementMonthRow[];
  postings: IncomeStatementDetailRow[];
}

/** One line of a statement: its months as a chart, and its postings. */
@Component({
  selector: 'line-details',
  imports: [DownloadComponent, MonthChartComponent, TableComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div class="d-flex flex-wrap align-items-center gap-3 mb-3">
      <button type="button" class="btn btn-secondary" (click)="back.emit()">
        {{ 'DASHBOARD.ACCOUNTING.RETURN' | translate }}
      </button>
      <h2 id="line-title" class="m-0 me-auto">{{ 'SUPPORT.DISPLAYING' | translate }} {{ line().name }}</h2>
      <tes-download (download)="downloadReportMonths()" />
    </div>
    <div class="panel mb-3">
      <month-chart [chart]="chart()" [colors]="colours" [currency]="currency()" />
    </div>
    @if (line().postings.length) {
      <div class="panel">
        <div class="d-flex align-items-center justify-content-between gap-3">
          <tes-download (download)="downloadReportDetails()" />
          <!-- A phone has no room for the postings. -->
          <strong class="d-sm-none">{{ 'DASHBOARD.ACCOUNTING.TOTAL' | translate }}: {{ money(total()) }}</strong>
        </div>
        <div class="d-none d-sm-block mt-3">
          <tes-table [data]="line().postings" [settings]="table" />
        </div>
      </div>
    }
  `,
})
export class LineDetailsComponent {
  private readonly saveSheet = injectSheets();
  private readonly t = injectTranslate();

  readonly line = input.required<LineDetails>();
  readonly currency = input.required<string>();
  readonly back = output<void>();

  /**
   * The input itself is passed, not its value, because a required input can't be read while the
   * fields are being initialised. `currency` must stay declared above this field.
   */
  protected readonly money = injectMoney(this.currency);
  /**
   * Serves both the short line for phones and the last row of the table, so the two can't differ.
   */
  protected readonly total = computed(() => balanceOf(this.line().postings));
  protected readonly colours = STATEMENT_COLOURS;
  protected readonly chart = computed(() => monthsChart(this.line().months, this.t));

  protected readonly table: TableSettings<IncomeStatementDetailRow> = {
    asCards: () => false,
    columns: postingColumns(this.currency),
    sort: false,
    search: false,
    pages: { hits: 100 },
    // The row for the page appears if the page holds fewer postings than the whole list. With 250
    // postings, the first page of 100 gets its own total and then the overall one; with 80
    // postings the overall total stands alone.
    totals: (postings, page) => [
      ...(page.length < postings.length
        ? [{ caption: `${ACCOUNTING}.TOTAL_PAGE`, values: { Balance: balanceOf(page) } } as const]
        : []),
      { caption: `${ACCOUNTING}.TOTAL`, values: { Balance: this.total() } },
    ],
  };

  constructor() {
    // The heading with this id doesn't exist until the template has been rendered, so moving the
    // focus has to wait for that.
    afterNextRender(() => manualFocus('line-title'));
  }

  protected downloadReportMonths(): void {
    const { name, months } = this.line();
    void this.saveSheet({ name }, monthColumns(this.currency), months);
  }

  protected downloadReportDetails(): void {
    const { name, postings } = this.line();
    // The table's total rows come from its settings and aren't part of `postings`, so the total is
    // added here as an extra row for the sheet.
    void this.saveSheet({ name }, this.table.columns, withTotal(postings, this.t));
  }
}
