import { Injectable, Pipe, PipeTransform } from '@angular/core';
import { formatTaxNumber } from './formats';

/** `{{ partner.TaxID | numberFormat: 'cnpj' }}`. Code injects the same class. */
@Injectable({ providedIn: 'root' })
@Pipe({ name: 'numberFormat' })
export class NumberFormatPipe implements PipeTransform {
  transform<T>(value: T, kind: 'cnpj' | 'cpf' | (string & {})): T | string | null {
    return formatTaxNumber(value, kind);
  }
}
