/*
 * Lets the user choose an image, previews it and hands it to the picture object from the parent,
 * which does the sending. That object's sending state disables the file field and replaces the
 * buttons, and its callback closes the dialog at the end.
 */
import { ChangeDetectionStrategy, Component, computed, input, signal, viewChild } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { FileUploadComponent } from '@shared/file-upload/file-upload.component';
import { LoadingComponent } from '@shared/loading/loading.component';
import { ModalComponent } from '@shared/modal/modal.component';
import { OwnPicture, pictureAddress } from './own-picture';

/** The dialog for choosing a new picture. Escape only hides it, so the chosen file is still there when it is opened again. */
@Component({
  selector: 'picture-dialog',
  imports: [FileUploadComponent, LoadingComponent, ModalComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-modal title="PROFILE.CHANGE_PICTURE">
      <div class="tes-modal-body">
        <img alt="" [src]="preview()" />
        <tes-file-upload
          acceptedFiles="image/*"
          [requiredLabel]="'PROFILE.SELECT_IMAGE' | translate"
          [maxFiles]="1"
          [showThumbnails]="false"
          [showRequiredError]="missing()"
          [disabled]="picture().sending()"
        />
      </div>
      <div class="tes-modal-footer">
        @if (picture().sending()) {
          <tes-loading />
        } @else {
          <button type="button" class="btn btn-secondary" (click)="close()">{{ 'APP.CANCEL' | translate }}</button>
          <button type="button" class="btn btn-primary" (click)="send()">{{ 'APP.SEND' | translate }}</button>
        }
      </div>
    </tes-modal>
  `,
  styles: `
    img {
      display: block;
      width: 200px;
      height: 200px;
      margin: 0 auto var(--zv-space-4);
      border-radius: 50%;
      object-fit: cover;
    }
  `,
})
export class PictureDialogComponent {
  private readonly modal = viewChild.required(ModalComponent);
  /**
   * Undefined until the view has been created, so the preview, which is computed during the first
   * rendering, has to allow for that.
   */
  private readonly upload = viewChild(FileUploadComponent);

  readonly picture = input.required<OwnPicture>();

  protected readonly missing = signal(false);
  protected readonly preview = computed(() => {
    // Without a file, or with an invalid one, the preview falls back to the current picture. An
    // empty but valid list also ends there, because its first element is undefined.
    const chosen = this.upload()?.isValid() && this.upload()?.files()[0];
    return chosen ? pictureAddress(chosen.Attachment_Data) : this.picture().address();
  });

  show(): void {
    this.modal().show();
  }

  protected send(): void {
    const upload = this.upload()!;
    // Only a missing file raises the error for a required field. An invalid file just isn't sent,
    // and the dialog stays open.
    this.missing.set(!upload.hasFiles());
    // The content may still be loading, so the picture object gets an observable to wait for. The
    // dialog closes after a failure too, leaving any message to the screen.
    if (upload.hasFiles() && upload.isValid()) this.picture().change(upload.whenRead(), () => this.close());
  }

  /**
   * Serves both the cancel button and the end of sending. Hiding alone would keep the file, so the
   * error mark and the choice are reset separately.
   */
  protected close(): void {
    this.modal().hide();
    this.missing.set(false);
    this.upload()?.clear();
  }
}
