/*
 * Shows the support's contact data under a page title and starts loading the user's profile,
 * without waiting for it.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { PageTitleComponent } from '@shared/page-title/page-title.component';
import { HelpContactComponent } from './help-contact.component';
import { loadUser } from './known-user';

/** The help screen, with contact data and further information. */
@Component({
  selector: '[help]',
  imports: [HelpContactComponent, PageTitleComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-page-title title="APP.HELP.HELP_TITLE" navigation="APP.HELP.HELP_NAVIGATION" [showFavourite]="false" />
    <div class="card card-body"><help-contact [inLogin]="false" /></div>
  `,
})
export class HelpComponent {
  constructor() {
    // Must be called during construction, because `loadUser` uses `inject` and ties its
    // subscription to this component.
    loadUser();
  }
}
