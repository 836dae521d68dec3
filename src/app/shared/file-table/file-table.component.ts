import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { Column } from '../table/table-column';
import { TableSettings } from '../table/table-settings';
import { TableComponent } from '../table/table.component';

/** A stored file, with its author and date if they are known. */
export interface StoredFile {
  name: string;
  by?: string | null;
  at?: string | null;
}

/**
 * A table of a record's files, ten on each page. Emits the file that the user clicks:
 *
 *     <file-table [files]="files()" (open)="download($event)" />
 */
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
    // Cards show a caption on each line, so the icon needs one there.
    cards: [...this.about, { ...this.download, caption: 'APP.DOWNLOAD' }],
    search: false,
    pages: { hits: 10, sizes: [10, 25, 50, 100] },
  };
}
