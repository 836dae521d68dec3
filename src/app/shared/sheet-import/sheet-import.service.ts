import { inject, Injectable } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { workerAnswer } from '../worker-answer';
import { SheetDefinition, Workbook } from './sheet-definition';
import { SheetImport } from './sheet-import';

/** Reads spreadsheets that a user has filled in, and checks them against a definition. */
@Injectable({ providedIn: 'root' })
export class SheetImportService {
  private readonly texts = inject(TextsService);

  /**
   * The sheets of a file. One that is no spreadsheet, or is locked by a password, has none. It fails only when the reader
   * itself cannot be loaded.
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
