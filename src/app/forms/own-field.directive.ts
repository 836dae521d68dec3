import { Directive, effect, inject, input, TemplateRef } from '@angular/core';
import { Form } from './form';

/**
 * The content of a field of the kind "own". It can stand anywhere in the screen's template:
 *
 *     <ng-template ownField="organization" [form]="list.form">…</ng-template>
 */
@Directive({ selector: 'ng-template[ownField]' })
export class OwnFieldDirective {
  readonly ownField = input.required<string>();
  readonly form = input.required<Pick<Form<object>, 'ownFields'>>();

  constructor() {
    const template = inject(TemplateRef);
    effect(() => {
      const id = this.ownField();
      this.form().ownFields.update((templates) => ({ ...templates, [id]: template }));
    });
  }
}
