/*
 * Shows a list of records as a table in a modal and exports it to a file. The owner binds `kind`,
 * which supplies columns, quick filter, order and file name, and then calls `open` with a title
 * and a function that yields the rows. That function runs inside a computed signal, so records
 * that arrive after the dialog has opened replace the loading sign without another call.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  input,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { injectSheets } from '@lists/columns';
import { LoadingComponent } from '@shared/loading/loading.component';
import { ModalComponent } from '@shared/modal/modal.component';
import { TableSettings } from '@shared/table/table-settings';
import { TableComponent } from '@shared/table/table.component';
import { DetailKind } from './manager-details';

/** The dialog with the records behind a manager's figures. */
@Component({
  selector: 'details-dialog',
  imports: [LoadingComponent, ModalComponent, TableComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-modal #modal size="lg" class="indicators-modal" [title]="opening()?.title">
      <div class="tes-modal-body">
        <!-- Each opening gets a new table, without the sorting and the filters of the last one. -->
        @for (each of openings(); track each) {
          @if (rows(); as rows) {
            <tes-table [data]="rows" [settings]="settings()" [export]="true" (exportFunction)="exportToExcel(rows)" />
            @if (!rows.length) {
              <p class="no-rows">{{ 'SYSTEM.NO_DATA' | translate }}</p>
            }
          } @else {
            <tes-loading />
          }
        }
      </div>
      <div class="tes-modal-footer">
        <button type="button" class="btn btn-primary" (click)="modal.hide()">{{ 'APP.OK' | translate }}</button>
      </div>
    </tes-modal>
  `,
  // The dialog's frame belongs to the modal, which scoped styles wouldn't reach.
  encapsulation: ViewEncapsulation.None,
  styles: `
    @media (width >= 576px) {
      .indicators-modal .modal-dialog {
        // The amounts stand in the last columns, which a laptop's window would leave out of sight.
        max-width: max(80vw, min(78rem, 100vw - 2rem));
      }
    }
  `,
})
export class DetailsDialogComponent<R extends object> {
  private readonly saveSheet = injectSheets();
  private readonly modal = viewChild.required(ModalComponent);

  readonly kind = input.required<DetailKind<R>>();

  /**
   * Holds no entry before the first opening and one afterwards. It's a list because the template's
   * loop tracks entries by identity: a new object makes Angular discard the old table and create
   * another, even for the same title.
   */
  protected readonly openings = signal<{ title: string; rows: () => readonly R[] | undefined }[]>([]);
  protected readonly opening = computed(() => this.openings().at(0));
  /**
   * Undefined means that nothing was opened yet or that the records are still loading. An empty
   * array is truthy, so the template then shows the table with the no-data text rather than the
   * loading sign.
   */
  protected readonly rows = computed(() => this.opening()?.rows());
  protected readonly settings = computed((): TableSettings<R> => {
    const { columns, facet, order } = this.kind();
    return { columns, facets: [facet], sort: { field: order }, pages: false };
  });

  /** `rows` may read signals, and returns undefined while the records are loading. */
  open(title: string, rows: () => readonly R[] | undefined): void {
    this.openings.set([{ title, rows }]);
    this.modal().show();
  }

  /** Exports all rows, including those that the quick filter hides. */
  protected exportToExcel(rows: readonly R[]): void {
    void this.saveSheet({ name: this.kind().file }, this.kind().columns, rows);
  }
}
