import { inject, Injectable } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { SheetColumn } from '../file-export/sheet-column';
import { BooleanFormatPipe } from '../format/boolean-format.pipe';
import { DateFormatPipe } from '../format/date-format.pipe';
import { formatMoney } from '../format/formats';
import { cellText, CellValue, markupText } from './cell';
import { Caption, Column, DateType, isDate, Place, shownColumns, valueOf } from './table-column';

const withYear: Partial<Record<DateType, DateType>> = { day: 'date', dayTime: 'dateTime' };

/**
 * Turns a column's value into what the user reads, in the user's language. Cells, cards, facets, search, details and
 * spreadsheets all use it, so that they agree.
 */
@Injectable({ providedIn: 'root' })
export class CellTexts {
  private readonly texts = inject(TextsService);
  private readonly dates = inject(DateFormatPipe);
  private readonly yesNo = inject(BooleanFormatPipe);

  caption(caption: Caption | undefined): string {
    if (!caption) return '';
    return typeof caption === 'function' ? caption() : this.texts.translateLabel(caption);
  }

  /** The formatted content of a cell: a text, or parts such as icons. */
  content<R>(column: Column<R>, row: R, place: Place): CellValue {
    const { text, type } = column;
    if (text) return text(row, place);
    const value = valueOf(column, row);
    if (type === 'yes/no') return this.yesNo.transform(value, 'text');
    if (type === 'money' || type === 'amount')
      return formatMoney(value, column.currency?.(row) || 'BRL', type === 'money', this.texts.language());
    return isDate(type) ? this.date(value as string | null, type, place, column.relative) : (value as CellValue);
  }

  /** The plain words that a reader sees in a cell, without markup and icons. */
  words<R>(column: Column<R>, row: R): string {
    const content = this.content(column, row, 'cell');
    return column.type === 'html' ? markupText(content) : cellText(content);
  }

  /**
   * The columns of a spreadsheet, including optional ones that are hidden on the page. Columns without a caption hold only
   * icons and are left out.
   */
  sheetColumns<R>(columns: readonly Column<R>[]): SheetColumn<R>[] {
    return shownColumns(columns)
      .filter(({ caption }) => caption)
      .map((column) => ({
        title: this.caption(column.caption),
        type: column.sheetType,
        property: (row) => {
          if (column.sheetType) return valueOf(column, row);
          const content = this.content(column, row, 'sheet');
          return column.type === 'html' ? markupText(content) : content;
        },
      }));
  }

  /** The default file name of an exported table, for screens that don't name one. */
  fileName(): string {
    return this.texts.language() === 'en_US' ? 'export_data' : 'dados_exportados';
  }

  private date(value: string | number | Date | null, type: DateType, place: Place, relative?: boolean): string {
    // A file is read on another day, when "Today" would be wrong, or in another year, so dates are written out in full.
    if (place === 'sheet') return this.dates.transform(value, withYear[type] ?? type, { relative: false });
    return this.dates.transform(value, type, { relative: relative ?? place !== 'detail' });
  }
}
