import { Directive, effect, ElementRef, inject, input, output } from '@angular/core';
import { selectZero } from '@core/values/page';
import { Mask, whileTyping } from '@shared/mask/mask';

type Entry = string | number;

/**
 * Binds an input or a text area to a text. The element is only written when the text really differs, so that nobody who types
 * is disturbed.
 */
@Directive({
  selector: '[entry]',
  host: {
    '(input)': 'edit()',
    '(keyup)': 'reportTime()',
    '(blur)': 'settle()',
    // Otherwise 1 typed in front of "00:00" would become 100 hours.
    '(mousedown)': 'mask() && selectZero($event, control)',
    '(click)': 'mask() && selectZero($event, control)',
    // Browsers only select a part of "10:00", and what is typed next would be read together with the rest.
    '(dblclick)': 'mask() && control.select()',
    '(keydown.enter)': 'settle()',
  },
})
export class EntryDirective {
  protected readonly control = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  protected readonly selectZero = selectZero;
  /** The text before the next key press. */
  private before = '';
  private edited = false;

  readonly entry = input.required<Entry | null | undefined>();
  /** The form of the text. What the mask can't read stays as typed, so a rule of the form has to refuse it. */
  readonly mask = input<Mask>();
  readonly entered = output<Entry>();

  constructor() {
    effect(() => {
      const value = this.entry() ?? '';
      if (!Object.is(value, this.read())) this.control.value = String(value);
      this.before = this.control.value;
    });
  }

  protected edit(): void {
    const { value, selectionStart } = this.control;
    const mask = this.mask();
    this.edited = true;
    this.show(mask && selectionStart === value.length ? whileTyping(mask, this.before, value) : value);
  }

  /** Time fields also report each key, because browsers send no `input` event until a time is complete. */
  protected reportTime(): void {
    if (this.control.type === 'time') this.entered.emit(this.read());
  }

  /** Shows the finished text in its form. */
  protected settle(): void {
    const mask = this.mask();
    if (mask && this.edited) this.show(mask(this.control.value.trim()));
    this.edited = false;
  }

  private show(text: string): void {
    if (text !== this.control.value) this.control.value = text;
    this.before = text;
    this.entered.emit(this.read());
  }

  /** The entry; NaN for an incomplete time, so that it isn't mistaken for an empty field. */
  protected read(): Entry {
    const { type, value, validity } = this.control;
    return type === 'time' && validity.badInput ? NaN : value;
  }
}
