import { businessUnits, customerById, type Make, phrase, type Row, t } from './area';

// What invoices, receivables and instalments have in common.

export const projectTypes = [
  { id: 1, name: t('Services', 'Serviços', 'Servicios') },
  { id: 2, name: t('Software', 'Software', 'Software') },
  { id: 3, name: t('Outsourcing', 'Outsourcing', 'Tercerización') },
];

const works = [
  t('Roll-out', 'Implantação', 'Implantación'),
  t('Upgrade', 'Atualização', 'Actualización'),
  t('Licences', 'Licenças', 'Licencias'),
  t('Support', 'Suporte', 'Soporte'),
  t('Training', 'Treinamento', 'Capacitación'),
];
const systems = [
  t('payroll', 'folha de pagamento', 'nómina'),
  t('web store', 'loja virtual', 'tienda virtual'),
  t('tax reporting', 'obrigações fiscais', 'informes fiscales'),
  t('warehouse', 'armazém', 'almacén'),
  t('purchasing and accounts payable', 'compras e contas a pagar', 'compras y cuentas por pagar'),
];

/** Picks a text that says what an order or a quotation is about. */
export const offer = (pick: Make['pick']) => phrase`${pick(works)}: ${pick(systems)}`;

/**
 * The company and customer of a sample order, with its business unit and project type. The financial reports call the head of a
 * group "customer", and its members "companies".
 */
export function partiesOf(order: Row) {
  const company = customerById(order['C_BPartner_ID'])!;
  return {
    company,
    customer: customerById(company.parent) ?? company,
    unit: businessUnits.find(({ id }) => id === order['ZV_BusinessUnit_ID'])!,
    projectType: projectTypes[Number(order['DocumentNo'].slice(3)) % projectTypes.length],
  };
}
