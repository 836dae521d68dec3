import { inject } from '@angular/core';
import { CanActivateFn, CanDeactivateFn, Router } from '@angular/router';
import { ADDRESS } from '@core/addresses';
import { UnsentForms } from '@core/screen/unsent';
import { OwnSession } from '@core/session/own-session';
import { UserLoader } from '@core/session/user-loader.service';
import { Session } from '@core/session/session.service';
import { UserProfileService } from '@core/session/user-profile.service';
import { AppService } from '@core/backend/app.service';
import { local, session as handOffs } from '@core/storage/storage';

/** The path of an address, without its query and without parameters after a ";", which anybody can add. */
const pathOf = (url: string): string => url.split(/[?;]/)[0];

/**
 * Only lets signed-in users pass. Others are sent to the sign-in, and come back afterwards. This guard must answer
 * synchronously: only then does the router skip the next guards after a refusal, and these would end a session that doesn't
 * exist.
 */
export const authGuard: CanActivateFn = (_, { url }) => {
  const session = inject(Session);
  // While somebody still chooses his role, there is a token already.
  const signedIn = session.isLoggedIn() && (session.accessTransaction() || !!local.get('roleID'));
  if (signedIn) inject(OwnSession).resume();
  if (session.accessTransaction()) return true;
  if (!signedIn) {
    handOffs.set('loginUrl', url);
    return inject(Router).createUrlTree(['/login']);
  }
  // After a reload of the page the profile must be loaded again, but the screen doesn't wait for it. Only a rejected request
  // ends the session, not a lost connection.
  inject(UserLoader)
    .profile()
    .subscribe({ error: ({ status }) => status === 401 && session.endLost() });
  return true;
};

/** Only opens screens that the backend allows this user. */
export const transactionGuard: CanActivateFn = (_, { url }) => {
  const session = inject(Session);
  if (session.accessTransaction()) return true;
  const asked = inject(AppService).getTransactionByUrl(`/#${pathOf(url)}`);
  return session.admits(asked, ({ value, errors }) => !!value?.[0]?.ZV_AppTrx_ID || session.turnAway(errors));
};

/** Updates the app's parameters before a document screen opens. The workflow inbox needs one of them. */
export const workflowGuard: CanActivateFn = (_, { url }) => {
  const session = inject(Session);
  const profile = inject(UserProfileService);
  const allowed = () => !pathOf(url).includes(ADDRESS.inbox) || profile.hasParameter('ALLOWWORKFLOW');
  const asked = inject(UserLoader).freshParameters;
  return session.admits(asked, ({ value, errors }) => (!!value && allowed()) || session.turnAway(errors));
};

/** Asks before something typed is lost. Signing out isn't delayed. */
export const unsentGuard: CanDeactivateFn<unknown> = async () => {
  const session = inject(Session);
  if (inject(OwnSession).isTaken() && !(await inject(UnsentForms).agrees())) return false;
  if (!session.lost()) return true;
  session.close();
  return false;
};
