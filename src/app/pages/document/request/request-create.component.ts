/*
 * Shows the form for a new request under a title with links to the other request pages. The form
 * is replaced, not updated, when the address changes, since RequestChoices reads the address only
 * once.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { MenuService } from '@core/session/menu.service';
import { PageTitleComponent } from '@shared/page-title/page-title.component';
import { NewRequestComponent } from './new-request/new-request.component';
import { requestPages } from './request-pages';

@Component({
  selector: '[requestcreate]',
  imports: [NewRequestComponent, PageTitleComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-page-title [otherPages]="otherPages" />
    <!-- Builds a new form when the address changes, because other menu entries open this page with other values. -->
    @for (address of [address()]; track address) {
      <rqform />
    }
  `,
  styles: `
    rqform {
      max-width: var(--zv-form-width);
    }
  `,
})
export class RequestCreateComponent {
  /**
   * The template tracks this object itself. A new map is a new key, so the old form is destroyed
   * and another one created.
   */
  protected readonly address = toSignal(inject(ActivatedRoute).queryParamMap);
  protected readonly otherPages = inject(MenuService).otherPages(requestPages.display, requestPages.change);
}
