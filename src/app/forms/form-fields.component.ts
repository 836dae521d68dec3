/*
 * Turns the sections of a form into a list of parts, from which the template draws either editable
 * fields or plain facts. The list is a computed of the form's values, the mode and the texts, so a
 * field or section whose condition changes comes or goes by itself. Entries don't pass through
 * here: each `form-field` gets the form and writes to it.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  untracked,
} from '@angular/core';
import { Toasts } from '@core/screen/toasts.service';
import { TextsService } from '@core/texts/texts.service';
import { FactsComponent } from '@shared/facts/facts.component';
import { isShown } from './faults';
import { holds } from './field';
import { factsOf, say } from './field-texts';
import { Form } from './form';
import { FormFieldComponent } from './form-field.component';

/** Draws a form from its definition: `<form-fields [form]="form" />`, inside the screen's `<form novalidate>`. */
@Component({
  selector: 'form-fields',
  imports: [FactsComponent, FormFieldComponent, NgTemplateOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (part of parts(); track part.section) {
      <ng-template #content>
        @if (readonly()) {
          <tes-facts [facts]="part.facts" />
        } @else {
          <div class="field-grid">
            @for (field of part.fields; track field) {
              <form-field [form]="form()" [field]="field" />
            }
          </div>
        }
      </ng-template>
      @if (part.legend) {
        <fieldset [attr.id]="part.section.id">
          <legend>{{ part.legend }}</legend>
          <ng-container [ngTemplateOutlet]="content" />
        </fieldset>
      } @else {
        <div [attr.id]="part.section.id"><ng-container [ngTemplateOutlet]="content" /></div>
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--zv-space-5);
    }

    // Tick boxes are lowered to stand level with fields that have captions above them. Where all fields are boxes, there is no
    // need.
    .field-grid:not(:has(> :not(.box))) {
      --zv-box-offset: 0;
    }
  `,
})
export class FormFieldsComponent<V extends object> {
  private readonly texts = inject(TextsService);

  readonly form = input.required<Form<V>>();
  /** Shows the values as text. */
  readonly readonly = input(false, { transform: booleanAttribute });

  /**
   * The parts are new objects after each change of a value, but their sections and fields are
   * still those of the form. The template tracks by these, so the inputs stay in place while the
   * user types.
   */
  protected readonly parts = computed(() => {
    const values = this.form().values();
    // A section for which `holds` gives no answer is shown.
    const sections = this.form().sections.filter(({ shown }) => holds(shown, values) ?? true);
    return sections.map((section) => {
      const fields = section.fields.filter((field) => isShown(field, values));
      const facts = this.readonly() ? fields.flatMap((field) => factsOf(field, values, this.texts)) : [];
      return { section, legend: say(section.legend, this.texts), fields, facts };
    });
  });

  /**
   * `check` sets a new array at each refusal, so the effect also runs when the same fields are
   * refused twice. Signals that `closeDone` reads must not start it, hence `untracked`.
   */
  constructor() {
    const toasts = inject(Toasts);
    // The success of the last save isn't that of the one which the form has just refused.
    effect(() => this.form().refused().length && untracked(() => toasts.closeDone()));
  }
}
