/*
 * Reads a chosen spreadsheet and shows a remark on missing data, a table of conversion errors or
 * the records as JSON. The file input calls read(), which fills the signals reading and result.
 * The template looks at reading first, then at complete, then at the errors, and prints records
 * only when none of these stands in the way.
 */
import { JsonPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { LoadingComponent } from '@shared/loading/loading.component';
import { ConversionError, SheetDefinition } from '@shared/sheet-import/sheet-definition';
import { SheetImportService } from '@shared/sheet-import/sheet-import.service';
import { TableComponent } from '@shared/table/table.component';
import { TableSettings } from '@shared/table/table-settings';
import { GalleryStateComponent } from './state.component';
import { said } from './table-rows';

/**
 * The name of the sheet is not part of this definition; read() supplies it as the key People.
 */
const people: SheetDefinition = {
  headerRow: 0,
  startRow: 1,
  structure: {
    name: { column: 'Name', type: 'string', required: true },
    'address.city': { column: 'City', type: 'string', domain: ['Porto', 'Recife'] },
    hours: { column: 'Hours', type: 'float' },
  },
};

@Component({
  imports: [GalleryStateComponent, JsonPipe, LoadingComponent, TableComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h1>Spreadsheet import</h1>
    <gallery-state name="A sheet People with Name, City and Hours">
      <input #file type="file" class="form-control mb-3" aria-label="File" (change)="read(file.files![0])" />
      @if (reading()) {
        <tes-loading />
      } @else if (result(); as result) {
        @if (!result.complete) {
          <p>The file holds no sheet "People" with data.</p>
        } @else if (result.errors.length) {
          <tes-table [data]="result.errors" [settings]="table" />
        } @else {
          <pre class="mb-0">{{ result.records | json }}</pre>
        }
      }
    </gallery-state>
  `,
})
export default class ImportPage {
  private readonly sheets = inject(SheetImportService);
  protected readonly reading = signal(false);
  /**
   * Null until a first file has been read. A complete result can still have errors, and then these
   * are shown, not the records.
   */
  protected readonly result = signal<{ complete: boolean; errors: ConversionError[]; records: unknown[] } | null>(null);
  protected readonly table: TableSettings<ConversionError> = {
    columns: [
      { caption: said('Error'), field: 'error' },
      { caption: said('Line'), field: 'line', type: 'number' },
      { caption: said('Column'), field: 'column' },
      { caption: said('Observation'), field: 'observation' },
    ],
    search: false,
  };

  protected async read(file: File): Promise<void> {
    // Set before the wait, so that the loading sign takes the place of an earlier result.
    this.reading.set(true);
    const started = this.sheets.start({ People: people }, await this.sheets.read(file));
    const complete = started.isComplete();
    // Records are asked for only when the import is complete; otherwise the list is empty.
    this.result.set({ complete, records: complete ? started.records('People') : [], errors: started.errors });
    this.reading.set(false);
  }
}
