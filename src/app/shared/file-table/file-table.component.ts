import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { DateFormatPipe } from '../format/date-format.pipe';
import { TableComponent } from '../table/table.component';
import { TableColumn } from '../table/table-column';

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
  template: `
    <tes-table
      [disableSearch]="true"
      [data]="rows()"
      [columns]="columns()"
      [selectedHits]="10"
      [mobileSelectedHits]="10"
      [hits]="[10, 25, 50, 100]"
      (clickFunction)="open.emit($event.file)"
    />
  `,
  styles: ':host { display: block; }',
})
export class FileTableComponent<F extends StoredFile> {
  private readonly texts = inject(TextsService);
  private readonly dates = inject(DateFormatPipe);

  readonly files = input.required<readonly F[]>();
  readonly open = output<F>();

  protected readonly rows = computed(() =>
    this.files().map((file) => ({
      file,
      name: file.name,
      by: file.by ?? '',
      at: this.dates.transform(file.at, 'day'),
      at_Timestamp: file.at ? new Date(file.at).getTime() : null,
      icon: { icon: 'fas fa-paperclip', title: this.texts.translateLabel('APP.DOWNLOAD') },
    })),
  );

  protected readonly columns = computed((): TableColumn[] => {
    const known = (member: 'by' | 'at') => this.files().some((file) => file[member]);
    const columns: (TableColumn | false)[] = [
      { Name: this.texts.translateLabel('SYSTEM.ATTACHMENT.FILE_NAME'), Property: 'name', Class: 'bold-cell' },
      known('by') && { Name: this.texts.translateLabel('SYSTEM.ATTACHMENT.CREATED_BY'), Property: 'by' },
      known('at') && { Name: this.texts.translateLabel('SYSTEM.ATTACHMENT.CREATED_ON'), Property: 'at', Type: 'date' },
      { Property: 'icon', Width: 48 },
    ];
    return columns.filter((column) => column !== false);
  });
}
