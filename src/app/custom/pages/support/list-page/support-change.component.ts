import { ChangeDetectionStrategy, Component } from '@angular/core';
import { PAGE_MODE, TicketsPageComponent } from './tickets-page.component';

/** The page for finding tickets and working on them. */
@Component({
  selector: '[changecomponent]',
  imports: [TicketsPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [{ provide: PAGE_MODE, useValue: 'change' }],
  template: '<tickets-page />',
})
export class SupportChangeComponent {}
