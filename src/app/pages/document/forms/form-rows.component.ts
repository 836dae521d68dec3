import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { chosen } from '@core/backend/query';
import { TextKey } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { DateInputComponent } from '@shared/date-fields/date-input.component';
import { writeDate } from '@shared/date-fields/date-text';
import { Fact, FactsComponent } from '@shared/facts/facts.component';
import { FieldComponent } from '@shared/field/field.component';
import { LoadingComponent } from '@shared/loading/loading.component';
import { SelectComponent } from '@shared/select/select.component';
import { DocumentForm } from './document-form';
import { FormField } from './form-spec';

/** Draws the form of a document as its definition tells. */
@Component({
  selector: 'form-rows',
  imports: [DateInputComponent, FactsComponent, FieldComponent, LoadingComponent, SelectComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './form-rows.component.html',
  styles: 'fieldset + fieldset { margin-top: var(--zv-space-5); }',
})
export class FormRowsComponent {
  private readonly texts = inject(TextsService);

  readonly form = input.required<DocumentForm<any>>();

  protected shown(fields: readonly FormField<any>[]): FormField<any>[] {
    return fields.filter(({ shown }) => shown?.(this.form().values()) ?? true);
  }

  protected value({ of }: FormField<any>): any {
    return this.form().values()[of];
  }

  protected message({ id }: FormField<any>): TextKey | null {
    return (
      this.form()
        .faults()
        .find(({ at }) => at === id)?.message ?? null
    );
  }

  /** A stored document is there to be read. */
  protected factsOf(fields: readonly FormField<any>[]): Fact[] {
    return this.shown(fields).map((field) => ({
      label: field.label,
      text: this.textOf(field),
      long: field.kind === 'area',
    }));
  }

  private textOf(field: FormField<any>): string | number {
    const value = this.value(field);
    if (field.kind === 'check') return this.texts.translateLabel(value ? 'SYSTEM.YES' : 'SYSTEM.NO');
    if (field.kind === 'date') return value ? writeDate(value, this.texts.language() !== 'en_US') : '';
    if (!('options' in field)) return value;
    const { rows, id, text } = field.options;
    return rows().find((row) => String(row[id]) === value)?.[text] ?? '';
  }

  /** An emptied select says "null" or "". */
  protected choose(field: FormField<any>, value: unknown): void {
    this.form().enter(field, chosen(value) ? value : null);
  }
}
