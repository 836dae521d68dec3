import { DestroyRef, Directive, ElementRef, inject, input } from '@angular/core';
import { conform, fits, Mask, partsFor } from './mask';

/**
 * Formats a text while it is typed: `<input [tesMask]="phoneMask" />`. A key that doesn't fit the format is rejected. A pasted
 * or stored text that doesn't fit stays unchanged, until the user empties or corrects it.
 */
@Directive({ selector: 'input[tesMask]' })
export class MaskDirective {
  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  /** Text and selection before the last key press. */
  private before = { text: '', start: 0, end: 0 };

  readonly tesMask = input.required<Mask | undefined>();

  constructor() {
    const remember = () => {
      const { value, selectionStart, selectionEnd } = this.field;
      this.before = { text: value, start: selectionStart ?? value.length, end: selectionEnd ?? value.length };
    };
    const typed = () => this.apply();
    // In the capture phase, so that other listeners read the formatted text.
    this.field.addEventListener('beforeinput', remember, { capture: true });
    this.field.addEventListener('input', typed, { capture: true });
    inject(DestroyRef).onDestroy(() => {
      this.field.removeEventListener('beforeinput', remember, { capture: true });
      this.field.removeEventListener('input', typed, { capture: true });
    });
  }

  private apply(): void {
    const { value, selectionStart } = this.field;
    const { text: before, start, end } = this.before;
    const mask = this.tesMask();
    const kept = before.slice(0, start) + before.slice(end);
    if (!mask || !fits(kept, partsFor(mask, kept))) return;
    const parts = partsFor(mask, value, before);
    if (!fits(value, parts)) {
      const isKey = value.length === kept.length + 1;
      if (isKey) this.write(before, start, end);
      return;
    }
    const text = conform(value, parts);
    if (text === value) return;
    const caret = selectionStart ?? value.length;
    const place = caret === value.length ? text.length : conform(value.slice(0, caret), parts).length;
    this.write(text, place);
  }

  private write(text: string, start: number, end = start): void {
    this.field.value = text;
    this.field.setSelectionRange(start, end);
  }
}
