import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { UserLoader } from '@core/session/user-loader.service';

/** No guard stands before these pages: after a reload of the page they see to it themselves that the user is known. */
export function loadUser(): void {
  inject(UserLoader)
    .profile()
    .pipe(takeUntilDestroyed())
    .subscribe({ error: (failure) => console.error(failure) });
}
