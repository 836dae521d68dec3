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

/** A step of `tes-wizard`. Its content stays in place, unseen, while another step is active. */
@Component({
  selector: 'tes-wizard-step',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[attr.title]': 'null', '[attr.hidden]': "isActive() ? null : ''" },
  template: '<ng-content />',
  styles: ':host { display: block; } :host([hidden]) { display: none; }',
})
export class WizardStepComponent {
  readonly title = input<string | null>();
  /** False blocks the next step and shows `validationMessage` there. */
  readonly isValid = input(true, { transform: booleanAttribute });
  readonly validationMessage = input('');
  readonly showNext = input(true, { transform: booleanAttribute });
  readonly showPrevious = input(true, { transform: booleanAttribute });
  /** Neither buttons nor tabs lead away meanwhile. */
  readonly loading = input(false, { transform: booleanAttribute });
  readonly hidden = input(false, { transform: booleanAttribute });

  /** A screen that listens moves the wizard itself: it may have to send something first. */
  readonly next = new Subject<void>();
  readonly previous = new Subject<void>();
  readonly complete = new Subject<void>();
  readonly onNext = outputFromObservable(this.next);
  readonly onPrevious = outputFromObservable(this.previous);
  readonly onComplete = outputFromObservable(this.complete);

  readonly isActive = signal(false);
  /** Not reached yet. */
  readonly isDisabled = signal(true);
  /** Left out of the wizard. The active step cannot be. */
  readonly isHidden = linkedSignal<boolean, boolean>({
    source: () => this.hidden(),
    computation: (hidden, before) => (untracked(this.isActive) ? !!before?.value : hidden),
  });
}
