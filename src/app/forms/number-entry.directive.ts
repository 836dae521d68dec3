import { Directive, effect, ElementRef, inject, input, output } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { selectZero } from '@core/values/page';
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
    '(input)': 'entered.emit(read())',
    '(change)': 'settle()',
    // Otherwise 35 typed in front of the 0 would become 350.
    '(mousedown)': 'selectZero($event, control)',
    '(click)': 'selectZero($event, control)',
    // Browsers only select the digits, so that the minus of "-3" would stay.
    '(dblclick)': 'control.select()',
    // Where Enter adds a row instead of submitting a form, no `change` event comes before it.
    '(keydown.enter)': 'settle()',
    '(keydown.arrowUp)': 'step(1, $event)',
    '(keydown.arrowDown)': 'step(-1, $event)',
  },
})
export class NumberEntryDirective {
  protected readonly control = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  protected readonly selectZero = selectZero;
  private readonly texts = inject(TextsService);

  /** The number that the form has put into the field. Its text must not be read again: only typed ones may be ambiguous. */
  private given: { text: string; value: number | null } = { text: '', value: null };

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

  /** How many decimals a typed number may be expected to have: two where the smallest step is 0.01. */
  private decimals(): number | undefined {
    const { whole, step } = this.limits();
    return whole ? 0 : step && (String(step).split('.')[1] ?? '').length;
  }

  protected read(): number | null {
    const { text, value } = this.given;
    return this.control.value === text ? value : readNumber(this.control.value, this.texts.language(), this.decimals());
  }

  private write(value: number | null): void {
    const text = value === null ? '' : writeNumber(value, this.texts.language());
    this.given = { text, value };
    this.control.value = text;
  }

  /** Shows how a typed number was understood. The limits don't apply to one that the form has given. */
  protected settle(): void {
    const number = this.read();
    if (this.control.value === this.given.text || number === null || Number.isNaN(number)) return;
    const { whole, max = Infinity } = this.limits();
    const kept = Math.min(whole ? Math.abs(Math.trunc(number)) : number, max);
    if (whole || kept !== number) this.write(kept);
    else this.control.value = rewriteNumber(this.control.value, this.texts.language(), this.decimals());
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
