import { t, type Texts } from '../engine/texts';

/**
 * An entry of one of the firm's small lists, such as its departments. Filters that send a number mean its `id`, others its
 * `code`.
 */
export interface Choice {
  id: number;
  code: string;
  name: string | Texts;
}

const choices = (firstId: number, names: Record<string, string | Texts>): readonly Choice[] =>
  Object.entries(names).map(([code, name], index) => ({ id: firstId + index, code, name }));

/** The `AD_Client_ID` of the firm's own records. */
export const firmClient = 1000000;

/** The companies that employ people and send invoices; the reports call them "base". */
export const companies = choices(1, { ZVBR: 'ZV Brasil', ZVCO: 'ZV Colombia', BRSV: 'Brisvale Services' });

export interface Organization {
  id: number;
  name: string;
  city: string;
  company: Choice;
}

/** The firm's organizations, one for each place of work. */
export const organizations: readonly Organization[] = [
  { id: 1000000, name: 'ZV São Paulo', city: 'São Paulo', company: companies[0] },
  { id: 1000001, name: 'ZV Bogotá', city: 'Bogotá', company: companies[1] },
  { id: 1000002, name: 'ZV Porto Alegre', city: 'Porto Alegre', company: companies[0] },
  { id: 1000003, name: 'Brisvale Services & Support', city: 'Brisvale', company: companies[2] },
];

export const businessUnits = choices(1000301, {
  'UN01.001': t('Application Management', 'Gestão de Aplicações', 'Gestión de Aplicaciones'),
  'UN02.001': t('Cloud & Infrastructure', 'Nuvem & Infraestrutura', 'Nube & Infraestructura'),
  'UN03.001': t('People "Care"', 'Pessoas "Care"', 'Personas "Care"'),
  // Two blanks in a row are on purpose: the backend doesn't tidy them, so real data has them too.
  'UN04.001': t('Digital  Commerce', 'Comércio  Digital', 'Comercio  Digital'),
  'UN05.001': t('Tax Solutions', 'Soluções Fiscais', 'Soluciones Fiscales'),
});

/** Business units that exist only in the accounts, where nobody works: all units together, and the head office. */
export const accountingUnits = choices(1000298, {
  'UN00.000': t('Consolidated', 'Consolidado', 'Consolidado'),
  'UN00.001': t('Corporate', 'Corporativo', 'Corporativo'),
});

export const departments = choices(1000000, {
  SUP: t('Application support', 'Suporte a aplicações', 'Soporte de aplicaciones'),
  PRJ: t('Projects', 'Projetos', 'Proyectos'),
  INF: t('Infrastructure & networks', 'Infraestrutura & redes', 'Infraestructura & redes'),
  FIN: t('Finance', 'Finanças', 'Finanzas'),
  PPL: t('People', 'Pessoas', 'Personas'),
});

/** The fields of knowledge that a consultant can have. */
export const modules = choices(1000001, {
  ACC: t('Accounting', 'Contabilidade', 'Contabilidad'),
  CTR: t('Controlling', 'Controladoria', 'Control de gestión'),
  SAL: t('Sales', 'Vendas', 'Ventas'),
  PUR: t('Purchasing', 'Compras', 'Compras'),
  WHS: t('Warehouse', 'Armazém', 'Bodega'),
  PRD: t('Production', 'Produção', 'Producción'),
  PAY: t('Payroll', 'Folha de pagamento', 'Nómina'),
  TAX: t('Taxes', 'Fiscal', 'Impuestos'),
  WEB: t('Web store', 'Loja virtual', 'Tienda virtual'),
  ANA: t('Analytics', 'Análise de dados', 'Analítica'),
  DEV: t('Development', 'Desenvolvimento', 'Desarrollo'),
  OPS: t('System operation', 'Operação de sistemas', 'Operación de sistemas'),
});

export const workGroups = choices(1000001, {
  FIN: t('Finance', 'Finanças', 'Finanzas'),
  LOG: t('Logistics & web', 'Logística & web', 'Logística & web'),
  PPL: t("People's team", 'Equipe de "Pessoas"', 'Equipo de "Personas"'),
  TEC: t('Technology', 'Tecnologia', 'Tecnología'),
});

/** The positions of employees. Consultants have the first one, delivery managers the second. */
export const positions = choices(1000001, {
  CON: t('Consultant', 'Consultor', 'Consultor'),
  MGR: t('Manager', 'Gestor', 'Gerente'),
  ANA: t('Analyst', 'Analista', 'Analista'),
  DEV: t('Developer', 'Desenvolvedor', 'Desarrollador'),
  ARC: t('Architect', 'Arquiteto', 'Arquitecto'),
  AEX: t('Account executive', 'Executivo de contas', 'Ejecutivo de cuentas'),
  AST: t('Assistant', 'Assistente', 'Asistente'),
  TRN: t('Trainee', 'Trainee', 'Practicante'),
});

export const profiles = choices(1, {
  FUN: t('Functional', 'Funcional', 'Funcional'),
  TEC: t('Technical', 'Técnico', 'Técnico'),
  ADM: t('Administrative', 'Administrativo', 'Administrativo'),
});

export const seniorities = choices(1, {
  JR: t('Junior', 'Júnior', 'Júnior'),
  PL: t('Full', 'Pleno', 'Semisénior'),
  SR: t('Senior', 'Sênior', 'Sénior'),
});

export const levels = choices(1, { I: 'I', II: 'II', III: 'III', IV: 'IV' });

export const employeeStatuses = choices(1, {
  active: t('Active', 'Ativo', 'Activo'),
  away: t('On leave', 'Afastado', 'En licencia'),
  left: t('Left', 'Desligado', 'Retirado'),
});

export const salesTypes = choices(1000401, {
  NEW: t('New customer', 'Novo cliente', 'Cliente nuevo'),
  REN: t('Renewal', 'Renovação', 'Renovación'),
  EXT: t('Extension #2', 'Extensão #2', 'Extensión #2'),
});
