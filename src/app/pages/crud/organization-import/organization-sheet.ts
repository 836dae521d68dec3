import { OrganizationRecord } from '@lookups/organizations';
import { ConversionError, SheetDefinition } from '@shared/sheet-import/sheet-definition';
import { SheetImport } from '@shared/sheet-import/sheet-import';

const SHEET = 'EmpresaFilial';

/** Each column is named like the last part of its field. */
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

/** A company with the branches that wait for it, or a branch whose company isn't in the sheet. */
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

/** Null for a file without the sheet, or without a record in it. */
export function convert(reading: SheetImport): Conversion | null {
  if (!reading.isComplete()) return null;
  const records = reading.records<OrganizationRecord>(SHEET);
  const families = records.filter(isCompany).map((head): Family => ({ head, branches: [] }));
  // Of two companies with one code the first gets the branches.
  const byCode = new Map(families.map((family) => [family.head.identificationCode, family] as const).reverse());
  for (const branch of records.filter((record) => !isCompany(record))) {
    const family = byCode.get(branch.parentIdentificationCode!);
    if (family) family.branches.push(branch);
    else families.push({ head: branch, branches: [] });
  }
  return { ...count(records), families, errors: reading.errors };
}
