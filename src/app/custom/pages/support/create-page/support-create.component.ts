/*
 * Shows the form for a new ticket below a title with links to the desk's display and change pages.
 * It must be created where `TICKET_DESK` is provided, because injecting the desk fails otherwise.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { MenuService } from '@core/session/menu.service';
import { PageTitleComponent } from '@shared/page-title/page-title.component';
import { TICKET_DESK } from '../desk';
import { NewTicketComponent } from '../form/new-ticket/new-ticket.component';

@Component({
  selector: '[createcomponent]',
  imports: [NewTicketComponent, PageTitleComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-page-title [otherPages]="otherPages()" />
    <csform />
  `,
  styles: `
    csform {
      max-width: var(--zv-form-width);
    }
  `,
})
export class SupportCreateComponent {
  private readonly menu = inject(MenuService);
  private readonly pages = inject(TICKET_DESK).pages;
  /**
   * Being computed, the links are worked out again when a signal read by `otherPages` changes.
   */
  protected readonly otherPages = computed(() =>
    this.menu.otherPages(
      { menuUU: this.pages.display.menu, icon: 'fas fa-search' },
      { menuUU: this.pages.change.menu, icon: 'fas fa-pencil-alt' },
    ),
  );
}
