import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { chosen } from '@core/backend/query';
import { TextKey } from '@core/texts/dictionaries';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { DateInputComponent } from '@shared/date-fields/date-input.component';
import { FieldComponent } from '@shared/field/field.component';
import { LoadingComponent } from '@shared/loading/loading.component';
import { SelectComponent } from '@shared/select/select.component';
import { DocumentForm } from './document-form';
import { FormField } from './form-spec';

/** Draws the form of a document as its definition tells. */
@Component({
  selector: 'form-rows',
  imports: [DateInputComponent, FieldComponent, LoadingComponent, SelectComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './form-rows.component.html',
})
export class FormRowsComponent {
  readonly form = input.required<DocumentForm<any>>();

  protected shown(fields: readonly FormField<any>[]): FormField<any>[] {
    return fields.filter(({ shown }) => shown?.(this.form().values()) ?? true);
  }

  protected value({ of }: FormField<any>): any {
    return this.form().values()[of];
  }

  protected locked({ locked }: FormField<any>): boolean {
    return !!locked || !this.form().editable();
  }

  protected message({ id }: FormField<any>): TextKey | null {
    return (
      this.form()
        .faults()
        .find(({ at }) => at === id)?.message ?? null
    );
  }

  /** An emptied select says "null" or "". */
  protected choose(field: FormField<any>, value: unknown): void {
    this.form().enter(field, chosen(value) ? value : null);
  }
}
