import { DestroyRef, Directive, ElementRef, inject, input } from '@angular/core';
import { conform, fits, Mask, partsFor } from './mask';

/**
 * Keeps a typed text in its form: `<input [tesMask]="phoneMask" />`. It acts only while somebody types, and leaves a
 * text alone that was stored in another form until it is emptied or fits.
 */
@Directive({ selector: 'input[tesMask]' })
export class MaskDirective {
  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;

  readonly tesMask = input.required<Mask | undefined>();

  constructor() {
    let fitted = true;
    const before = () => (fitted = fits(this.field.value, this.tesMask() ?? []));
    const typed = () => fitted && this.apply();
    // In the capture phase, so that whoever else listens reads the text in its form.
    this.field.addEventListener('beforeinput', before, { capture: true });
    this.field.addEventListener('input', typed, { capture: true });
    inject(DestroyRef).onDestroy(() => {
      this.field.removeEventListener('beforeinput', before, { capture: true });
      this.field.removeEventListener('input', typed, { capture: true });
    });
  }

  private apply(): void {
    const { value, selectionStart } = this.field;
    const mask = this.tesMask();
    if (!mask) return;
    const parts = partsFor(mask, value);
    const text = conform(value, parts);
    if (text === value) return;
    const caret = selectionStart ?? value.length;
    this.field.value = text;
    const place = caret === value.length ? text.length : conform(value.slice(0, caret), parts).length;
    this.field.setSelectionRange(place, place);
  }
}
