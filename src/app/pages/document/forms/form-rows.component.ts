/*
 * Draws a document according to its stage: a loading sign for 'loading', a button that calls
 * retry() for 'failed', and the fields followed by the projected content for 'ready'. Any other
 * stage draws nothing. Stage, form and editability are all read from the one document input, so no
 * state is kept here.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { FormFieldsComponent } from '@forms/form-fields.component';
import { LoadingComponent } from '@shared/loading/loading.component';
import { DocumentForm } from './document-form';

/** Draws the form of a document, as text if it can't be edited. Content of the host element is shown below the fields. */
@Component({
  selector: 'form-rows',
  imports: [FormFieldsComponent, LoadingComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @switch (document().stage()) {
      @case ('ready') {
        <form-fields [form]="document().form" [readonly]="!document().editable()" />
        <ng-content />
      }
      @case ('loading') {
        <tes-loading />
      }
      @case ('failed') {
        <button type="button" class="btn btn-secondary" (click)="document().retry()">
          {{ 'APP.TRY_AGAIN' | translate }}
        </button>
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--zv-space-4);
    }

    button {
      justify-self: start;
    }
  `,
})
export class FormRowsComponent<V extends object> {
  /**
   * Required, as the template calls document() without checking for a missing value.
   */
  readonly document = input.required<DocumentForm<V>>();
}
