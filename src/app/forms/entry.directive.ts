import { Directive, effect, ElementRef, inject, input, output } from '@angular/core';

type Entry = string | number | null;

/**
 * Binds an input or a text area to a value without disturbing whoever types: the text is written only when it means something
 * else than the value. "900.0" on its way to "900.05" means 900, so it stays.
 */
@Directive({ selector: '[entry]', host: { '(input)': 'entered.emit(read())', '(keyup)': 'typed()' } })
export class EntryDirective {
  private readonly control = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;

  readonly entry = input.required<Entry | undefined>();
  readonly entered = output<Entry>();

  constructor() {
    effect(() => {
      const value = this.entry() ?? (this.control.type === 'number' ? null : '');
      if (!Object.is(value, this.read())) this.control.value = String(value ?? '');
    });
  }

  /** The browser says nothing about a time until it is complete. */
  protected typed(): void {
    if (this.control.type === 'time') this.entered.emit(this.read());
  }

  /** NaN for a number or a time that cannot be read, so that it doesn't pass for an empty field. */
  protected read(): Entry {
    const { type, value, validity, valueAsNumber } = this.control;
    if (type === 'time' && validity.badInput) return NaN;
    if (type !== 'number') return value;
    return value === '' && !validity.badInput ? null : valueAsNumber;
  }
}
