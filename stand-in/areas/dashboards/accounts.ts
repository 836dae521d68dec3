import { phrase, t, type Texts } from '../../area';

/** A line of the income statement. Its amount is the sum of its ledgers, which are the accounts on the fourth level. */
export interface Line {
  /** Id of the account's category. */
  id: number;
  name: Texts;
  /** The account's number; only the third and fourth level have one. */
  number: string;
  children: Line[];
  ledgers: Ledger[];
}

export interface Ledger {
  number: string;
  /** The amount that is usual for a month, in reais. Costs are negative. */
  usual: number;
}

const regions = [t('South', 'Sul', 'Sur'), t('North', 'Norte', 'Norte'), t('Export', 'Exportação', 'Exportación')];
const markets = [
  t('industry', 'indústria', 'industria'),
  t('retail', 'varejo', 'comercio'),
  t('public sector', 'setor público', 'sector público'),
];

let lines = 0;

const line = (
  name: Texts,
  children: Line[],
  number = '',
  ledgers = children.flatMap((each) => each.ledgers),
): Line => ({
  id: ++lines,
  name,
  number,
  children,
  ledgers,
});

const group = (code: number, usual: number, name: Texts) =>
  line(
    name,
    regions.map((region, i) => {
      const ledgers = markets.map((market, j) => {
        const number = `${code}.${i + 1}.0${j + 1}`;
        return line(phrase`${name} – ${region}, ${market}`, [], number, [{ number, usual }]);
      });
      return line(phrase`${name} – ${region}`, ledgers, `${code}.${i + 1}`);
    }),
  );

/** Creates a line that adds up others without having them as children, such as "Net Revenue". */
const result = (name: Texts, ...parts: Line[]) =>
  line(
    name,
    [],
    '',
    parts.flatMap(({ ledgers }) => ledgers),
  );

const revenue = line(t('Gross Revenue', 'Receita Bruta', 'Ingresos Brutos'), [
  group(311, 30_000, t('Services', 'Serviços', 'Servicios')),
  group(312, 12_000, t('Licences', 'Licenças', 'Licencias')),
  group(313, 8000, t('Hosting / cloud', 'Hospedagem / nuvem', 'Alojamiento / nube')),
]);
const deductions = line(t('Deductions', 'Deduções', 'Deducciones'), [
  group(321, -6000, t('Taxes on sales', 'Impostos sobre vendas', 'Impuestos sobre ventas')),
]);
const costs = line(t('Cost of Services', 'Custo dos Serviços', 'Costo de los Servicios'), [
  group(411, -17_000, t('Staff', 'Pessoal', 'Personal')),
  group(412, -6000, t('Contractors', 'Terceiros', 'Terceros')),
  group(413, -2000, t('Travel', 'Viagens', 'Viajes')),
]);
const expenses = line(t('Operating Expenses', 'Despesas Operacionais', 'Gastos Operativos'), [
  group(421, -5000, t('Selling', 'Comerciais', 'Comerciales')),
  group(422, -4500, t('Administration', 'Administrativas', 'Administrativos')),
  group(423, -2000, t('Rent', 'Aluguéis', 'Alquileres')),
]);
const finance = line(t('Financial Result', 'Resultado Financeiro', 'Resultado Financiero'), [
  group(431, -900, t('Interest', 'Juros', 'Intereses')),
]);

export const netRevenue = result(t('Net Revenue', 'Receita Líquida', 'Ingresos Netos'), revenue, deductions);
const grossProfit = result(t('Gross Profit', 'Lucro Bruto', 'Utilidad Bruta'), netRevenue, costs);
export const netResult = result(t('Net Result', 'Resultado Líquido', 'Resultado Neto'), grossProfit, expenses, finance);

export const topLines = [revenue, deductions, netRevenue, costs, grossProfit, expenses, finance, netResult];

const withAllBelow = (some: Line[]): Line[] => some.flatMap((each) => [each, ...withAllBelow(each.children)]);
export const allLines = withAllBelow(topLines);

/** Number of the account with the most postings. There are 2,500, whatever dates are requested. */
export const BUSIEST = '311.1.01';
