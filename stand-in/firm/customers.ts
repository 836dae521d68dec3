import { makeHelpers } from '../engine/make';
import { t, type Texts } from '../engine/texts';
import { managers, representatives } from './employees';
import type { Choice } from './structure';
import { cnpj } from './tax-numbers';

export interface Contract {
  id: number;
  number: string;
  name: string | Texts;
  active: boolean;
  /** Id of the contract's delivery manager. */
  manager: number;
  unit: Choice;
}

export interface Partner {
  id: number;
  /** The customer's code in the financial and hours reports: "C000101". */
  code: string;
  name: string;
  city: string | null;
  cnpj: string;
  active: boolean;
  /** Id of the customer that heads the group, if this one belongs to a group. */
  parent: number | null;
  /** Id of the customer's sales representative. */
  representative: number;
  contracts: Contract[];
}

const firstId = 1000101;

function partner(id: number, name: string, city: string | null, contracts: (string | Texts)[]): Partner {
  const index = id - firstId;
  // Helena looks after the customers of the sample users, which are the first and the third.
  const manager = managers[index === 2 ? 0 : index % managers.length];
  return {
    id,
    code: `C${String(id).slice(1)}`,
    name,
    city,
    cnpj: cnpj(id),
    active: true,
    parent: null,
    representative: representatives[index % representatives.length].id,
    contracts: contracts.map((title, nth) => ({
      id: id * 10 + nth,
      number: `CT-${id - 1000000}-${nth + 1}`,
      name: title,
      active: nth < 3,
      manager: manager.id,
      unit: manager.unit,
    })),
  };
}

/** The customers who open tickets. */
export const partners: readonly Partner[] = [
  partner(1000101, 'Aurora Foods & Co.', 'São Paulo', [
    t('Application support 8x5', 'Suporte a aplicações 8x5', 'Soporte de aplicaciones 8x5'),
    t('Database operation 24x7', 'Operação de banco de dados 24x7', 'Operación de bases de datos 24x7'),
    t('Projects "Phase 2"', 'Projetos "Fase 2"', 'Proyectos "Fase 2"'),
    t('Old help desk (ended)', 'Antigo help desk (encerrado)', 'Antigua mesa de ayuda (terminado)'),
  ]),
  partner(1000102, "D'Ávila Transportes", 'Bogotá', [
    'Outsourcing',
    t('Web store #1', 'Loja virtual #1', 'Tienda virtual #1'),
  ]),
  partner(1000103, 'Companhia Brasileira de Distribuição de Materiais Elétricos e Hidráulicos do Nordeste', null, [
    t(
      'Managed services for warehouses, branches and the web store, including nightly operation',
      'Serviços gerenciados para depósitos, filiais e a loja virtual, incluindo a operação noturna',
      'Servicios administrados para bodegas, sucursales y la tienda virtual, con la operación nocturna',
    ),
  ]),
  partner(1000104, 'Papel 100% <Indústria>', 'Porto Alegre', [
    t('Support', 'Suporte', 'Soporte'),
    t('Payroll', 'Folha de pagamento', 'Nómina'),
  ]),
  partner(1000105, 'Brisvale Hospital', 'Brisvale', [
    t('Clinic desk', 'Suporte da clínica', 'Soporte de la clínica'),
    t('Network & devices', 'Rede & dispositivos', 'Red & dispositivos'),
  ]),
  partner(1000106, 'Zenith Energía', 'Medellín', []),
];

const brands =
  'Alvorada,Andina,Araucária,Atlântida,Boreal,Cerrado,Cordilheira,Cristal,Delta Sul,Esmeralda,Farol,Guará,Horizonte,Ipê,Jacarandá,Litoral,Magdalena,Mirante,Nascente,Orquídea,Pampa,Planalto,Quaresmeira,Recanto,Sabiá,Serrana,Tucano,Umbu,Vereda,Xingu';
const trades =
  'Alimentos,Logística,Energia,Química,Têxtil,Seguros,Saúde,Varejo,Mineração,Embalagens,Engenharia,Agro,Telecom,Motores,Educação';
const cities = ['São Paulo', 'Bogotá', 'Porto Alegre', 'Medellín', 'Curitiba', 'Recife', 'Campinas', 'Cali'];
const services = [
  t('Application support', 'Suporte a aplicações', 'Soporte de aplicaciones'),
  t('Cloud operation', 'Operação em nuvem', 'Operación en la nube'),
  t('Tax updates', 'Atualizações fiscais', 'Actualizaciones fiscales'),
  t('Service desk (ended)', 'Service desk (encerrado)', 'Mesa de servicio (terminado)'),
];

/**
 * The customers beside `partners`. Only the first forty of them have contracts. Several share the first word of their name; up
 * to four of these belong to the first one with that word.
 */
function furtherCustomers(): Partner[] {
  const { int, many, pick } = makeHelpers('customers');
  const [names, kinds] = [brands.split(','), trades.split(',')];
  const first = firstId + partners.length;
  return many(444, (i) => {
    const [brand, round] = [i % names.length, Math.floor(i / names.length)];
    const name = `${names[brand]} ${kinds[(brand + round) % kinds.length]}`;
    return {
      ...partner(first + i, name, pick(cities), services.slice(0, i < 40 ? int(2, 4) : 0)),
      active: i < 40 || i % 9 !== 0,
      parent: round > 0 && round <= brand % 5 ? first + brand : null,
    };
  });
}

/** All customers, beginning with `partners`. */
export const customers: readonly Partner[] = [...partners, ...furtherCustomers()];

export const customerById = (id: unknown): Partner | undefined => customers[Number(id) - firstId];

/** The contracts of all customers, beginning with `contracts`. */
export const allContracts = customers.flatMap((each) =>
  each.contracts.map((contract) => ({ ...contract, partner: each })),
);

/** The contracts under which tickets are opened. */
export const contracts = allContracts.filter((contract) => partners.includes(contract.partner));
