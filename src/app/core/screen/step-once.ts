import { concatMap, Observable, of, tap } from 'rxjs';
import { Answer, hasErrors } from '../backend/answer';
import { mayHaveHappened } from '../backend/failure';
import { Screen } from './screen';

/** Something that the backend does once and for all, such as a payment. */
interface Step<Stored> {
  /** The name of its requests: `screen.sending(name)`. */
  name: string;
  /** The id of the record that it is about. */
  record: unknown;
  send: Observable<Answer>;
  /** Reads what tells whether the step has been taken. */
  look: Observable<Answer<Stored>>;
  isTaken: (stored: Stored) => boolean;
  /** The step has been taken. After a lost answer the reading has said so, and the answer given here is empty. */
  done: (answer: Answer) => void;
  /** The backend has refused, perhaps because what the screen shows is out of date. */
  refused?: () => void;
}

const EMPTY: Answer = { value: null };

/**
 * Takes steps that can't be undone. When an answer gets lost, the backend is asked whether the step was taken. Where it can't
 * tell, or may still be at work, the next attempt asks again before it sends anything.
 */
export class StepOnce {
  /** The records for which nobody knows whether the step was taken. */
  private readonly doubtful = new Set<unknown>();

  constructor(private readonly screen: Screen) {}

  take<Stored>({ name, record, send, look, isTaken, done, refused }: Step<Stored>): void {
    const { screen, doubtful } = this;
    const finish = (answer: Answer) => {
      doubtful.delete(record);
      done(answer);
    };
    const sent = send.pipe(tap({ error: (reason) => mayHaveHappened(reason) && doubtful.add(record) }));
    const sentIfNeeded = look.pipe(
      concatMap((answer): Observable<Answer> => {
        if (hasErrors(answer)) return of(answer);
        return isTaken(answer.value) ? of(EMPTY) : sent;
      }),
    );
    const found = ({ value }: Answer<Stored>) => {
      if (!isTaken(value)) return;
      screen.clear();
      finish(EMPTY);
    };
    screen.send(name, doubtful.has(record) ? sentIfNeeded : sent, finish, {
      failed: () => {
        if (!doubtful.has(record)) return refused?.();
        screen.run(name, look, found, { failed: () => screen.tell('warning', 'APP.MESSAGES.STEP_UNCONFIRMED') });
      },
    });
  }
}
