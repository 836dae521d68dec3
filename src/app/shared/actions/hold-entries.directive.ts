import { Directive, effect, ElementRef, inject, input } from '@angular/core';

/**
 * Prevents changes in a form while it is being sent: `[holdEntries]="busy()"`. Disabling the fields instead would take the
 * focus away, and make them flicker when the answer comes quickly.
 */
@Directive({
  selector: '[holdEntries]',
  host: { '[class.held]': 'holdEntries()', '[attr.aria-busy]': 'holdEntries()' },
})
export class HoldEntriesDirective {
  readonly holdEntries = input.required<boolean>();

  constructor() {
    const form = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    for (const type of ['keydown', 'mousedown', 'click', 'dragover', 'drop'])
      form.addEventListener(type, (event) => this.hold(event), true);
    // Phone keyboards and pasting don't always fire key events, so the fields are also made read-only.
    effect((onCleanup) => {
      if (!this.holdEntries()) return;
      const fields = [...form.querySelectorAll<HTMLInputElement>('input, textarea')].filter((field) => !field.readOnly);
      fields.forEach((field) => (field.readOnly = true));
      onCleanup(() => fields.forEach((field) => (field.readOnly = false)));
    });
  }

  private hold(event: Event): void {
    if (!this.holdEntries()) return;
    // Moving to another field and copying stay possible.
    if (event instanceof KeyboardEvent && (event.key === 'Tab' || event.ctrlKey || event.metaKey)) return;
    event.preventDefault();
    event.stopPropagation();
  }
}
