import { businessUnits, customerById, type Row, t } from './area';

// What invoices, receivables and instalments have in common.

export const cents = (amount: number) => Math.round(amount * 100) / 100;
export const sumOf = (rows: readonly Row[], field: string) => cents(rows.reduce((sum, row) => sum + row[field], 0));

export const projectTypes = [
  { id: 1, name: t('Services', 'Serviços', 'Servicios') },
  { id: 2, name: t('Software', 'Software', 'Software') },
  { id: 3, name: t('Outsourcing', 'Outsourcing', 'Tercerización') },
];

/** Who and what stands behind a sample order. The financial reports call the head of a group "customer", and its members "companies". */
export function partiesOf(order: Row) {
  const company = customerById(order['C_BPartner_ID'])!;
  return {
    company,
    customer: customerById(company.parent) ?? company,
    unit: businessUnits.find(({ id }) => id === order['ZV_BusinessUnit_ID'])!,
    projectType: projectTypes[Number(order['DocumentNo'].slice(3)) % projectTypes.length],
  };
}

/** Days from one date text to another. */
export const daysFrom = (from: string, to: string) => Math.round((Date.parse(to) - Date.parse(from)) / 86_400_000);
