import { Injectable, Pipe, PipeTransform } from '@angular/core';
import { formatTaxNumber } from './formats';

/** Formats a tax number: `{{ partner.TaxID | numberFormat: 'cnpj' }}`. Can also be injected. */
@Injectable({ providedIn: 'root' })
@Pipe({ name: 'numberFormat' })
export class NumberFormatPipe implements PipeTransform {
  transform<T>(value: T, kind: 'cnpj' | 'cpf' | (string & {})): T | string | null {
    return formatTaxNumber(value, kind);
  }
}
