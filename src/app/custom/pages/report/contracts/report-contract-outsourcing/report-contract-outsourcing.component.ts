/*
 * Shows the outsourcing contracts as a filterable list, with a modal for the surplus rates of the
 * opened contract. The list definition supplies the filters, columns and detail; its detail refers
 * to the `surpluses` template by name, so the two names must stay equal. The button in that
 * template shows the modal, whose table reads its rows from the contract opened in the list.
 */
import { ChangeDetectionStrategy, Component, computed } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { List } from '@lists/list';
import { ModalComponent } from '@shared/modal/modal.component';
import { TableCellDirective } from '@shared/table/table-cell.directive';
import { TableComponent } from '@shared/table/table.component';
import { LIST_PARTS } from '@lists/list-parts';
import { OutsourcingContractRow } from './outsourcing-reads';
import { outsourcingContracts, surplusTable } from './report-contract-outsourcing';

@Component({
  selector: '[reportcontract]',
  imports: [LIST_PARTS, ModalComponent, TableCellDirective, TableComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-page-title />
    <tes-alert [screen]="list.screen" />
    <filter-panel [panel]="list.panel" />
    <list-result [list]="list">
      <ng-template tesCell="surpluses">
        <button type="button" class="btn btn-link" (click)="surplusesModal.show()">
          {{ 'REPORT.OUTSOURCING.CONTRACTS.SURPLUSES_VIEW' | translate }}
        </button>
      </ng-template>
    </list-result>
    <tes-modal #surplusesModal title="REPORT.OUTSOURCING.CONTRACTS.SURPLUSES" size="lg">
      <div class="tes-modal-body">
        @if (surplusesModal.visible()) {
          <tes-table [data]="opened()?.Surplus_Value_List ?? []" [settings]="surpluses" />
        }
      </div>
      <div class="tes-modal-footer">
        <button type="button" class="btn btn-secondary" (click)="surplusesModal.hide()">
          {{ 'APP.CLOSE' | translate }}
        </button>
      </div>
    </tes-modal>
  `,
  styles: `
    .btn-link {
      padding: 0;
      border: 0;
      font: inherit;
    }
  `,
})
export class ReportContractOutsourcingComponent {
  protected readonly list = new List(outsourcingContracts);
  /**
   * Follows the list's opened row and is null while none is open, hence the fallback to an empty
   * array in the template. The cast gives the row its type back.
   */
  protected readonly opened = computed(() => this.list.opened() as OutsourcingContractRow | null);
  /**
   * Receives the signal itself, not its value, so that the currency is read from whichever
   * contract is open at that time.
   */
  protected readonly surpluses = surplusTable(this.opened);
}
