import { Directive, effect, ElementRef, inject, input, output } from '@angular/core';

type Entry = string | number | null;

/**
 * Binds an input or a text area to a value without disturbing whoever types: the text is written only when it means something
 * else than the value. "900.0" on its way to "900.05" means 900, so it stays.
 */
@Directive({ selector: '[entry]', host: { '(input)': 'entered.emit(read())' } })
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

  protected read(): Entry {
    const { type, value, validity, valueAsNumber } = this.control;
    if (type !== 'number') return value;
    return value === '' && !validity.badInput ? null : valueAsNumber;
  }
}
