/*
 * Shows the tickets status report by handing its definition to the general list page.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { List } from '@lists/list';
import { ListPageComponent } from '@lists/list-page.component';
import { ticketsStatus } from './tickets-status-report';

@Component({
  selector: 'ticketsstatus-report',
  imports: [ListPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<list-page [list]="list" />',
})
export class TicketsStatusReportComponent {
  /**
   * Created in a field initializer, where Angular still allows injection.
   */
  protected readonly list = new List(ticketsStatus);
}
