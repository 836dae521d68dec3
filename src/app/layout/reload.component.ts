import { ChangeDetectionStrategy, Component, DestroyRef, inject, OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, NavigationEnd, Router } from '@angular/router';
import { ADDRESS } from '@core/addresses';
import { UserLoader } from '@core/session/user-loader.service';
import { session } from '@core/storage/storage';
import { catchError, filter, map, Observable, of, startWith, switchMap } from 'rxjs';

/**
 * Immediately opens the address in its parameter. Because of this detour the router rebuilds the screen and runs its guards
 * again, even if it was already open.
 */
@Component({
  selector: 'reload',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
})
export class ReloadComponent implements OnInit {
  private readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute);
  private readonly loader = inject(UserLoader);
  private readonly destroyed = inject(DestroyRef);

  ngOnInit(): void {
    // If this route is entered again before the screen has opened, the router reuses this component.
    const targets = this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      startWith(null),
      switchMap(() => this.target()),
      takeUntilDestroyed(this.destroyed),
    );
    // Replaces this route in the history, because going back to it would only lead forward again. Anybody can write this route
    // into a link, so it opens only screens: the sign-in address could sign the reader in as somebody else.
    targets.subscribe((url) =>
      this.router.navigateByUrl(url?.startsWith('/app/') ? url : ADDRESS.home, { replaceUrl: true }),
    );
  }

  private target(): Observable<string | null> {
    const url = this.route.snapshot.paramMap.get('url');
    if (url !== ADDRESS.maintenance) return of(url);
    // The menu tells whether the maintenance is over, so it is loaded first.
    return this.loader.menu.pipe(
      catchError(() => of(null)),
      map(() => session.get('reloadPreviousUrl')),
    );
  }
}
