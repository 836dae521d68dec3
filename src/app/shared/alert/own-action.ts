import { DOCUMENT, inject, Injectable } from '@angular/core';

const FIELDS =
  'textarea, select, [contenteditable], input:not([type=checkbox], [type=radio], [type=button], [type=submit])';

const isField = (target: unknown): target is Element => target instanceof Element && target.matches(FIELDS);

/**
 * Decides whether a new error message may take the focus. It may after the user has pressed a button, or Enter in a field. Once
 * he has begun to type it may not, because the rest of his text would be lost.
 */
@Injectable({ providedIn: 'root' })
export class OwnAction {
  private readonly document = inject(DOCUMENT);
  /** Whether an action of the user still waits for its result. Opening the portal counts as an action. */
  private waits = true;

  constructor() {
    const stopWaiting = ({ target }: Event) => (this.waits &&= !isField(target));
    const press = ({ target, detail }: MouseEvent) => {
      // Enter in a field fires a click on the form's submit button, but the focus stays in the field.
      const byKey = detail === 0;
      this.waits = !isField(target) && (byKey || !this.isTyping());
    };
    this.document.addEventListener('click', press, { capture: true });
    this.document.addEventListener('focusin', stopWaiting, { capture: true });
    this.document.addEventListener('input', stopWaiting, { capture: true });
  }

  /** Returns true for the first message after an action. */
  take(): boolean {
    const waits = this.waits;
    this.waits = false;
    return waits;
  }

  isTyping(): boolean {
    return isField(this.document.activeElement);
  }
}
