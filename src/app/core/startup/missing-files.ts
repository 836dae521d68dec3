import { signal } from '@angular/core';

// Much of the portal is only loaded when it is needed. By then the connection may be lost, or a new build may have replaced the
// files that this page knows. Browsers don't request such a file again until the page is reloaded.

/** Whether the portal offers the user to reload the page, because one of its files couldn't be loaded. */
export const fileIsMissing = signal(false);

export class MissingFile extends Error {
  override readonly name = 'MissingFile';
}

/** Offers to reload the page, and returns the error for the code that needed the file. */
export function missingFile(cause?: unknown): MissingFile {
  fileIsMissing.set(true);
  return new MissingFile('A file of the portal could not be fetched', { cause });
}

/** Wrap every `import()` in this, except those of routes: `await fetched(import('./pdf'))`. */
export const fetched = <T>(file: Promise<T>): Promise<T> => file.catch((cause) => Promise.reject(missingFile(cause)));
