import { afterNextRender, ChangeDetectionStrategy, Component, computed, input, output, viewChild } from '@angular/core';
import { WFActivity } from '@core/backend/app-records';
import { Answer } from '@core/backend/answer';
import { injectScreen } from '@core/screen/screen';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { ActivityDecisionComponent } from '@shared/activity-decision/activity-decision.component';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { ModalComponent } from '@shared/modal/modal.component';

/**
 * The dialog for deciding on an activity; it opens as soon as it is created. Each activity has its own dialog, which the user
 * can close while the decision is being sent. So an answer never affects another activity, and a refused decision keeps its
 * text.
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
          [activity]="activity()"
          [screen]="screen"
          (activityChange)="changed.emit()"
          (decided)="dialog.hide(); decided.emit($event)"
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
  /** Emits the answer to an accepted decision. Its messages haven't been shown yet. */
  readonly decided = output<Partial<Answer>>();
  /** Emits when the activity has turned out to be out of date. */
  readonly changed = output();
  /** Emits when the user clicks the close button. */
  readonly closed = output();

  protected readonly screen = injectScreen();
  private readonly modal = viewChild(ModalComponent);
  readonly isOpen = computed(() => !!this.modal()?.open());

  constructor() {
    afterNextRender(() => this.open());
  }

  open(): void {
    this.screen.clear();
    this.modal()?.show();
  }
}
