import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  linkedSignal,
  untracked,
  viewChild,
} from '@angular/core';
import { UnsentForms } from '@core/screen/unsent';
import { injectTranslate } from '@core/texts/texts.service';
import { ConfirmationComponent } from '../confirmation/confirmation.component';

/** The question of `UnsentForms`. It exists only once, outside the screens. */
@Component({
  selector: 'unsent-question',
  imports: [ConfirmationComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '(window:beforeunload)': 'holdWindow($event)' },
  template: '<tes-confirmation dismissable [message]="message()" (confirm)="answer(true)" (reject)="answer(false)" />',
})
export class UnsentQuestionComponent {
  private readonly forms = inject(UnsentForms);
  private readonly translate = injectTranslate();
  private readonly dialog = viewChild.required(ConfirmationComponent);

  private readonly losses = computed(() => this.forms.question()?.losses() ?? []);
  /** Stays the same while the dialog fades out. */
  protected readonly message = linkedSignal<string, string>({
    source: () => this.losses().map(this.translate).join(' '),
    computation: (text, before) => text || (before?.value ?? ''),
  });

  constructor() {
    effect(() => {
      if (!this.forms.question()) this.dialog().hide();
      // Nothing is lost any more, for example because a save has ended meanwhile.
      else if (!this.losses().length) this.answer(true);
      else this.dialog().show();
    });
    // Closing the question by Escape counts as "No".
    effect(() => {
      if (!this.dialog().open()) untracked(() => this.answer(false));
    });
  }

  protected answer(agreed: boolean): void {
    this.forms.question()?.answer(agreed);
  }

  /**
   * Makes the browser ask before the window is closed or reloaded. When the portal itself reloads for another user, it has
   * changed the address before, and nobody is asked.
   */
  protected holdWindow(event: BeforeUnloadEvent): void {
    if (!location.hash.startsWith('#/app') || !this.forms.atTheEnd().length) return;
    event.preventDefault();
    // Chrome and Edge before version 119 only look at this.
    event.returnValue = true;
  }
}
