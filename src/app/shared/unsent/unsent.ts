import { inject, Injectable, signal } from '@angular/core';
import { CanDeactivateFn } from '@angular/router';
import { Session } from '@core/session/session.service';

interface Form {
  holdsUnsent(): boolean;
  /** Asks the user. True when what the form holds may be lost. */
  ask(): Promise<boolean>;
}

/** The forms on the page that may hold something unsent. Whatever closes one of them asks here first. */
@Injectable({ providedIn: 'root' })
export class UnsentForms {
  private readonly forms = new Set<Form>();
  /** A navigation waits for the user's answer. The screen that he may leave stays in view meanwhile. */
  readonly asking = signal(false);

  add(form: Form): void {
    this.forms.add(form);
  }

  remove(form: Form): void {
    this.forms.delete(form);
  }

  /** Goes on with `leave` at once when nothing would be lost, and otherwise when the user agrees. */
  leave(leave: () => void): void {
    const form = this.holding();
    if (form) void form.ask().then((agreed) => agreed && leave());
    else leave();
  }

  async mayNavigate(): Promise<boolean> {
    const form = this.holding();
    if (!form) return true;
    this.asking.set(true);
    return form.ask().finally(() => this.asking.set(false));
  }

  private holding(): Form | undefined {
    return [...this.forms].find((form) => form.holdsUnsent());
  }
}

/** For the routes of screens with such a form: `canDeactivate: [asksForUnsent]`. Signing out waits for nobody. */
export const asksForUnsent: CanDeactivateFn<unknown> = () =>
  !inject(Session).isLoggedIn() || inject(UnsentForms).mayNavigate();
