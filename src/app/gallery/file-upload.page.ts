/*
 * Shows the file upload with several limits: three attachments, one workbook, pictures, and
 * disabled. The template reads validity and the chosen files straight from the components through
 * their references, so the page keeps no copy of them. The workbook's upload turns the Base64
 * conversion off, and its output copes with an empty list by showing no name.
 */
import { JsonPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { FileUploadComponent } from '@shared/file-upload/file-upload.component';
import { GalleryStateComponent } from './state.component';

@Component({
  imports: [FileUploadComponent, GalleryStateComponent, JsonPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h1>File upload</h1>
    <gallery-state name="Attachments">
      <tes-file-upload #upload [maxFiles]="3" [showRequiredError]="checked()" />
      <output class="form-text d-block">valid: {{ upload.isValid() }}, {{ upload.files() | json }}</output>
      <button type="button" class="btn btn-primary me-2" (click)="checked.set(true)">Check</button>
      <button type="button" class="btn btn-secondary" (click)="upload.clear()">Clear</button>
    </gallery-state>
    <gallery-state name="One workbook, as it is">
      <tes-file-upload #workbook acceptedFiles=".xls,.xlsx" [maxFiles]="1" [convertToBase64]="false" />
      <output class="form-text d-block">valid: {{ workbook.isValid() }}, {{ workbook.files()[0]?.name }}</output>
    </gallery-state>
    <gallery-state name="Pictures">
      <tes-file-upload acceptedFiles="image/*" selectLabel="A picture of you" />
    </gallery-state>
    <gallery-state name="Disabled"><tes-file-upload disabled /></gallery-state>
  `,
})
export default class FileUploadPage {
  /**
   * Set by Check and never reset here. Clear empties the upload but leaves the flag on, so the
   * required error can show again right after it.
   */
  protected readonly checked = signal(false);
}
