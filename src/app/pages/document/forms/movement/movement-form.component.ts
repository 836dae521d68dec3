/*
 * Puts the employee movement form on the page and adds a PDF download below its fields, except
 * while the document is still being created. The definition in movement describes fields, checks
 * and storage; DocumentForm is built from it, and form-rows draws the result.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { DownloadComponent } from '@shared/download/download.component';
import { FileExportService } from '@shared/file-export/file-export.service';
import { DocumentForm } from '../document-form';
import { EMBEDDED } from '../embedded-document';
import { FormRowsComponent } from '../form-rows.component';
import { movement } from './movement';

@Component({
  selector: 'employeemovementform',
  hostDirectives: [EMBEDDED],
  imports: [DownloadComponent, FormRowsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <form-rows [document]="document">
      @if (!document.creating()) {
        <tes-download popover="SYSTEM.DOWNLOAD.PDF" (download)="downloadForm()" />
      }
    </form-rows>
  `,
})
export class EmployeeMovementFormComponent {
  private readonly fileExport = inject(FileExportService);

  protected readonly document = new DocumentForm(movement);

  protected downloadForm(): void {
    // Both content names are ids of sections in movement, so they have to change together. Without
    // a chosen employee the file name is undefined.
    this.fileExport.exportToPdf({
      fileName: this.document.form.values().employee?.name,
      leftMargin: 20,
      content: [{ content: 'contentForm' }, { content: 'contentMovement', breakPage: true }],
    });
  }
}
