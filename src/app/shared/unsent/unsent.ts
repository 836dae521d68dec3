import { inject, Injectable, signal } from '@angular/core';
import { CanDeactivateFn } from '@angular/router';
import { Session } from '@core/session/session.service';

interface Form {
  holdsUnsent(): boolean;
  /** Asks the user. Resolves with true if the input may be discarded. */
  ask(): Promise<boolean>;
}

/** The forms on the page that may contain unsaved input. Call `leave` before anything that closes one of them. */
@Injectable({ providedIn: 'root' })
export class UnsentForms {
  private readonly forms = new Set<Form>();
  /** Whether a navigation waits for the user's answer. Until then, the current screen stays visible. */
  readonly asking = signal(false);
  private questions = 0;

  add(form: Form): void {
    this.forms.add(form);
  }

  remove(form: Form): void {
    this.forms.delete(form);
  }

  /** Calls `leave` at once if nothing would be lost, otherwise only if the user agrees. */
  leave(leave: () => void): void {
    const form = this.holding();
    if (form) void form.ask().then((agreed) => agreed && leave());
    else leave();
  }

  async mayNavigate(): Promise<boolean> {
    const form = this.holding();
    if (!form) return true;
    const question = ++this.questions;
    this.asking.set(true);
    // A second navigation, for example after a double click, asks again and thereby answers the first question.
    return form.ask().finally(() => question === this.questions && this.asking.set(false));
  }

  private holding(): Form | undefined {
    return [...this.forms].find((form) => form.holdsUnsent());
  }
}

/** Route guard for screens with such a form: `canDeactivate: [asksForUnsent]`. Signing out isn't delayed. */
export const asksForUnsent: CanDeactivateFn<unknown> = () =>
  !inject(Session).isLoggedIn() || inject(UnsentForms).mayNavigate();
