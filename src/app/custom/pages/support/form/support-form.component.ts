import { ChangeDetectionStrategy, Component, computed, input, output, viewChild } from '@angular/core';
import { ServiceMessage } from '@core/backend/answer';
import { Transaction } from '../desk';
import { NewTicketComponent } from './new-ticket/new-ticket.component';
import { ShownTicketComponent } from './shown-ticket/shown-ticket.component';

/** The ticket form of both desks, for creating, reading and changing a ticket. */
@Component({
  selector: 'csform',
  imports: [NewTicketComponent, ShownTicketComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let mode = transaction();
    @if (mode === 'create') {
      <new-ticket />
    } @else {
      <shown-ticket
        [transaction]="mode"
        [guid]="guid()!"
        [contractReference]="contractReference()"
        (modifyId)="modifyId.emit($event)"
        (showAndRefreshTable)="showAndRefreshTable.emit($event)"
        (confirmed)="confirmed.emit()"
      />
    }
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class SupportFormComponent {
  readonly transaction = input.required<Transaction>();
  /** The shown ticket's Guid, or its number. */
  readonly guid = input<string | null>();
  readonly contractReference = input<string | null>();

  readonly modifyId = output<string>();
  readonly showAndRefreshTable = output<ServiceMessage[]>();
  readonly confirmed = output<void>();

  private readonly shown = viewChild(ShownTicketComponent);
  /** True while a change to the ticket is being sent. Its outcome can be shown only as long as the form stays open. */
  readonly sending = computed(() => this.shown()?.sending() ?? false);
}
