import { inject, Injectable, signal } from '@angular/core';
import { AsyncSubject, defer, finalize, map, Observable } from 'rxjs';
import { PhoneBridge } from '../platform/phone-bridge.service';
import { TextKey } from '../texts/dictionaries';
import { TextsService } from '../texts/texts.service';
import { Answer, hasErrors } from './answer';
import { fileBytes, FileRecord, fileType } from './file-content';

/** The notice stays this long after the file has been handed over, so that it can be read. */
const NOTICE_STAYS = 1000;

export interface SavedNotice {
  type: 'S' | 'E';
  text: TextKey;
}

/** Files for the user's device, and the notice "Preparing the file to download..." that the layout shows meanwhile. */
@Injectable({ providedIn: 'root' })
export class Downloads {
  private readonly phone = inject(PhoneBridge);
  private readonly texts = inject(TextsService);
  private readonly running = signal(0);
  private readonly phoneNotice = signal<SavedNotice | null>(null);

  /** The layout shows its download notice while this is above 0. */
  readonly preparing = this.running.asReadonly();
  /** How the last file came into the phone's folder. A browser tells its user itself, the phone app doesn't. */
  readonly saved = this.phoneNotice.asReadonly();

  /** Shows the notice until the returned function is called. Each caller ends his own. */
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
   * A request for a file: with the notice from subscription to its end, however it ends, and the file saved when it
   * comes, also when the caller's screen was left meanwhile. The answer goes on to the caller, who shows its errors; one
   * without a file gets an error that says so.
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

  /** Saves the file of an answer, the first one when it carries a list; false when there is none. */
  downloadFile({ value }: Answer, hexadecimal = false): boolean {
    const file = (Array.isArray(value) ? value[0] : value) as FileRecord | null | undefined;
    const content = file?.File_Content ?? file?.Attachment_Data;
    if (!file || !content) return false;
    const name = file.File_Name ?? file.Attachment_Name ?? 'file';
    this.save(name, new Blob([fileBytes(content, hexadecimal)], { type: fileType(name) }));
    return true;
  }

  save(name: string, file: Blob): void {
    // What a file system refuses in a name.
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
