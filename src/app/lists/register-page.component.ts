import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  contentChild,
  effect,
  inject,
  input,
  TemplateRef,
  untracked,
  viewChild,
} from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { say } from '@forms/field-texts';
import { LIST_PARTS } from './list-parts';
import { HoldEntriesDirective } from '@shared/actions/hold-entries.directive';
import { ConfirmationComponent } from '@shared/confirmation/confirmation.component';
import { FoundQuestionComponent } from '@shared/confirmation/found-question.component';
import { BackHeaderComponent } from './back-header.component';
import { Register } from './register';
import { RegisterFormComponent } from './register-form.component';

/**
 * A complete administration screen. An `<ng-template #record>` inside replaces the usual form, for example by tabs around a
 * `register-form`.
 */
@Component({
  selector: 'register-page',
  imports: [
    LIST_PARTS,
    BackHeaderComponent,
    ConfirmationComponent,
    FoundQuestionComponent,
    HoldEntriesDirective,
    NgTemplateOutlet,
    RegisterFormComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './register-page.component.html',
})
export class RegisterPageComponent {
  private readonly texts = inject(TextsService);

  readonly register = input.required<Register<any, any, any>>();
  protected readonly ownForm = contentChild<TemplateRef<unknown>>('record');
  /** The opened form as a list of one or none, so that `@for` builds a new form for each opening. */
  protected readonly openings = computed(() => [this.register().opening()].filter((opening) => opening !== null));
  protected readonly caption = computed(() => say(this.register().definition.caption, this.texts));
  /** The records that are about to be deleted. One that has no code yet is called by its name. */
  protected readonly toDelete = computed(() => {
    const { toDelete, definition } = this.register();
    return toDelete().map((record) => ({ name: record[definition.code] || record.Name }));
  });
  private readonly deletion = viewChild.required(ConfirmationComponent);

  constructor() {
    effect(() => {
      if (this.register().toDelete().length) untracked(() => this.deletion().show());
    });
  }
}
