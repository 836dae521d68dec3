import { Directive, effect, ElementRef, inject, input, output } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { readNumber, rewriteNumber, writeNumber } from '@shared/format/numbers';
import { NumberField } from './field';

type Limits = Pick<NumberField<unknown>, 'min' | 'max' | 'step' | 'whole'>;

/**
 * Makes a text input a number field that follows the portal's language. An `<input type="number">` would follow the browser's,
 * where "12,50" may mean 1250. The text isn't touched while somebody types; on leaving the field it shows the number as it was
 * understood.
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
  /** Emits null for an empty field and NaN for an entry that isn't a number, so that it isn't mistaken for an empty one. */
  readonly entered = output<number | null>();

  constructor() {
    effect(() => {
      const value = this.numberEntry() ?? null;
      if (!Object.is(value, this.read())) this.write(value);
    });
  }

  /**
   * Which keyboard a phone shows. Where negative numbers are allowed it is the full one, because some number keyboards have no
   * minus.
   */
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
    return readNumber(this.control.value, this.texts.language(), this.limits().whole);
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
    // Rounded, because sums of decimals are inexact: 0.1 + 0.2 is 0.30000000000000004.
    const next = Number(((this.read() || 0) + direction * step).toFixed(10));
    this.write(Math.max(min, Math.min(max, next)));
    this.control.dispatchEvent(new Event('input', { bubbles: true }));
    this.control.dispatchEvent(new Event('change', { bubbles: true }));
  }
}
