import { Directive, effect, ElementRef, inject, input, output } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { readNumber, rewriteNumber, writeNumber } from '@shared/format/numbers';
import { NumberField } from './field';

type Limits = Pick<NumberField<unknown>, 'min' | 'max' | 'step' | 'whole'>;

/**
 * Makes a text input a field for a number. An input of the type "number" reads by the browser's language, so that "12,50" is
 * 1250 in an English one; here the portal reads, and its language decides. The text is left alone while somebody types, and
 * shows what was understood when the field is left.
 */
@Directive({
  selector: 'input[numberEntry]',
  host: {
    role: 'spinbutton',
    autocomplete: 'off',
    '[attr.inputmode]': 'keys()',
    '[attr.aria-valuenow]': 'shown()',
    '(beforeinput)': 'refuseLetters($event)',
    '(input)': 'entered.emit(read())',
    '(change)': 'settle()',
    '(keydown.arrowUp)': 'step(1, $event)',
    '(keydown.arrowDown)': 'step(-1, $event)',
  },
})
export class NumberEntryDirective {
  private readonly control = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private readonly texts = inject(TextsService);

  readonly numberEntry = input.required<number | null | undefined>();
  readonly limits = input<Limits>({});
  /** Null for an empty field, NaN for what is no number, so that it doesn't pass for an empty one. */
  readonly entered = output<number | null>();

  constructor() {
    effect(() => {
      const value = this.numberEntry() ?? null;
      if (!Object.is(value, this.read())) this.write(value);
    });
  }

  /** The number keys of some phones have no minus. */
  protected keys(): string | null {
    const { min = -1, whole } = this.limits();
    if (whole) return 'numeric';
    return min < 0 ? null : 'decimal';
  }

  protected shown(): number | null {
    const value = this.numberEntry() ?? NaN;
    return Number.isNaN(value) ? null : value;
  }

  protected refuseLetters(event: InputEvent): void {
    if (event.inputType === 'insertText' && /^\p{L}$/u.test(event.data ?? '')) event.preventDefault();
  }

  protected read(): number | null {
    return readNumber(this.control.value, this.texts.language());
  }

  private write(value: number | null): void {
    this.control.value = value === null ? '' : writeNumber(value, this.texts.language());
  }

  protected settle(): void {
    const number = this.read();
    if (number === null || Number.isNaN(number)) return;
    const { whole, max = Infinity } = this.limits();
    const kept = Math.min(whole ? Math.abs(Math.trunc(number)) : number, max);
    if (whole || kept !== number) this.write(kept);
    else this.control.value = rewriteNumber(this.control.value, this.texts.language());
    this.entered.emit(kept);
  }

  protected step(direction: 1 | -1, event: Event): void {
    event.preventDefault();
    const { min = -Infinity, max = Infinity, step = 1 } = this.limits();
    // Rounded, as sums of decimals have a rest of the computer's own.
    const next = Number(((this.read() || 0) + direction * step).toFixed(10));
    this.write(Math.max(min, Math.min(max, next)));
    this.control.dispatchEvent(new Event('input', { bubbles: true }));
    this.control.dispatchEvent(new Event('change', { bubbles: true }));
  }
}
