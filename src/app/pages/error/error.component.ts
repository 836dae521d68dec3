/*
 * Shows a 404 message and, on request, the support's contact data in its place. One signal chooses
 * between the two views, and the buttons in the template switch it back and forth. Angular creates
 * the chosen branch anew at each switch, so the contact data doesn't exist until the user asks for
 * help.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { FocusOnShowDirective } from '@shared/focus/focus-on-show.directive';
import { LonePageComponent } from '@shared/lone-page/lone-page.component';
import { HelpContactComponent } from '../help/help-contact.component';

/** The page for addresses that don't belong to any screen. */
@Component({
  selector: 'error',
  imports: [FocusOnShowDirective, HelpContactComponent, LonePageComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'error-page app' },
  template: `
    <lone-page>
      @if (showSupport()) {
        <div class="lone-card">
          <help-contact focusOnShow tabindex="-1" [inLogin]="true" />
          <button type="button" class="btn btn-primary" (click)="showSupport.set(false)">
            {{ 'APP.BACK' | translate }}
          </button>
        </div>
      } @else {
        <div class="not-found">
          <i class="far fa-meh" aria-hidden="true"></i>
          <h1>404</h1>
          <p>{{ 'APP.MESSAGES.PAGE_NOT_FOUND' | translate }}</p>
          <button type="button" class="btn btn-link" (click)="showSupport.set(true)">
            {{ 'APP.HELP.NEED_HELP' | translate }}
          </button>
        </div>
      }
    </lone-page>
  `,
  styles: `
    .not-found {
      text-align: center;
    }

    i {
      color: var(--zv-primary);
      font-size: 4rem;
    }

    h1 {
      margin: var(--zv-space-3) 0 0;
      font-size: 4.5rem;
      line-height: 1.1;
    }

    p {
      color: var(--zv-text-soft);
      font-size: 1.125rem;
    }
  `,
})
export class ErrorComponent {
  /**
   * False at first, so the page opens with the 404 message. In the other view, `tabindex="-1"`
   * lets code focus the contact data without making it a tab stop.
   */
  protected readonly showSupport = signal(false);
}
