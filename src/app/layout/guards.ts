import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { ADDRESS } from '@core/addresses';
import { OwnSession } from '@core/session/own-session';
import { UserLoader } from '@core/session/user-loader.service';
import { Session } from '@core/session/session.service';
import { UserProfileService } from '@core/session/user-profile.service';
import { Answer } from '@core/backend/answer';
import { AppService } from '@core/backend/app.service';
import { session as handOffs } from '@core/storage/storage';
import { catchError, defaultIfEmpty, map, of } from 'rxjs';

/** An address without its query and without the parameters that anybody can write after a ";". */
const pathOf = (url: string): string => url.split(/[?;]/)[0];

function refuse(session: Session, errors: Answer['errors']): false {
  session.turnAway(errors);
  return false;
}

/**
 * Lets in who is signed in; others sign in first and then come back. It answers at once: only then does the router leave
 * out the guards that follow a refusal, and these would end a session that doesn't exist.
 */
export const authGuard: CanActivateFn = (_, { url }) => {
  const session = inject(Session);
  if (session.isLoggedIn()) inject(OwnSession).resume();
  if (session.accessTransaction()) return true;
  if (!session.isLoggedIn()) {
    handOffs.set('loginUrl', url);
    return inject(Router).createUrlTree(['/login']);
  }
  // After a reload of the page the profile is gone; the screen need not wait for it. Without a network the session stays.
  inject(UserLoader)
    .profile()
    .subscribe({ error: ({ status }) => status === 401 && session.endLost() });
  return true;
};

/** Lets pass to the screens that the backend knows as this user's. */
export const transactionGuard: CanActivateFn = (_, { url }) => {
  const session = inject(Session);
  if (session.accessTransaction()) return true;
  return inject(AppService)
    .getTransactionByUrl(`/#${pathOf(url)}`)
    .pipe(
      map(({ value, errors }) => !!value?.[0]?.ZV_AppTrx_ID || refuse(session, errors)),
      catchError((failure) => of(session.errorGuard(failure))),
      // The session has ended meanwhile.
      defaultIfEmpty(false),
    );
};

/** Brings the app's parameters up to date before a document opens; the workflow inbox needs one of them. */
export const workflowGuard: CanActivateFn = (_, { url }) => {
  const session = inject(Session);
  const profile = inject(UserProfileService);
  const allowed = () => !pathOf(url).includes(ADDRESS.inbox) || profile.hasParameter('ALLOWWORKFLOW');
  return inject(UserLoader).freshParameters.pipe(
    map(({ value, errors }) => (!!value && allowed()) || refuse(session, errors)),
    catchError((failure) => of(session.errorGuard(failure))),
    // The session has ended meanwhile.
    defaultIfEmpty(false),
  );
};
