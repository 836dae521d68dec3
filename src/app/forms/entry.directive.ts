import { Directive, effect, ElementRef, inject, input, output } from '@angular/core';

type Entry = string | number;

/** Binds an input or a text area to a text without disturbing whoever types: only another text is written. */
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

  /** The browser says nothing about a time until it is complete. */
  protected typed(): void {
    if (this.control.type === 'time') this.entered.emit(this.read());
  }

  /** NaN for half a time, so that it doesn't pass for an empty field. */
  protected read(): Entry {
    const { type, value, validity } = this.control;
    return type === 'time' && validity.badInput ? NaN : value;
  }
}
