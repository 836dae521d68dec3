import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { UserLoader } from '@core/session/user-loader.service';

/** Loads the user's profile. Other screens have a guard for this, but these pages don't. */
export function loadUser(): void {
  inject(UserLoader)
    .profile()
    .pipe(takeUntilDestroyed())
    .subscribe({ error: (failure) => console.error(failure) });
}
