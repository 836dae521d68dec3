import { ChangeDetectionStrategy, Component } from '@angular/core';
import { fileIsMissing } from '@core/startup/missing-files';
import { TranslatePipe } from '@core/texts/translate.pipe';

/**
 * Tells the user that a file of the portal couldn't be loaded, and offers to reload the page. It doesn't reload by itself,
 * because there may be something to save first.
 */
@Component({
  selector: 'reload-offer',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (shown()) {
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
  protected readonly shown = fileIsMissing;

  protected reload(): void {
    location.reload();
  }
}
