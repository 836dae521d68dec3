import { map } from 'rxjs';
import { Note } from '@core/backend/app-records';
import { AppService } from '@core/backend/app.service';
import { Screen } from '@core/screen/screen';

/**
 * Marks notes as read, and lets the host ask for its list anew, also when some of them have failed. Why they have is told after
 * that: a new list begins with an empty alert panel.
 */
export function markRead(screen: Screen, app: AppService, notes: readonly Note[], reload: () => void): void {
  const outcome = app
    .readAllNotifications(notes)
    .pipe(map(({ errors, failures }) => ({ value: { errors, failures } })));
  screen.clear();
  screen.send('read all', outcome, ({ value: { errors, failures } }) => {
    reload();
    screen.verifyErrors({ errors });
    failures.forEach((failure) => screen.buildHttpError(failure));
  });
}
