import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { DateFieldsComponent } from '@shared/date-fields/date-fields.component';
import { DateInputComponent } from '@shared/date-fields/date-input.component';
import { FieldComponent } from '@shared/field/field.component';
import { LabelComponent } from '@shared/label/label.component';
import { SelectComponent } from '@shared/select/select.component';
import { EntryDirective } from './entry.directive';
import { isLocked, isRequired } from './faults';
import { Field, idOf, isSelect, namesOf, SelectField, TextField, Wording } from './field';
import { say } from './field-texts';
import { choiceOf, Form } from './form';
import { NumberEntryDirective } from './number-entry.directive';

/** A field of a form with its caption and its message. */
@Component({
  selector: 'form-field',
  imports: [
    DateFieldsComponent,
    DateInputComponent,
    EntryDirective,
    FieldComponent,
    LabelComponent,
    NgTemplateOutlet,
    NumberEntryDirective,
    SelectComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '[attr.id]': 'field().rowId',
    '[class.wide]': 'wide()',
    '[class.pair]': "field().kind === 'dates'",
    '[class.box]': "field().kind === 'check'",
  },
  templateUrl: './form-field.component.html',
  styleUrl: './form-field.component.scss',
})
export class FormFieldComponent {
  private readonly texts = inject(TextsService);

  readonly form = input.required<Form<any>>();
  readonly field = input.required<Field<any>>();

  protected readonly values = computed(() => this.form().values());
  protected readonly id = computed(() => idOf(this.field()));
  protected readonly value = computed(() => this.values()[namesOf(this.field())[0]]);
  protected readonly locked = computed(() => isLocked(this.field(), this.values()));
  protected readonly required = computed(
    () => isRequired(this.field(), this.values()) && (this.field().kind !== 'dates' || !this.locked()),
  );
  protected readonly wide = computed(() => {
    const field = this.field();
    return field.kind !== 'dates' && (field.wide ?? field.kind === 'area');
  });
  /** Whether the user has left the field, and isn't typing in it. */
  protected readonly left = signal(true);
  protected readonly message = computed(() => {
    const message = namesOf(this.field())
      .map((name) => this.form().message(name))
      .find(Boolean);
    // The date field itself reports a date that can't be read, as soon as it is typed, so there is no message here.
    const unreadable = namesOf(this.field()).some(
      (name) => this.values()[name] instanceof Date && isNaN(this.values()[name]),
    );
    if (unreadable) return '';
    // A number or time that can't be read is reported as soon as the user leaves the field.
    return this.say(message ?? (this.left() && Number.isNaN(this.value()) ? 'APP.FIELD_INVALID' : undefined));
  });

  /**
   * The options. A row that the form holds is offered too while the list doesn't have it, for example because it is still
   * loading.
   */
  protected readonly rows = computed(() => {
    const field = this.field();
    if (!isSelect(field)) return [];
    const { rows, id, text } = field.options;
    const held = field.holdsRow ? this.value() : null;
    return held?.[text] && !rows().some((row) => row[id] === held[id]) ? [...rows(), held] : rows();
  });

  protected say(wording: Wording | undefined): string {
    return say(wording, this.texts);
  }

  protected enter(value: unknown, name = namesOf(this.field())[0]): void {
    this.form().enter(name, value);
  }

  protected choose(field: SelectField<any>, choice: unknown): void {
    this.enter(field.kind === 'multiple' ? (choice ?? []) : choiceOf(field, choice));
  }

  /**
   * Quotes the typed text in the message, because the select doesn't show it any more. While its rows are loading, the select
   * still does.
   */
  protected leaveOpen(field: SelectField<any>, typed: string): void {
    const message: Wording = field.options.loading()
      ? 'APP.LOADING_COMBO_3'
      : (texts) => texts.translateLabel('APP.NOT_CHOSEN', typed);
    this.form().leaveOpen(field.of, typed ? message : null);
  }

  protected leave(): void {
    this.left.set(true);
  }

  protected asText(field: Field<any>): TextField<any> {
    return field as TextField<any>;
  }

  protected asSelect(field: Field<any>): SelectField<any> | null {
    return isSelect(field) ? field : null;
  }
}
