import { validateCNPJ } from '@core/values/tax-numbers';
import { OrganizationRecord } from '@lookups/organizations';
import { ConversionError, SheetDefinition } from '@shared/sheet-import/sheet-definition';
import { SheetImport } from '@shared/sheet-import/sheet-import';

const SHEET = 'EmpresaFilial';

/** The fields of an organization. Each column of the sheet has the name of the field's last part. */
const fields = [
  'parentIdentificationCode',
  'tradingName',
  'companyName',
  'identificationCode',
  'address.validadeAddress',
  'address.postalCode',
  'address.description',
  'address.number',
  'address.complement',
  'address.district',
  'address.city',
  'address.regionName',
  'address.country',
  'contact.phone',
  'contact.otherPhone',
  'contact.email',
  'brazilianInfo.stateInscription',
  'brazilianInfo.taxFree',
  'brazilianInfo.cnae',
];
const required = ['tradingName', 'companyName', 'identificationCode', 'regionName', 'country', 'stateInscription'];
const yesOrNo = ['validadeAddress', 'taxFree'];

export const sheets: Record<string, SheetDefinition> = {
  [SHEET]: {
    headerRow: 1,
    startRow: 2,
    structure: Object.fromEntries(
      fields.map((field) => {
        const column = field.split('.').at(-1)!;
        return [
          field,
          { column, type: yesOrNo.includes(column) ? 'boolean' : 'string', required: required.includes(column) },
        ];
      }),
    ),
  },
};

/** A company with its branches in the sheet, or a single branch whose company isn't in the sheet. */
export interface Family {
  head: OrganizationRecord;
  branches: OrganizationRecord[];
}

export interface Counts {
  companies: number;
  branches: number;
}

export interface Conversion extends Counts {
  families: Family[];
  errors: ConversionError[];
}

const isCompany = ({ parentIdentificationCode }: OrganizationRecord) => parentIdentificationCode === null;

export function count(records: readonly OrganizationRecord[]): Counts {
  const companies = records.filter(isCompany).length;
  return { companies, branches: records.length - companies };
}

/** Spreadsheet programs drop the leading zeros of numbers. This gives a company's tax number its zeros back. */
function withZeros<Code extends string | null>(code: Code): Code | string {
  const full = code?.padStart(14, '0') ?? '';
  return /^0{1,3}[^0]/.test(full) && validateCNPJ(full) ? full : code;
}

/** Converts the sheet to records; null if the file has no such sheet or no data in it. */
export function convert(reading: SheetImport): Conversion | null {
  if (!reading.isComplete()) return null;
  const records = reading.records<OrganizationRecord>(SHEET).map((record) => ({
    ...record,
    identificationCode: withZeros(record.identificationCode),
    parentIdentificationCode: withZeros(record.parentIdentificationCode),
  }));
  const families = records.filter(isCompany).map((head): Family => ({ head, branches: [] }));
  // If two companies have the same code, the first one gets the branches.
  const byCode = new Map(families.map((family) => [family.head.identificationCode, family] as const).reverse());
  for (const branch of records.filter((record) => !isCompany(record))) {
    const family = byCode.get(branch.parentIdentificationCode!);
    if (family) family.branches.push(branch);
    else families.push({ head: branch, branches: [] });
  }
  return { ...count(records), families, errors: reading.errors };
}
