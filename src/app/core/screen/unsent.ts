import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import { OwnSession } from '../session/own-session';
import { TextKey } from '../texts/dictionaries';

/** What would be lost: the texts of the question, or none if nothing would. */
type Losses = () => readonly TextKey[];

interface Question {
  losses: Losses;
  answer: (agreed: boolean) => void;
}

/**
 * Knows which forms hold something that the backend doesn't have, and asks before that is lost. Forms are added by
 * `holdUnsent`. `unsent-question` shows the question, once for all screens.
 */
@Injectable({ providedIn: 'root' })
export class UnsentForms {
  private readonly own = inject(OwnSession);
  private readonly forms = signal<readonly { holds: () => boolean; question: TextKey }[]>([]);
  /** The question that waits for the user's answer. Until then, the current screen stays visible. */
  readonly question = signal<Question | null>(null);

  /** Adds a form, and returns a function that removes it. */
  add(holds: () => boolean, question: TextKey = 'APP.UNSENT'): () => void {
    const form = { holds, question };
    this.forms.update((forms) => [...forms, form]);
    return () => this.forms.update((forms) => forms.filter((other) => other !== form));
  }

  /** Whether leaving the current screen would lose something. */
  holding(): boolean {
    return this.typed().length > 0;
  }

  /** What closing the window or signing out would lose: typed text, and what is still being sent. */
  readonly atTheEnd: Losses = () => [
    ...(this.own.hasUnfinished() ? (['LOGIN.UNFINISHED'] as const) : []),
    ...this.typed(),
  ];

  private readonly typed: Losses = () => [
    ...new Set(this.forms().flatMap(({ holds, question }) => (holds() ? question : []))),
  ];

  /** Call this around everything that closes a form. It goes on at once if nothing is lost, otherwise if the user agrees. */
  leave(goOn: () => void, losses = this.typed): void {
    if (losses().length) void this.agrees(losses).then((agreed) => agreed && goOn());
    else goOn();
  }

  /** Asks the user if something would be lost. A second question takes the place of the first, which then counts as refused. */
  async agrees(losses = this.typed): Promise<boolean> {
    this.question()?.answer(false);
    if (!losses().length) return true;
    return new Promise((resolve) => {
      const answer = (agreed: boolean) => {
        this.question.set(null);
        resolve(agreed);
      };
      this.question.set({ losses, answer });
    });
  }
}

/**
 * Tells that a form may hold something unsent, for as long as the calling component or state object exists. What the form itself
 * is saving isn't unsent, as the save goes on, and its outcome is told wherever the user is by then. Other saves of the screen
 * don't count, as they don't take the form's entries along:
 *
 *     holdUnsent(() => !this.screen.sending('save') && this.form.unsent());
 *
 * `question` replaces the usual text of the question.
 */
export function holdUnsent(holds: () => boolean, question?: TextKey): void {
  inject(DestroyRef).onDestroy(inject(UnsentForms).add(holds, question));
}
