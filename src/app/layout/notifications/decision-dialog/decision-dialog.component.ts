import { afterNextRender, ChangeDetectionStrategy, Component, input, output, viewChild } from '@angular/core';
import { WFActivity } from '@core/backend/app-records';
import { Answer } from '@core/backend/answer';
import { injectScreen } from '@core/screen/screen';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { ActivityDecisionComponent } from '@shared/activity-decision/activity-decision.component';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { ModalComponent } from '@shared/modal/modal.component';

/**
 * The dialog in which one activity is decided; it opens when it is created. Each activity has its own, which can be closed
 * while the decision is on its way: the answer then concerns no other, and a refused one keeps its text.
 */
@Component({
  selector: 'decision-dialog',
  imports: [ActivityDecisionComponent, AlertPanelComponent, ModalComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-modal
      #dialog
      ignoreBackdropClick
      ignoreEscape
      [id]="dialog.open() ? 'workflow-modal' : null"
      [title]="('NOTIFICATION.PROCESS_WORKFLOW' | translate) + ' ' + (activity().Document_No || '')"
    >
      <div class="tes-modal-body">
        <tes-alert [screen]="screen" [outOfSight]="!dialog.open()" />
        <activity-decision
          [activityId]="activity().AD_WF_Activity_ID"
          [screen]="screen"
          (decided)="decided.emit($event)"
        >
          <button type="button" class="btn btn-secondary" (click)="dialog.hide(); closed.emit()">
            {{ 'APP.CLOSE' | translate }}
          </button>
        </activity-decision>
      </div>
    </tes-modal>
  `,
})
export class DecisionDialogComponent {
  readonly activity = input.required<WFActivity>();
  /** The answer to an accepted decision, whose messages have yet to be shown. */
  readonly decided = output<Partial<Answer>>();
  /** By its Close button. */
  readonly closed = output();

  protected readonly screen = injectScreen();
  private readonly modal = viewChild.required(ModalComponent);

  constructor() {
    afterNextRender(() => this.open());
  }

  open(): void {
    this.screen.clear();
    this.modal().show();
  }
}
