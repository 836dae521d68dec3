import { ChangeDetectionStrategy, Component, DestroyRef, effect, inject, input, viewChild } from '@angular/core';
import { ConfirmationComponent } from '../confirmation/confirmation.component';
import { UnsentForms } from './unsent';

/**
 * Stands in a form, and asks before what was typed or picked there is lost: on the way back to the list, to another screen,
 * and before the window is closed. Without `holds` saying so, nobody is asked.
 *
 *     <unsent-question [holds]="holdsUnsent" />
 */
@Component({
  selector: 'unsent-question',
  imports: [ConfirmationComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '(window:beforeunload)': 'holdWindow($event)' },
  template: '<tes-confirmation dismissable message="APP.UNSENT" (confirm)="answer(true)" (reject)="answer(false)" />',
})
export class UnsentQuestionComponent {
  private readonly question = viewChild.required(ConfirmationComponent);
  private answered: ((agreed: boolean) => void) | null = null;

  /** Whether the form holds something at this moment. */
  readonly holds = input.required<() => boolean>();

  constructor() {
    const forms = inject(UnsentForms);
    forms.add(this);
    inject(DestroyRef).onDestroy(() => forms.remove(this));
    // Escape is a No as well.
    effect(() => {
      if (!this.question().visible()) this.settle(false);
    });
  }

  holdsUnsent(): boolean {
    return this.holds()();
  }

  ask(): Promise<boolean> {
    this.settle(false);
    this.question().show();
    return new Promise((resolve) => (this.answered = resolve));
  }

  protected answer(agreed: boolean): void {
    this.question().hide();
    this.settle(agreed);
  }

  private settle(agreed: boolean): void {
    this.answered?.(agreed);
    this.answered = null;
  }

  /** The browser asks in its own words. A page that starts anew for another user has left its address before. */
  protected holdWindow(event: Event): void {
    if (location.hash.startsWith('#/app') && this.holdsUnsent()) event.preventDefault();
  }
}
