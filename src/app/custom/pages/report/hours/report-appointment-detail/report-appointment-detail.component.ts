/*
 * Page for looking through the appointments of a period and approving them. `AppointmentDetails`
 * holds the list, the period and the state of the approval; the template only reads its signals
 * and calls `approve`. The button merely opens a confirmation, and the approval starts when the
 * user agrees there.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { ConfirmationComponent } from '@shared/confirmation/confirmation.component';
import { HintDirective } from '@shared/hint/hint.directive';
import { LoadingComponent } from '@shared/loading/loading.component';
import { LIST_PARTS } from '@lists/list-parts';
import { AppointmentDetails } from './report-appointment-detail';

/**
 * The approve button appears only if `offered` is true and can be pressed only if
 * `openedToManagers` is too. While `approving` is true, the loading indicator takes the place of
 * the whole list, button included, so a second approval can't be started from here meanwhile.
 */
@Component({
  selector: 'report-appointment-detail',
  imports: [LIST_PARTS, ConfirmationComponent, HintDirective, LoadingComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-page-title />
    <tes-alert [screen]="details.list.screen" />
    <tes-confirmation
      #sure
      id="confirm-modal-single"
      [message]="'REPORT.RESOURCE_MANAGEMENT.APPOINTMENT_DETAILS.CONFIRM_APPROVE' | translate: details.period.name()"
      (reject)="sure.hide()"
      (confirm)="sure.hide(); details.approve()"
    />
    <filter-panel [panel]="details.list.panel" />
    @if (details.period.differing(); as name) {
      <p class="alert alert-info">{{ 'DOCUMENT.HUMAN_RESOURCES.HOURS_CLOSURE.OTHER_PERIOD' | translate: name }}</p>
    }
    @if (details.approving()) {
      <tes-loading />
    } @else {
      <list-result [list]="details.list">
        <ng-container ngProjectAs="[toolbar]">
          @if (details.offered()) {
            <button
              type="button"
              class="btn btn-success"
              placement="top auto"
              hintClass="delay-popover"
              [tesHint]="'REPORT.RESOURCE_MANAGEMENT.APPOINTMENT_DETAILS.APPROVE_PERI' | translate"
              [hintTitle]="'APP.INFO' | translate"
              [disabled]="!details.openedToManagers()"
              (click)="sure.show()"
            >
              {{ 'REPORT.RESOURCE_MANAGEMENT.APPOINTMENT_DETAILS.APPROVE' | translate }}
            </button>
          }
        </ng-container>
      </list-result>
    }
  `,
})
export class ReportAppointmentDetailComponent {
  /**
   * Created with the component, so each visit that builds the page anew starts with fresh state.
   */
  protected readonly details = new AppointmentDetails();
}
