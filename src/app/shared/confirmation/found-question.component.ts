import { ChangeDetectionStrategy, Component, effect, input, untracked, viewChild } from '@angular/core';
import { CreateOnce } from '@core/screen/create-once';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { ConfirmationComponent } from './confirmation.component';

/** Asks whether a record that was found is the one whose answer got lost: `<found-question [of]="tickets" />`. */
@Component({
  selector: 'found-question',
  imports: [ConfirmationComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-confirmation
      [message]="'CRUD.UNCONFIRMED.FOUND' | translate: of().question()?.name"
      (confirm)="answer(true)"
      (reject)="answer(false)"
    />
  `,
})
export class FoundQuestionComponent {
  private readonly confirmation = viewChild.required(ConfirmationComponent);

  readonly of = input.required<CreateOnce<any, any>>();

  constructor() {
    effect(() => {
      if (this.of().question()) untracked(() => this.confirmation().show());
    });
  }

  protected answer(his: boolean): void {
    this.confirmation().hide();
    this.of().question()!.answer(his);
  }
}
