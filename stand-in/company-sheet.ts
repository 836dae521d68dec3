import { xlsxFile } from './files';
import { cnpj } from './firm';

const columns = (
  'parentIdentificationCode tradingName companyName identificationCode validadeAddress postalCode description number ' +
  'complement district city regionName country phone otherPhone email stateInscription taxFree cnae'
).split(' ');

/** Creates a row of the sheet. Codes are numbers, because that is what a spreadsheet makes of digits that somebody types. */
export function companyLine(name: string, code: string, parent?: string): unknown[] {
  const cells: Record<string, unknown> = {
    parentIdentificationCode: parent && Number(parent),
    tradingName: name,
    companyName: `${name} Ltda.`,
    identificationCode: Number(code),
    postalCode: '01310-100',
    description: 'Avenida Central',
    number: 100,
    city: 'São Paulo',
    regionName: 'SP',
    country: 'Brasil',
    email: 'office@example.com',
    stateInscription: 'ISENTO',
    taxFree: 'S',
  };
  return columns.map((column) => cells[column]);
}

/** Creates a spreadsheet that the import of companies and branches accepts. */
export function companySheet(lines: unknown[][]): Buffer {
  const file = xlsxFile('companies', [['Companies and branches'], columns, ...lines], 'en_US', 'EmpresaFilial');
  return Buffer.from(file['File_Content'], 'base64');
}

const family = (name: string, root: number, cities: string[]) => [
  companyLine(name, cnpj(root)),
  ...cities.map((city, i) => companyLine(`${name} ${city}`, cnpj(root, i + 2), cnpj(root))),
];

/**
 * A sample for the import of companies and branches. Its last company has the tax number of the firm's own first one, so that
 * the import shows a refusal.
 */
export const sampleSheet = (): Buffer =>
  companySheet([
    ...family('Litoral Software', 12_345_678, ['Santos', 'Natal', 'Recife']),
    ...family('Planalto Data', 34_567_890, ['Brasília', 'Goiânia']),
    ...family('ZV São Paulo', 21_000_000, []),
  ]);
