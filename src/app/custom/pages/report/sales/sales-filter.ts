import { Screen } from '@core/screen/screen';
import { TextKey } from '@core/texts/dictionaries';
import { SelectField } from '@forms/field';
import { Options } from '@forms/option-list';
import { revenueUnits } from '@lookups/business-units';
import { FiscalTime } from '@lookups/fiscal-calendar';
import { salesRepresentatives } from '@lookups/sales';

/** The filters that the reports on orders, quotations and goals share. */
export interface SalesFilter extends FiscalTime {
  units: string[];
  sellers: string[];
  types: string[];
}

export const noSalesFilter: SalesFilter = {
  calendar: null,
  year: null,
  periods: [],
  units: [],
  sellers: [],
  types: [],
};

/** The fields below those of the calendar. Each report has its own list of types. */
export const salesFields = (
  screen: Screen,
  types: Options,
  typeLabel: TextKey = 'REPORT.SALE.TYPE',
): SelectField<SalesFilter>[] => [
  { kind: 'multiple', of: 'units', id: 'select-bu', label: 'APP.BUSINESS_UNIT', options: revenueUnits(screen) },
  {
    kind: 'multiple',
    of: 'sellers',
    id: 'select-sale',
    label: 'REPORT.SALE.SALES_REPRESENTATIVE',
    options: salesRepresentatives(screen),
  },
  { kind: 'multiple', of: 'types', id: 'select-type', label: typeLabel, options: types },
];
