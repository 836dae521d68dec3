import { signal } from '@angular/core';

// Much of the portal is fetched when it is first needed. By then the connection may be gone, or a new build may have
// replaced the files that this page knows. Browsers don't ask for such a file again until the page is loaded anew.

/** Whether the user is being offered to load the page anew. */
export const fileIsMissing = signal(false);

export class MissingFile extends Error {
  override readonly name = 'MissingFile';
}

/** Makes the offer, and gives the error with which the work that needed the file ends. */
export function missingFile(cause?: unknown): MissingFile {
  fileIsMissing.set(true);
  return new MissingFile('A file of the portal could not be fetched', { cause });
}

/** Goes around every `import()` but those of routes: `await fetched(import('./pdf'))`. */
export const fetched = <T>(file: Promise<T>): Promise<T> => file.catch((cause) => Promise.reject(missingFile(cause)));
