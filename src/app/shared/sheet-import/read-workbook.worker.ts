import { readWorkbook } from './read-workbook';
import { Workbook } from './sheet-definition';

/** Reads beside the page: a large file does not stop it. */
addEventListener('message', ({ data }: MessageEvent<ArrayBuffer>) => postMessage(sheetsOf(data)));

function sheetsOf(file: ArrayBuffer): Workbook {
  try {
    return readWorkbook(file);
  } catch (error) {
    console.warn(error);
    return new Map();
  }
}
