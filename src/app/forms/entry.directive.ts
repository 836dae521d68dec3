import { Directive, effect, ElementRef, inject, input, output } from '@angular/core';

type Entry = string | number;

/**
 * Binds an input or a text area to a text. The element is only written when the text really differs, so that nobody who types
 * is disturbed.
 */
@Directive({ selector: '[entry]', host: { '(input)': 'entered.emit(read())', '(keyup)': 'typed()' } })
export class EntryDirective {
  private readonly control = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;

  readonly entry = input.required<Entry | null | undefined>();
  readonly entered = output<Entry>();

  constructor() {
    effect(() => {
      const value = this.entry() ?? '';
      if (!Object.is(value, this.read())) this.control.value = String(value);
    });
  }

  /** Time fields also report each key, because browsers send no `input` event until a time is complete. */
  protected typed(): void {
    if (this.control.type === 'time') this.entered.emit(this.read());
  }

  /** The entry; NaN for an incomplete time, so that it isn't mistaken for an empty field. */
  protected read(): Entry {
    const { type, value, validity } = this.control;
    return type === 'time' && validity.badInput ? NaN : value;
  }
}
