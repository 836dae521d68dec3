import { businessUnits, customerById, type Row, t } from './area';

// What invoices, receivables and instalments have in common.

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
