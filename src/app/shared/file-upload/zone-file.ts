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
  /** Whether reading failed, because the file was changed, moved or deleted after it was chosen. */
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
      reader.onerror = () => resolve(this.fail(reader.error));
      reader.readAsDataURL(this.file);
    }));
  }

  /** Reads a byte again. Browsers refuse that if the file has changed, and then the content read before is outdated. */
  async verify(): Promise<void> {
    await this.file
      .slice(0, 1)
      .arrayBuffer()
      .catch((error: unknown) => this.fail(error));
  }

  private fail(error: unknown): void {
    console.error(error);
    this.unreadable.set(true);
  }

  release(): void {
    if (this.picture) URL.revokeObjectURL(this.picture);
  }
}
