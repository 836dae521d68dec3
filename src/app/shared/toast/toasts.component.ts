/*
 * Draws the list held by the `Toasts` service and keeps none of its own. A toast is handed back to
 * `close` by its button or when an animation on its element ends. Toasts of the kind `error` don't
 * get the class `passing`, the others do.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { Toasts } from '@core/screen/toasts.service';
import { ServerTextDirective } from '../server-text/server-text.directive';

/** Shows the toasts. It exists only once, outside the screens. */
@Component({
  selector: 'tes-toasts',
  imports: [ServerTextDirective, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'status', 'aria-live': 'polite' },
  template: `
    @for (toast of toasts.shown(); track toast) {
      <div
        class="toast show {{ toast.kind }}"
        [class.passing]="toast.kind !== 'error'"
        (animationend)="toasts.close(toast)"
      >
        <i class="fas {{ icons[toast.kind] }}" aria-hidden="true"></i>
        <div class="text">
          @if (toast.from) {
            <strong>{{ toast.from }}</strong>
          }
          <div [serverText]="toast.text"></div>
        </div>
        <button type="button" class="btn btn-sm btn-link" (click)="toasts.close(toast)">
          {{ 'APP.CLOSE' | translate }}
        </button>
      </div>
    }
  `,
  styleUrl: './toasts.component.scss',
})
export class ToastsComponent {
  protected readonly toasts = inject(Toasts);
  /**
   * The template looks up the icon by `toast.kind`, so a new kind needs an entry here.
   */
  protected readonly icons = { success: 'fa-check-circle', info: 'fa-info-circle', error: 'fa-exclamation-circle' };
}
