import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { TableComponent } from '@shared/table/table.component';
import { TableColumn } from '@shared/table/table-column';
import { LinkedTicket } from '../../ticket';

const indented = {
  icon_class: 'ps-4',
  Object_ID_class: 'ps-4',
  Description_class: 'ps-4',
  User_Status_Description_class: 'ps-4',
};

/** The tickets that one is linked to; those of the second level stand indented below theirs. */
@Component({
  selector: 'linked-tickets',
  imports: [TableComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-table
      [disableSearch]="true"
      [data]="rows()"
      [columns]="columns()"
      [selectedHits]="10"
      [mobileSelectedHits]="10"
      [hits]="[10, 25, 50, 100]"
      (clickFunction)="open.emit($event)"
    />
  `,
  styles: ':host { display: block; }',
})
export class LinkedTicketsComponent {
  private readonly texts = inject(TextsService);

  readonly tickets = input.required<readonly LinkedTicket[]>();
  readonly open = output<LinkedTicket>();

  protected readonly rows = computed(() =>
    this.tickets().map((ticket) => ({
      ...ticket,
      icon: { icon: `${ticket.Icon} refIcon` },
      ...(ticket.Level === 2 ? indented : {}),
    })),
  );

  protected readonly columns = computed((): TableColumn[] => [
    { Property: 'icon', OriginalProperty: 'Icon' },
    { Name: this.texts.translateLabel('SUPPORT.ID'), Property: 'Object_ID', Width: 100 },
    { Name: this.texts.translateLabel('SUPPORT.DESCRIPTION'), Property: 'Description', Class: 'bold-cell' },
    { Name: this.texts.translateLabel('APP.STATUS'), Property: 'User_Status_Description', Width: 184 },
  ]);
}
