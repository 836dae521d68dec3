import { defaultIfEmpty, map, Observable } from 'rxjs';
import { Note } from '@core/backend/app-records';
import { Answer } from '@core/backend/answer';
import { AppService } from '@core/backend/app.service';
import { mergeAnswers } from '@core/screen/merge-answers';

/** Marks notes as read, all at once. One answer for them together, also when there is nothing to mark. */
export const markRead = (app: AppService, notes: readonly Note[]): Observable<Partial<Answer>> =>
  app.readAllNotifications(notes).pipe(map(mergeAnswers), defaultIfEmpty({}));
