/*
 * Shows the monthly closures as a list, lets the user close the period for the ticked ones, and
 * shows the statement of the one that is opened. The toolbar button only shows the confirmation.
 * Its confirm event hides it and then calls `closePeriod`, whereas its reject event does nothing
 * but hide it. List, month and progress all come from one `MonthlyClosure`, so the template holds
 * no state of its own.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { LIST_PARTS } from '@lists/list-parts';
import { ConfirmationComponent } from '@shared/confirmation/confirmation.component';
import { ClosureStatementComponent } from './closure-statement.component';
import { MonthlyClosure } from './monthly-closure';

@Component({
  selector: '[monthlyclosedconsumption]',
  imports: [LIST_PARTS, ClosureStatementComponent, ConfirmationComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let list = closure.list;
    <tes-page-title />
    <tes-alert [screen]="list.screen" />
    <tes-confirmation
      #closing
      id="confirm-close-periods"
      [message]="'REPORT.OUTSOURCING.MONTHLY_CLOSED.CONFIRM_CLOSE' | translate: closure.month() : list.ticked().length"
      (reject)="closing.hide()"
      (confirm)="closing.hide(); closure.closePeriod()"
    />
    <filter-panel [panel]="list.panel" />
    <list-result [list]="list">
      @if (closure.offersClosing()) {
        <button
          toolbar
          type="button"
          class="btn btn-primary"
          [disabled]="!list.ticked().length || closure.closing()"
          (click)="closing.show()"
        >
          @if (closure.closing()) {
            <i class="fas fa-spinner fa-spin" aria-hidden="true"></i>
          }
          {{ 'REPORT.OUTSOURCING.MONTHLY_CLOSED.CLOSE_PERIOD' | translate }}
        </button>
      }
      <ng-template #opened let-statement>
        <closure-statement [statement]="statement" (back)="closure.leave()" />
      </ng-template>
    </list-result>
  `,
})
export class ReportMonthlyClosedComponent {
  /**
   * Created with the component, in its injection context, so each visit to the page starts with a
   * new object.
   */
  protected readonly closure = new MonthlyClosure();
}
