import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  input,
  linkedSignal,
  signal,
  untracked,
} from '@angular/core';
import { outputFromObservable } from '@angular/core/rxjs-interop';
import { Subject } from 'rxjs';

/** A step of `tes-wizard`. While another is active it is only hidden, so that it keeps its content. */
@Component({
  selector: 'tes-wizard-step',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[attr.title]': 'null', '[attr.hidden]': "isActive() ? null : ''" },
  template: '<ng-content />',
  styles: ':host { display: block; } :host([hidden]) { display: none; }',
})
export class WizardStepComponent {
  readonly title = input<string | null>();
  /** Whether the user may go on. If not, the button shows `validationMessage`. */
  readonly isValid = input(true, { transform: booleanAttribute });
  readonly validationMessage = input('');
  readonly showNext = input(true, { transform: booleanAttribute });
  readonly showPrevious = input(true, { transform: booleanAttribute });
  /** While this is true, the user can't leave the step. */
  readonly loading = input(false, { transform: booleanAttribute });
  readonly hidden = input(false, { transform: booleanAttribute });

  /**
   * If the screen listens to one of these events, the wizard doesn't move by itself: the screen may have to send something
   * first and then calls `next()` or the like.
   */
  readonly next = new Subject<void>();
  readonly previous = new Subject<void>();
  readonly complete = new Subject<void>();
  readonly onNext = outputFromObservable(this.next);
  readonly onPrevious = outputFromObservable(this.previous);
  readonly onComplete = outputFromObservable(this.complete);

  readonly isActive = signal(false);
  /** Whether the step hasn't been reached yet. */
  readonly isDisabled = signal(true);
  /** Whether the step is left out of the wizard. The active step can't be hidden. */
  readonly isHidden = linkedSignal<boolean, boolean>({
    source: () => this.hidden(),
    computation: (hidden, before) => (untracked(this.isActive) ? !!before?.value : hidden),
  });
}
