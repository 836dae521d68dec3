import { DOCUMENT, inject, Injectable } from '@angular/core';

const FIELDS =
  'textarea, select, [contenteditable], input:not([type=checkbox], [type=radio], [type=button], [type=submit])';

const isField = (target: unknown): target is Element => target instanceof Element && target.matches(FIELDS);

/**
 * Tells whether an answer may take the focus. It may after the user has pressed something, or Enter in a field, and not once he
 * has begun to type: the rest of his sentence would be lost.
 */
@Injectable({ providedIn: 'root' })
export class OwnAction {
  private readonly document = inject(DOCUMENT);
  /** Opening the portal is an action too. */
  private waits = true;

  constructor() {
    const stopWaiting = ({ target }: Event) => (this.waits &&= !isField(target));
    const press = ({ target, detail }: MouseEvent) => {
      // Enter in a field presses the form's button, and leaves the focus where it is.
      const byKey = detail === 0;
      this.waits = !isField(target) && (byKey || !this.isTyping());
    };
    this.document.addEventListener('click', press, { capture: true });
    this.document.addEventListener('focusin', stopWaiting, { capture: true });
    this.document.addEventListener('input', stopWaiting, { capture: true });
  }

  /** True for the first answer to an action. */
  take(): boolean {
    const waits = this.waits;
    this.waits = false;
    return waits;
  }

  isTyping(): boolean {
    return isField(this.document.activeElement);
  }
}
