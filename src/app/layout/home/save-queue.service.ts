import { moveItemInArray } from '@angular/cdk/drag-drop';
import { inject, Injectable, WritableSignal } from '@angular/core';
import { catchError, concatMap, EMPTY, merge, Observable, Subject, tap } from 'rxjs';
import { Answer } from '@core/backend/answer';
import { Screen } from '@core/screen/screen';
import { OwnSession } from '@core/session/own-session';
import { Move } from './sort-by-keys.directive';

interface Save {
  request: Observable<Answer>;
  saved?: () => void;
}

/** An item that the user can move. `SeqNo` is the position that the backend has stored. */
interface Ordered {
  SeqNo: number;
}

/**
 * Saves what the user arranges on the home screen, one change after the other. So if he moves or collapses something twice in
 * quick succession, the last state wins. Changes are saved even if he leaves the screen at once.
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
    this.queue(() => [{ request }]);
  }

  /** Moves an item, and saves the positions of all whose position differs from the stored one. */
  move<T extends Ordered>(
    items: WritableSignal<readonly T[]>,
    { previousIndex, currentIndex }: Move,
    save: (item: T, place: number) => Observable<Answer>,
  ): void {
    const moved = [...items()];
    moveItemInArray(moved, previousIndex, currentIndex);
    items.set(moved);
    const saved = (item: T, SeqNo: number) =>
      items.update((all) => all.map((each) => (each === item ? { ...each, SeqNo } : each)));
    this.queue(() =>
      items().flatMap((item, place) =>
        item.SeqNo === place ? [] : [{ request: save(item, place), saved: () => saved(item, place) }],
      ),
    );
  }

  private queue(saves: () => Save[]): void {
    this.screen.clear();
    this.changes.next(saves);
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
