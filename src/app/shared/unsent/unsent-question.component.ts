import { ChangeDetectionStrategy, Component, DestroyRef, effect, inject, input, viewChild } from '@angular/core';
import { ConfirmationComponent } from '../confirmation/confirmation.component';
import { UnsentForms } from './unsent';

/**
 * Place this in a form to ask the user before unsaved input is lost: when he goes back to the list, opens another screen or
 * closes the window. He is only asked while `holds` returns true.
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

  /** Returns whether the form contains unsaved input. */
  readonly holds = input.required<() => boolean>();

  constructor() {
    const forms = inject(UnsentForms);
    forms.add(this);
    inject(DestroyRef).onDestroy(() => forms.remove(this));
    // Closing the question by Escape counts as "No".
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

  /**
   * Makes the browser ask before the window is closed or reloaded. When the portal itself reloads for another user, it has
   * changed the address before, and nobody is asked.
   */
  protected holdWindow(event: Event): void {
    if (location.hash.startsWith('#/app') && this.holdsUnsent()) event.preventDefault();
  }
}
