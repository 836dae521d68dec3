import { map } from 'rxjs';
import { Note } from '@core/backend/app-records';
import { AppService } from '@core/backend/app.service';
import { Screen } from '@core/screen/screen';

/**
 * Marks notes as read and then reloads the list, even if some requests failed. Errors are shown after that, because reloading
 * clears the alert panel.
 */
export function markRead(screen: Screen, app: AppService, notes: readonly Note[], reload: () => void): void {
  const outcome = app
    .readAllNotifications(notes)
    .pipe(map(({ errors, failures }) => ({ value: { errors, failures } })));
  screen.send('read all', outcome, ({ value: { errors, failures } }) => {
    reload();
    screen.verifyErrors({ errors });
    failures.forEach((failure) => screen.buildHttpError(failure));
  });
}
