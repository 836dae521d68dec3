import { inject, Injectable } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { workerAnswer } from '../worker-answer';
import { SheetDefinition, Workbook } from './sheet-definition';
import { SheetImport } from './sheet-import';

/** Reads and checks spreadsheets that a user has filled in. */
@Injectable({ providedIn: 'root' })
export class SheetImportService {
  private readonly texts = inject(TextsService);

  /**
   * Reads the sheets of a file. The result is empty if it isn't a spreadsheet or is protected by a password. Rejects only if
   * the reader's own code can't be loaded.
   */
  async read(file: Blob): Promise<Workbook> {
    const bytes = await file.arrayBuffer();
    const worker = new Worker(new URL('./read-workbook.worker', import.meta.url), { type: 'module' });
    return workerAnswer<Workbook>(worker, () => worker.postMessage(bytes, [bytes]));
  }

  start(sheets: Readonly<Record<string, SheetDefinition>>, workbook: Workbook): SheetImport {
    return new SheetImport(sheets, workbook, (key, ...values) => this.texts.translateLabel(key, ...values));
  }
}
