import { inject, Injectable } from '@angular/core';
import { Downloads } from '@core/backend/downloads.service';
import { fetched, MissingFile } from '@core/startup/missing-files';
import { TextsService } from '@core/texts/texts.service';
import { BooleanFormatPipe } from '../format/boolean-format.pipe';
import { CurrencyFormatPipe } from '../format/currency-format.pipe';
import { formatDate } from '../format/formats';
import { Toasts } from '@core/screen/toasts.service';
import { workerAnswer } from '../worker-answer';
import { numberFormat, SheetCell, sheetCell, SheetColumn, SheetFormats } from './sheet-column';
import type { PdfExport } from './pdf';
import type { WorkbookMessage } from './workbook.worker';

/** Number of rows to format before the browser may update the page again. */
const PORTION = 500;
const XLSX = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet';

/**
 * Creates files on the user's device. While it works, the notice "Preparing the file to download..." is shown, and a message if
 * it fails.
 */
@Injectable({ providedIn: 'root' })
export class FileExportService {
  private readonly downloads = inject(Downloads);
  private readonly texts = inject(TextsService);
  private readonly toasts = inject(Toasts);
  private readonly money = inject(CurrencyFormatPipe);
  private readonly yesNo = inject(BooleanFormatPipe);

  private readonly formats: SheetFormats = {
    // Dates are always written out, because the file is read on another day, when "Today" would be wrong.
    date: (value, { showDate = true, showYear = true, showTime, showSeconds }) =>
      value
        ? formatDate(
            value,
            { date: showDate, year: showYear, time: showTime, seconds: showSeconds },
            this.texts.language(),
          )
        : '',
    money: (value, currencyCode) => this.money.transform(value, currencyCode),
    yesNo: (value) => this.yesNo.transform(value, 'text'),
  };

  /** Saves rows as a spreadsheet. The name gets the ending ".xlsx"; without a name it is "data.xlsx". */
  exportToExcel<R>(fileName: string | null, rows: readonly R[], columns: readonly SheetColumn<R>[]): Promise<void> {
    return this.prepare(async () => {
      const bytes = await this.workbook(rows, columns);
      this.downloads.save(`${fileName || 'data'}.xlsx`, new Blob([bytes], { type: XLSX }));
    });
  }

  /** Saves parts of the page as a PDF file, as they look at the moment. */
  exportToPdf(wanted: PdfExport): Promise<void> {
    return this.prepare(async () => {
      const { pdfOf } = await fetched(import('./pdf'));
      this.downloads.save(`${wanted.fileName || 'pdf'}.pdf`, await pdfOf(wanted));
    });
  }

  private workbook<R>(rows: readonly R[], columns: readonly SheetColumn<R>[]): Promise<ArrayBuffer> {
    const worker = new Worker(new URL('./workbook.worker', import.meta.url), { type: 'module' });
    const tell = (message: WorkbookMessage) => worker.postMessage(message);
    return workerAnswer<ArrayBuffer>(worker, async () => {
      for (let from = 0; from < rows.length; from += PORTION) {
        const portion = rows.slice(from, from + PORTION);
        tell({
          rows: portion.map((row): SheetCell[] => columns.map((column) => sheetCell(row, column, this.formats))),
        });
        await nextTask();
      }
      tell({ titles: columns.map(({ title }) => title), numberFormats: columns.map(numberFormat) });
    });
  }

  private async prepare(work: () => Promise<void>): Promise<void> {
    const ready = this.downloads.showDownloadModal();
    try {
      await work();
    } catch (error) {
      console.error(error);
      // Trying again wouldn't help, and the user is already asked to reload the page.
      if (error instanceof MissingFile) return;
      this.toasts.show('error', this.texts.translateLabel('APP.MESSAGES.FILE_NOT_MADE'));
    } finally {
      ready();
    }
  }
}

const nextTask = () => new Promise((resolve) => setTimeout(resolve));
