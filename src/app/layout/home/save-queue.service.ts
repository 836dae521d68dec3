import { inject, Injectable } from '@angular/core';
import { catchError, concatMap, EMPTY, merge, Observable, Subject, tap } from 'rxjs';
import { Answer } from '@core/backend/answer';
import { Screen } from '@core/screen/screen';
import { OwnSession } from '@core/session/own-session';

interface Save {
  request: Observable<Answer>;
  saved?: () => void;
}

/** Something that the user has put in order, with the place that the backend knows. */
interface Ordered {
  SeqNo: number;
}

/**
 * Stores what the user arranges, one change after the other: whoever moves or folds something twice in a moment finds it
 * the next time as he left it. A change is stored even when the screen is left at once.
 */
@Injectable()
export class SaveQueue {
  private readonly screen = inject(Screen);
  private readonly session = inject(OwnSession);
  private readonly changes = new Subject<() => Save[]>();

  constructor() {
    this.changes.pipe(concatMap((saves) => merge(...saves().map((save) => this.carryOut(save))))).subscribe();
  }

  add(request: Observable<Answer>): void {
    this.changes.next(() => [{ request }]);
  }

  /** Stores the places of those items that stand elsewhere than the backend knows. */
  addOrder<T extends Ordered>(
    items: () => readonly T[],
    save: (item: T, place: number) => Observable<Answer>,
    saved: (item: T, place: number) => void,
  ): void {
    this.changes.next(() =>
      items().flatMap((item, place) =>
        item.SeqNo === place ? [] : [{ request: save(item, place), saved: () => saved(item, place) }],
      ),
    );
  }

  private carryOut({ request, saved }: Save): Observable<unknown> {
    return this.session.carryOut(request).pipe(
      tap((answer) => this.screen.verifyErrors(answer) && saved?.()),
      catchError((failure) => {
        this.screen.buildHttpError(failure);
        return EMPTY;
      }),
    );
  }
}
