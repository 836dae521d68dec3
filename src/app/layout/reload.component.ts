import { ChangeDetectionStrategy, Component, inject, OnInit } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { ADDRESS } from '@core/addresses';
import { UserLoader } from '@core/session/user-loader.service';
import { session } from '@core/storage/storage';
import { catchError, EMPTY, finalize } from 'rxjs';

/** Goes on to the address in its parameter at once: a screen that is entered from here is built anew, its guards asked again. */
@Component({
  selector: 'reload',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
})
export class ReloadComponent implements OnInit {
  private readonly router = inject(Router);
  private readonly loader = inject(UserLoader);
  private readonly url: string | undefined = inject(ActivatedRoute).snapshot.params['url'];

  ngOnInit(): void {
    if (this.url !== ADDRESS.maintenance) return this.goOn(this.url);
    // Whether the maintenance is over stands in the menu.
    this.loader.menu
      .pipe(
        catchError(() => EMPTY),
        finalize(() => this.goOn(session.get('reloadPreviousUrl'))),
      )
      .subscribe();
  }

  /** Takes this route's place in the history: Back would only lead forward again from here. */
  private goOn(url: string | null | undefined): void {
    this.router.navigateByUrl(url || ADDRESS.home, { replaceUrl: true });
  }
}
