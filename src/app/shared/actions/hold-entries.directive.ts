import { Directive, effect, ElementRef, inject, input } from '@angular/core';

/**
 * Nothing in the form can be changed while it is being sent: `[holdEntries]="busy()"`. Disabled fields would lose the focus, and
 * flicker on a quick answer.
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
    // Neither the keyboard of a phone nor a paste announces itself by keys.
    effect((onCleanup) => {
      if (!this.holdEntries()) return;
      const fields = [...form.querySelectorAll<HTMLInputElement>('input, textarea')].filter((field) => !field.readOnly);
      fields.forEach((field) => (field.readOnly = true));
      onCleanup(() => fields.forEach((field) => (field.readOnly = false)));
    });
  }

  private hold(event: Event): void {
    if (!this.holdEntries()) return;
    // One may move on, and copy.
    if (event instanceof KeyboardEvent && (event.key === 'Tab' || event.ctrlKey || event.metaKey)) return;
    event.preventDefault();
    event.stopPropagation();
  }
}
