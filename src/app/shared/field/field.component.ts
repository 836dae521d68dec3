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
 * A field of a form with its caption above and its error below:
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
    <tes-label
      [name]="label()"
      [value]="labels()"
      [helpContent]="help()"
      [helpIcon]="helpIcon()"
      [for]="for()"
      [mandatory]="required()"
    />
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

  /** The caption: a key, or a text as it is. */
  readonly label = input<string | null>();
  /** In place of it, the key under which the dictionary has the caption and its explanations. */
  readonly labels = input<string | null>();
  /** What to know about the field, shown over its caption. */
  readonly help = input<string | null>();
  readonly helpIcon = input<boolean>();
  /** The id of the field inside. */
  readonly for = input.required<string>();
  readonly required = input(false, { transform: booleanAttribute });
  /** What is wrong; true stands for a missing value. */
  readonly error = input<string | boolean | null>();

  protected readonly message = computed(() => (this.error() === true ? 'APP.FIELD_REQUIRED' : String(this.error())));
  protected readonly errorId = computed(() => `${this.for()}-error`);

  constructor() {
    // Screen readers tell with the field itself what is wrong with it.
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
