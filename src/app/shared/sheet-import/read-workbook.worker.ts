import { readWorkbook } from './read-workbook';
import { Workbook } from './sheet-definition';

/** Runs in a worker, so that a large file doesn't freeze the page. */
addEventListener('message', ({ data }: MessageEvent<ArrayBuffer>) => postMessage(sheetsOf(data)));

function sheetsOf(file: ArrayBuffer): Workbook {
  try {
    return readWorkbook(file);
  } catch (error) {
    console.warn(error);
    return new Map();
  }
}
