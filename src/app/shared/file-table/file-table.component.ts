import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { Column } from '../table/table-column';
import { TableSettings } from '../table/table-settings';
import { TableComponent } from '../table/table.component';

/** A stored file; who put it there, and when, is shown where it is known. */
export interface StoredFile {
  name: string;
  by?: string | null;
  at?: string | null;
}

/** The files of a record, ten at a time. A click asks for one: `<file-table [files]="files()" (open)="download($event)" />`. */
@Component({
  selector: 'file-table',
  imports: [TableComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<tes-table [data]="files()" [settings]="table" (clickFunction)="open.emit($event)" />',
  styles: ':host { display: block; }',
})
export class FileTableComponent<F extends StoredFile> {
  private readonly texts = inject(TextsService);

  readonly files = input.required<readonly F[]>();
  readonly open = output<F>();

  private readonly about: Column<F>[] = [
    { caption: 'SYSTEM.ATTACHMENT.FILE_NAME', field: 'name', class: 'bold-cell' },
    { caption: 'SYSTEM.ATTACHMENT.CREATED_BY', field: 'by', shown: () => this.files().some(({ by }) => by) },
    {
      caption: 'SYSTEM.ATTACHMENT.CREATED_ON',
      field: 'at',
      type: 'day',
      shown: () => this.files().some(({ at }) => at),
    },
  ];
  private readonly download: Column<F> = {
    width: 48,
    text: () => ({ icon: 'fas fa-paperclip', title: this.texts.translateLabel('APP.DOWNLOAD') }),
  };
  protected readonly table: TableSettings<F> = {
    columns: [...this.about, this.download],
    // On a card, the line with the icon has a caption like the others.
    cards: [...this.about, { ...this.download, caption: 'APP.DOWNLOAD' }],
    search: false,
    pages: { hits: 10, sizes: [10, 25, 50, 100] },
  };
}
