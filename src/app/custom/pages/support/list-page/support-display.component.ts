import { ChangeDetectionStrategy, Component } from '@angular/core';
import { PAGE_MODE, TicketsPageComponent } from './tickets-page.component';

/** The page for finding and reading tickets. Reports open their tickets here. */
@Component({
  selector: '[displaycomponent]',
  imports: [TicketsPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [{ provide: PAGE_MODE, useValue: 'display' }],
  template: '<tickets-page />',
})
export class SupportDisplayComponent {}
