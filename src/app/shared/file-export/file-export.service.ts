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

/** Rows that are formatted before the page gets its turn again. */
const PORTION = 500;
const XLSX = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet';

/**
 * Files that are made on the user's device. Each shows the notice "Preparing the file to download..." until it is saved,
 * and a message when it could not be made.
 */
@Injectable({ providedIn: 'root' })
export class FileExportService {
  private readonly downloads = inject(Downloads);
  private readonly texts = inject(TextsService);
  private readonly toasts = inject(Toasts);
  private readonly money = inject(CurrencyFormatPipe);
  private readonly yesNo = inject(BooleanFormatPipe);

  private readonly formats: SheetFormats = {
    // A file is read later: "Today" would lie by then.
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

  /** Saves the rows as the spreadsheet `fileName`.xlsx, "data" without a name. */
  exportToExcel<R>(fileName: string | null, rows: readonly R[], columns: readonly SheetColumn<R>[]): Promise<void> {
    return this.prepare(async () => {
      const bytes = await this.workbook(rows, columns);
      this.downloads.save(`${fileName || 'data'}.xlsx`, new Blob([bytes], { type: XLSX }));
    });
  }

  /** Saves parts of the page, as they look now, as a PDF file. */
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
      // Trying again would not help, and the offer to reload is on show.
      if (error instanceof MissingFile) return;
      this.toasts.show('error', this.texts.translateLabel('APP.MESSAGES.FILE_NOT_MADE'));
    } finally {
      ready();
    }
  }
}

const nextTask = () => new Promise((resolve) => setTimeout(resolve));
