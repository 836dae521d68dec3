import { signal } from '@angular/core';

/** An attachment as forms send it. */
export interface AttachmentFile {
  Attachment_Name: string;
  /** The file's content in base64. */
  Attachment_Data: string;
}

/** A file in the upload field. Its content is read in the background. */
export class ZoneFile {
  private reading?: Promise<void>;
  /** The content as a data URL; null until it has been read. */
  readonly content = signal<string | null>(null);
  /** Whether reading failed, because the file was moved, deleted or locked after it was chosen. */
  readonly unreadable = signal(false);
  /** Address of a preview, if the file is an image. Call `release` to free its memory. */
  readonly picture: string | null;

  constructor(
    readonly file: File,
    withPicture: boolean,
  ) {
    this.picture = withPicture && file.type.startsWith('image/') ? URL.createObjectURL(file) : null;
  }

  /** Reads the content, once. */
  read(): Promise<void> {
    return (this.reading ??= new Promise((resolve) => {
      const reader = new FileReader();
      reader.onload = () => {
        this.content.set(String(reader.result));
        resolve();
      };
      reader.onerror = () => {
        console.error(reader.error);
        this.unreadable.set(true);
        resolve();
      };
      reader.readAsDataURL(this.file);
    }));
  }

  release(): void {
    if (this.picture) URL.revokeObjectURL(this.picture);
  }
}
