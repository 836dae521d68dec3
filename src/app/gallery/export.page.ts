/*
 * Has spreadsheets and PDFs made from sample data and from parts of the page itself. The buttons
 * pass a row count or an element id to the two methods, which build the column list or the list of
 * contents and leave the work to the export service. A status line shows for as long as the
 * downloads service reports that a file is being prepared.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Downloads } from '@core/backend/downloads.service';
import { FileExportService } from '@shared/file-export/file-export.service';
import { SelectComponent } from '@shared/select/select.component';
import { GalleryStateComponent } from './state.component';
import { tickets } from './table-rows';

@Component({
  imports: [GalleryStateComponent, SelectComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h1>Files made on the device</h1>
    <gallery-state name="Spreadsheet">
      <button type="button" class="btn btn-primary" (click)="sheet(20)">20 rows</button>
      <button type="button" class="btn btn-outline-primary ms-2" (click)="sheet(10000)">10,000 rows</button>
    </gallery-state>
    @if (downloads.preparing()) {
      <p role="status">Preparing the file</p>
    }
    <gallery-state name="PDF of parts of the page">
      <fieldset id="first-part" class="p-2" disabled>
        <legend>Movement</legend>
        <label for="reason">Reason</label>
        <input id="reason" class="form-control mb-2" value="Promotion to senior consultant" />
        <label for="unit">Unit</label>
        <tes-select id="unit" type="single" [data]="units" optionDisplay="name" optionValue="id" [model]="2" />
      </fieldset>
      <p id="second-part" class="p-2">To be signed by the manager: ______________________</p>
      <button type="button" class="btn btn-primary" (click)="pdf('second-part')">PDF</button>
      <button type="button" class="btn btn-outline-danger ms-2" (click)="pdf('missing')">PDF that fails</button>
    </gallery-state>
  `,
})
export default class ExportPage {
  protected readonly downloads = inject(Downloads);
  private readonly files = inject(FileExportService);
  /**
   * The select in the template has the model 2, so it shows São Paulo. The PDF therefore has a
   * chosen option to render, next to a filled text field.
   */
  protected readonly units = [
    { id: 1, name: 'Porto' },
    { id: 2, name: 'São Paulo' },
  ];

  /**
   * Four columns of different kinds are followed by 26 that repeat the subject, 30 in all. With
   * 10,000 rows that makes 300,000 cells, enough to make the preparation noticeable. The constant
   * assertion keeps the property name a literal, which a computed array would otherwise widen to
   * string.
   */
  protected sheet(count: number): void {
    this.files.exportToExcel('tickets', tickets(count), [
      { title: 'Ticket', property: 'Number' },
      { title: 'State', property: 'State' },
      { title: 'Opened on', property: 'Opened', type: 'D' },
      { title: 'Cost', property: 'Cost', type: 'M' },
      ...Array.from({ length: 26 }, (_, i) => ({ title: `Subject ${i}`, property: 'Subject' as const })),
    ]);
  }

  /**
   * Contents are named by element id, so the ids in the template must match the ones used here.
   * The first part is fixed and the second begins a new page. The id missing belongs to no element
   * of this template, which is how the failing button gets its failure.
   */
  protected pdf(second: string): void {
    this.files.exportToPdf({
      fileName: 'movement',
      leftMargin: 20,
      content: [{ content: 'first-part' }, { content: second, breakPage: true }],
    });
  }
}
