import {
  afterRenderEffect,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  input,
} from '@angular/core';
import { TranslateAnyPipe } from '@core/texts/translate.pipe';
import { LabelComponent } from '../label/label.component';

/**
 * A form field with its caption above and its error below:
 *
 *     <tes-field label="APP.CITY" for="city" required [error]="missing()">
 *       <input id="city" class="form-control" />
 *     </tes-field>
 */
@Component({
  selector: 'tes-field',
  imports: [LabelComponent, TranslateAnyPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.invalid]': '!!error()' },
  template: `
    <tes-label [name]="label()" [helpContent]="help()" [helpIcon]="helpIcon()" [for]="for()" [mandatory]="required()" />
    <ng-content />
    @if (error()) {
      <div class="field-error" role="alert" [id]="errorId()">{{ message() | translateAny }}</div>
    }
  `,
  styles: `
    :host {
      display: block;
    }

    tes-label {
      display: block;
      margin-bottom: var(--zv-space-1);
    }
  `,
})
export class FieldComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** The caption: the key of a text, or the text itself. */
  readonly label = input<string | null>();
  /** Help text that opens on the caption. */
  readonly help = input<string | null>();
  readonly helpIcon = input<boolean>();
  /** Id of the input inside. */
  readonly for = input.required<string>();
  readonly required = input(false, { transform: booleanAttribute });
  /** The error message; true means that a required value is missing. */
  readonly error = input<string | boolean | null>();

  protected readonly message = computed(() => (this.error() === true ? 'APP.FIELD_REQUIRED' : String(this.error())));
  protected readonly errorId = computed(() => `${this.for()}-error`);

  constructor() {
    // Makes screen readers read the error together with the field.
    afterRenderEffect(() => {
      const field = this.host.querySelector(`#${CSS.escape(this.for())}`);
      const state = {
        'aria-invalid': this.error() ? 'true' : null,
        'aria-describedby': this.error() && this.errorId(),
      };
      for (const [name, value] of Object.entries(state))
        if (value) field?.setAttribute(name, value);
        else field?.removeAttribute(name);
    });
  }
}
