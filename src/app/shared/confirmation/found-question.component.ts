import { ChangeDetectionStrategy, Component, effect, input, linkedSignal, viewChild } from '@angular/core';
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
      [message]="'CRUD.UNCONFIRMED.FOUND' | translate: name()"
      (confirm)="of().question()?.answer(true)"
      (reject)="of().question()?.answer(false)"
    />
  `,
})
export class FoundQuestionComponent {
  private readonly confirmation = viewChild.required(ConfirmationComponent);

  readonly of = input.required<CreateOnce<any, any>>();
  /** Stays the same while the dialog fades out. */
  protected readonly name = linkedSignal<string | undefined, string>({
    source: () => this.of().question()?.name,
    computation: (name, before) => name ?? before?.value ?? '',
  });

  constructor() {
    effect(() => {
      if (this.of().question()) this.confirmation().show();
      else this.confirmation().hide();
    });
  }
}
