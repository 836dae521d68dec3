import { signal } from '@angular/core';

/** The record that forms send. */
export interface AttachmentFile {
  Attachment_Name: string;
  /** The content in base64. */
  Attachment_Data: string;
}

/** A file that lies in the zone. Its content comes later; a file that was removed meanwhile takes it along. */
export class ZoneFile {
  private readonly data = signal<string | null>(null);
  private readonly lost = signal(false);
  /** The content as a data URL, once it is read. */
  readonly content = this.data.asReadonly();
  /** It could not be read: moved, deleted or refused since it was chosen. */
  readonly unreadable = this.lost.asReadonly();
  /** Shows a picture; must be given back with `release`. */
  readonly picture: string | null;

  constructor(
    readonly file: File,
    withPicture: boolean,
  ) {
    this.picture = withPicture && file.type.startsWith('image/') ? URL.createObjectURL(file) : null;
  }

  read(): Promise<boolean> {
    return new Promise((resolve) => {
      const reader = new FileReader();
      reader.onload = () => {
        this.data.set(String(reader.result));
        resolve(true);
      };
      reader.onerror = () => {
        console.error(reader.error);
        this.lost.set(true);
        resolve(false);
      };
      reader.readAsDataURL(this.file);
    });
  }

  release(): void {
    if (this.picture) URL.revokeObjectURL(this.picture);
  }
}
