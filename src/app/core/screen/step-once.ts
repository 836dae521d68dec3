import { concatMap, Observable, of, tap } from 'rxjs';
import { Answer, hasErrors } from '../backend/answer';
import { mayHaveHappened } from '../backend/failure';
import { injectSaveChanges } from './save-changes';
import { Screen } from './screen';

/** Something that the backend does only once and that can't be undone, such as a payment. */
interface Step<Stored> {
  /** Name of the request, for `screen.sending(name)`. */
  name: string;
  /** Id of the record that the step is about. */
  record: unknown;
  /** What the user has decided, if there is more than one choice. */
  decision?: unknown;
  send: Observable<Answer>;
  /** Reads the data that tells whether the step was carried out. */
  look: Observable<Answer<Stored>>;
  isTaken: (stored: Stored) => boolean;
  /**
   * Says why the step isn't sent after all, if what is stored differs from what the user has decided on. With it, the portal
   * always looks before it sends.
   */
  objection?: (stored: Stored) => string | null;
  /**
   * Called when the step was carried out. The answer is empty if that only became known by `look`, because the original one got
   * lost.
   */
  done: (answer: Answer) => void;
  /** Called when the step was refused, perhaps because the screen's data is out of date. The reason is already shown. */
  refused?: () => void;
}

const EMPTY: Answer = { value: null };

/**
 * Carries out steps that can't be undone, each only once. If an answer gets lost, it asks the backend whether the step was
 * carried out. As long as that isn't clear, the next attempt asks again before it sends anything.
 */
export class StepOnce {
  /** Ids of the records for which it isn't known whether the step was carried out, each with the decision that was sent. */
  private readonly doubtful = new Map<unknown, unknown>();
  private readonly saveChanges = injectSaveChanges();

  constructor(private readonly screen: Screen) {}

  take<Stored>({ name, record, decision, send, look, isTaken, objection, done, refused }: Step<Stored>): void {
    const { screen, doubtful } = this;
    const isDoubtful = () => doubtful.has(record) && doubtful.get(record) === decision;
    const finish = (answer: Answer) => {
      doubtful.delete(record);
      done(answer);
    };
    const sent = send.pipe(tap({ error: (reason) => mayHaveHappened(reason) && doubtful.set(record, decision) }));
    const sentIfAgreed = (stored: Stored): Observable<Answer> => {
      const message = objection?.(stored);
      if (message) return of({ value: null, errors: [{ message }] });
      // If another decision was faster, no later look can tell that this one was carried out.
      return isTaken(stored) ? send : sent;
    };
    const sentIfNeeded = look.pipe(
      concatMap((answer): Observable<Answer> => {
        if (hasErrors(answer)) return of(answer);
        return isTaken(answer.value) ? of(EMPTY) : sentIfAgreed(answer.value);
      }),
    );
    let isRead = !objection;
    const firstLook = look.pipe(tap((answer) => (isRead = !hasErrors(answer))));
    const first = objection ? this.saveChanges(firstLook, sentIfAgreed) : sent;
    screen.send(name, isDoubtful() ? sentIfNeeded : first, finish, {
      failed: (reason) => {
        // If the portal couldn't even look, the screen stays as it is, and the user can try again.
        if (!isDoubtful()) return isRead && !mayHaveHappened(reason) ? refused?.() : undefined;
        const found = ({ value }: Answer<Stored>) => {
          if (!isTaken(value)) return mayHaveHappened(reason) || refused?.();
          screen.clear();
          finish(EMPTY);
        };
        screen.run(name, look, found, { failed: () => screen.tell('warning', 'APP.MESSAGES.STEP_UNCONFIRMED') });
      },
    });
  }
}
