/*
 * Passes a value on to `formatMoney` together with the current language, which decides the
 * separators.
 */
import { inject, Injectable, Pipe, PipeTransform } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { formatMoney } from './formats';

/** Formats money: `{{ row.Amount | currencyFormat: 'BRL' }}`. Can also be injected. */
@Injectable({ providedIn: 'root' })
@Pipe({ name: 'currencyFormat' })
export class CurrencyFormatPipe implements PipeTransform {
  private readonly texts = inject(TextsService);

  /**
   * Without a code, the amount is shown in USD. Null gives an empty text, but an empty text gives
   * null.
   */
  transform(value: unknown, currencyCode?: string | null, showSymbol = true): string | null {
    return formatMoney(value, currencyCode, showSymbol, this.texts.language());
  }
}
