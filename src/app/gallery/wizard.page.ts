/*
 * Shows three wizards, of which the first can be worked through and the others only display a
 * state. In the first, a tick makes the File step valid, and Dispatch stays in its loading state
 * until a button says that it was sent. Events of the wizard are written to a list below it, so
 * the order of the steps can be read.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { WizardComponent } from '@shared/wizard/wizard.component';
import { WizardStepComponent } from '@shared/wizard/wizard-step.component';
import { GalleryStateComponent } from './state.component';

/**
 * In Dispatch the handlers steer the wizard through its template reference. onNext only starts the
 * sending, and the button ends it before it calls next(); onPrevious leaves a note and then calls
 * previous() itself.
 */
@Component({
  imports: [GalleryStateComponent, WizardComponent, WizardStepComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h1>Wizard</h1>
    <gallery-state name="All steps in the header">
      <tes-wizard #wizard (onStepChanged)="log('shows ' + $event.title())">
        <tes-wizard-step title="File" [isValid]="ready()" validationMessage="Tick the box first.">
          <label class="form-check">
            <input type="checkbox" class="form-check-input" [checked]="ready()" (change)="ready.set(!ready())" />
            The file is there
          </label>
        </tes-wizard-step>
        <tes-wizard-step
          title="Dispatch"
          [loading]="sending()"
          (onNext)="sending.set(true)"
          (onPrevious)="log('back over Dispatch'); wizard.previous()"
        >
          <button type="button" class="btn btn-light" (click)="sending.set(false); wizard.next()">It was sent</button>
        </tes-wizard-step>
        <tes-wizard-step title="Left out" hidden>Nobody sees this.</tes-wizard-step>
        <tes-wizard-step title="Conclusion">All done.</tes-wizard-step>
      </tes-wizard>
      <output class="d-block mt-2">{{ told().join(', ') }}</output>
    </gallery-state>
    <gallery-state name="Long titles, sending">
      <tes-wizard>
        <tes-wizard-step title="Companies and branches of the whole group" loading>Being sent.</tes-wizard-step>
        <tes-wizard-step title="What the backend has to say about each of them" />
        <tes-wizard-step title="Conclusion" />
      </tes-wizard>
    </gallery-state>
    <gallery-state name="One step">
      <tes-wizard [showAllStepsOnHeader]="false" headerProgressFormat="progress" headerProgressBarSize="medium">
        <tes-wizard-step title="Only this">A wizard with one step can only be finished.</tes-wizard-step>
      </tes-wizard>
    </gallery-state>
  `,
})
export default class WizardPage {
  /**
   * Both the tick of the box and the validity of the File step, so the two can't disagree.
   */
  protected readonly ready = signal(false);
  protected readonly sending = signal(false);
  protected readonly told = signal<string[]>([]);

  protected log(text: string): void {
    // Builds a new array, because a signal compares by identity: pushing into the old one would
    // leave the output unchanged.
    this.told.update((told) => [...told, text]);
  }
}
