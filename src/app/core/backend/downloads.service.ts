import { inject, Injectable, signal } from '@angular/core';
import { AsyncSubject, defer, finalize, map, Observable } from 'rxjs';
import { PhoneBridge } from '../platform/phone-bridge.service';
import { TextKey } from '../texts/dictionaries';
import { TextsService } from '../texts/texts.service';
import { Answer, hasErrors } from './answer';
import { fileBytes, FileRecord, fileType } from './file-content';

/** How many milliseconds the notice stays after the file was handed over, so that it can be read. */
const NOTICE_STAYS = 1000;

export interface SavedNotice {
  type: 'S' | 'E';
  text: TextKey;
}

/** Saves files on the user's device. Meanwhile the layout shows the notice "Preparing the file to download...". */
@Injectable({ providedIn: 'root' })
export class Downloads {
  private readonly phone = inject(PhoneBridge);
  private readonly texts = inject(TextsService);
  private readonly running = signal(0);
  private readonly phoneNotice = signal<SavedNotice | null>(null);

  /** Number of files that are being prepared. The layout shows the notice while it is above 0. */
  readonly preparing = this.running.asReadonly();
  /**
   * Message that tells whether the last file was saved on the phone. Browsers tell the user themselves, but the phone app
   * doesn't.
   */
  readonly saved = this.phoneNotice.asReadonly();

  /** Shows the notice until the returned function is called. Each caller must call its own. */
  showDownloadModal(): () => void {
    this.running.update((n) => n + 1);
    let shown = true;
    return () => {
      if (!shown) return;
      shown = false;
      setTimeout(() => this.running.update((n) => n - 1), NOTICE_STAYS);
    };
  }

  /**
   * Wraps a request for a file: shows the notice while it runs, and saves the file when it arrives, even if the user has left
   * the screen. The answer is passed on, so that the caller can show its errors; if it holds no file, an error saying so is
   * added.
   */
  fetch(request: Observable<Answer>, hexadecimal = false): Observable<Answer> {
    return defer(() => {
      const answered = new AsyncSubject<Answer>();
      request
        .pipe(
          map((answer) =>
            hasErrors(answer) || this.downloadFile(answer, hexadecimal)
              ? answer
              : { ...answer, errors: [{ message: this.texts.translateLabel('SYSTEM.NO_DATA') }] },
          ),
          finalize(this.showDownloadModal()),
        )
        .subscribe(answered);
      return answered;
    });
  }

  /** Saves the file in an answer, or the first one if the value is a list. Returns false if there is none. */
  downloadFile({ value }: Answer, hexadecimal = false): boolean {
    const file = (Array.isArray(value) ? value[0] : value) as FileRecord | null | undefined;
    const content = file?.File_Content ?? file?.Attachment_Data;
    if (!file || !content) return false;
    const name = file.File_Name ?? file.Attachment_Name ?? 'file';
    this.save(name, new Blob([fileBytes(content, hexadecimal)], { type: fileType(name) }));
    return true;
  }

  save(name: string, file: Blob): void {
    // Characters that file systems don't allow in names.
    const clean = name.replace(/[\\/:*?"<>|\r\n\t]+/g, '_');
    if (this.phone.available) {
      this.phone.writeFile(clean, file).then(
        () => this.phoneNotice.set({ type: 'S', text: 'APP.MESSAGES.SUCCESS_FILE' }),
        (error) => {
          console.error(error);
          this.phoneNotice.set({ type: 'E', text: 'APP.MESSAGES.FILE_NOT_SAVED' });
        },
      );
      return;
    }
    const link = document.createElement('a');
    link.href = URL.createObjectURL(file);
    link.download = clean;
    link.click();
    setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
  }
}
