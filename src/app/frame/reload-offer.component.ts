import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { UnsentForms } from '@core/screen/unsent';
import { Session } from '@core/session/session.service';
import { fileIsMissing } from '@core/startup/missing-files';
import { TranslatePipe } from '@core/texts/translate.pipe';

/**
 * Tells the user why the page can't go on, and offers to leave it: the session has ended, or a file of the portal couldn't be
 * loaded. That doesn't happen by itself, because there may be something to save or copy first.
 */
@Component({
  selector: 'reload-offer',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (session.lost() && !unsent.question()) {
      <div class="alert alert-warning" role="alert">
        <p>{{ 'APP.MESSAGES.SESSION_LOST' | translate }}</p>
        <button type="button" class="btn btn-primary btn-sm" (click)="session.close()">
          {{ 'LOGIN.LOGIN_ENTER' | translate }}
        </button>
      </div>
    } @else if (shown()) {
      <div class="alert alert-warning" role="alert">
        <p>{{ 'APP.MESSAGES.RELOAD_OFFER' | translate }}</p>
        <button type="button" class="btn btn-primary btn-sm me-2" (click)="reload()">
          {{ 'APP.MESSAGES.RELOAD' | translate }}
        </button>
        <button type="button" class="btn btn-secondary btn-sm" (click)="shown.set(false)">
          {{ 'APP.CLOSE' | translate }}
        </button>
      </div>
    }
  `,
  styles: `
    .alert {
      position: fixed;
      z-index: 1090;
      inset: calc(var(--zv-navbar-height) + var(--zv-space-2)) var(--zv-space-4) auto;
      max-width: 36rem;
      margin: 0 auto;
      box-shadow: var(--zv-shadow-raised);
    }
  `,
})
export class ReloadOfferComponent {
  protected readonly session = inject(Session);
  /** Its question must not be covered. */
  protected readonly unsent = inject(UnsentForms);
  protected readonly shown = fileIsMissing;

  protected reload(): void {
    location.reload();
  }
}
