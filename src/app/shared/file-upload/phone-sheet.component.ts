/*
 * Gets files from the phone through the `media` input and hands each to the parent by the `picked`
 * output. The permission is settled once, when the component starts, independently of `show`,
 * which opens the modal. The three sources all run through `take`, which keeps the signals for
 * progress and a missing file, emits the file and then hides the modal.
 */
import { ChangeDetectionStrategy, Component, input, OnInit, output, signal, viewChild } from '@angular/core';
import { PhoneMedia } from '@core/platform/phone-bridge.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { formatDateFilterCurrentTime } from '@core/values/dates';
import { fileBytes } from '@core/backend/file-content';
import { LoadingComponent } from '../loading/loading.component';
import { ModalComponent } from '../modal/modal.component';

const CAMERA = 'android.permission.CAMERA';
const STORAGE = ['android.permission.READ_EXTERNAL_STORAGE', 'android.permission.WRITE_EXTERNAL_STORAGE'];
const PICTURE_QUALITY = 25;
const FILE_NOT_FOUND = 1;

/** Lets users of the Android app choose where a file comes from: camera, video or the phone's documents. */
@Component({
  selector: 'tes-phone-sheet',
  imports: [LoadingComponent, ModalComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './phone-sheet.component.html',
  styleUrl: './phone-sheet.component.scss',
})
export class PhoneSheetComponent implements OnInit {
  readonly media = input.required<PhoneMedia>();
  readonly picked = output<File>();

  private readonly modal = viewChild.required(ModalComponent);
  protected readonly processing = signal(false);
  protected readonly notFound = signal(false);
  protected readonly refused = signal(false);

  ngOnInit(): void {
    // A required input can't be read in the constructor yet, so this happens here. The promise
    // isn't awaited; failed permission calls are caught inside and end up in `refused`.
    void this.askPermission();
  }

  show(): void {
    this.modal().show();
  }

  private async askPermission(): Promise<void> {
    const media = this.media();
    try {
      // Only the camera permission is looked up first. If it isn't held, one request covers the
      // camera and the storage together.
      const held = (await media.hasPermission(CAMERA)) || (await media.requestPermissions([CAMERA, ...STORAGE]));
      this.refused.set(!held);
    } catch {
      this.refused.set(true);
    }
  }

  protected openCameraPicture(): Promise<void> {
    return this.take(async () => {
      const picture = await this.media().takePicture(PICTURE_QUALITY);
      return new File([fileBytes(picture)], `${stamp()}.jpg`, { type: 'image/jpeg' });
    });
  }

  protected openCameraCamcorder(): Promise<void> {
    return this.take(() => this.media().recordVideo());
  }

  protected openFilePicker(): Promise<void> {
    return this.take(() => this.media().pickFile());
  }

  /** Gets a file from one of the sources. If the user cancels, nothing changes. */
  private async take(file: () => Promise<File>): Promise<void> {
    this.notFound.set(false);
    this.processing.set(true);
    try {
      // If the source rejects, neither this line nor the next takes effect, so the modal stays
      // open for another choice.
      this.picked.emit(await file());
      this.modal().hide();
    } catch (error) {
      // Anything can be thrown, even null, hence the careful access. Errors with another code
      // leave the signal false.
      this.notFound.set((error as { code?: unknown } | null)?.code === FILE_NOT_FOUND);
    } finally {
      this.processing.set(false);
    }
  }
}

/** File name for a picture, from the local time: "20240203140509". */
const stamp = (): string => formatDateFilterCurrentTime().replace(/\D/g, '');
