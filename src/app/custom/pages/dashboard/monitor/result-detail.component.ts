/*
 * Shows the output of a run in a modal, page by page. The parent calls `show` with the pages,
 * which fills two signals and opens the modal; the template follows from them. Without pages it
 * shows a text, with one page its content at once, and with several a table in which a click picks
 * the page to show below.
 */
import { ChangeDetectionStrategy, Component, signal, viewChild } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { FieldComponent } from '@shared/field/field.component';
import { ModalComponent } from '@shared/modal/modal.component';
import { FiguresComponent } from '@shared/table/figures.component';
import { FigureSettings } from '@shared/table/table-settings';
import { OutputPage } from './monitor-reads';

/** The dialog with the output of a run. */
@Component({
  selector: 'result-detail',
  imports: [FieldComponent, FiguresComponent, ModalComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-modal #dialog id="result-details-modal" size="lg" title="DASHBOARD.MONITORING.DETAIL.TITLE">
      <div class="tes-modal-body">
        @if (!pages().length) {
          <p class="m-0">{{ 'DASHBOARD.MONITORING.DETAIL.NO_RECORDS' | translate }}</p>
        } @else if (pages().length > 1) {
          <tes-figures class="d-block mb-3" [data]="pages()" [settings]="table" (clickFunction)="shown.set($event)" />
        }
        @if (shown(); as page) {
          <div class="row">
            <tes-field class="col" label="DASHBOARD.MONITORING.DETAIL.PAGE" for="detail-page">
              <input id="detail-page" class="form-control" readonly [value]="page.ZV_PageNumber" />
            </tes-field>
            <tes-field class="col" label="DASHBOARD.MONITORING.DETAIL.RECORDS" for="detail-records">
              <input id="detail-records" class="form-control" readonly [value]="page.ZV_TotalRecord" />
            </tes-field>
          </div>
          <pre class="panel mt-3 mb-0" tabindex="0"><code>{{ page.ZV_QueryResult }}</code></pre>
        }
      </div>
      <div class="tes-modal-footer">
        <button type="button" class="btn btn-primary" (click)="dialog.hide()">{{ 'APP.OK' | translate }}</button>
      </div>
    </tes-modal>
  `,
  styles: `
    pre {
      max-height: 40vh;

      @media (width < 576px) {
        max-height: 35vh;
      }
    }
  `,
})
export class ResultDetailComponent {
  private readonly modal = viewChild.required(ModalComponent);

  /**
   * Replaced as a whole by each call of `show`; nothing empties it when the modal is closed.
   */
  protected readonly pages = signal<readonly OutputPage[]>([]);
  /**
   * Null while several pages wait for a choice, or when there are no pages.
   */
  protected readonly shown = signal<OutputPage | null>(null);
  protected readonly table: FigureSettings<OutputPage> = {
    columns: [
      { caption: 'DASHBOARD.MONITORING.DETAIL.PAGE', field: 'ZV_PageNumber' },
      { caption: 'DASHBOARD.MONITORING.DETAIL.RECORDS', field: 'ZV_TotalRecord', type: 'number' },
    ],
    asCards: () => false,
    // Compares by identity, not by page number, so the bold row depends on the clicked object
    // being the same one that is in `pages`.
    rowClass: (page) => page === this.shown() && 'bold-cell',
  };

  /**
   * Both signals are set before the modal opens, so it never opens with the previous run's output.
   */
  show(pages: readonly OutputPage[]): void {
    this.pages.set(pages);
    // One page needs no choice and is shown directly. With three pages this is null, which also
    // drops a page chosen in an earlier run; otherwise its text would stay below the new table.
    this.shown.set(pages.length === 1 ? pages[0] : null);
    this.modal().show();
  }
}
