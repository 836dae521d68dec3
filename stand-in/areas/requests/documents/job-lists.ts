/*
 * Builds the choices for job vacancies: offices, positions, work groups, skills, requirements and
 * the coded lists of single fields. Some lists bring their own ids, while skills and requirements
 * are numbered by position. The default skills and requirements of a position refer to those
 * numbers and copy the texts of the entry, so order matters in both lists. Coded values don't
 * become tables of their own but are added to the common reference lists.
 */
import {
  type Area,
  idOf,
  modules,
  organizations,
  positions,
  reference,
  type Row,
  seniorities,
  t,
  type Texts,
  workGroups,
} from '../../../area';
import { listEntity } from './document';

/** What vacancies and movements offer to choose from. */

const named = (key: string, list: readonly { id: number; name: unknown }[]) => ({
  key,
  rows: list.map(({ id, name }) => ({ [key]: id, Name: name, IsActive: true })),
});

/**
 * Offices are derived from the organizations, one for each, and numbered from 1 in their order.
 * Two organizations in the same city would give two offices of the same name.
 */
const offices = organizations.map(({ city }, at) => ({ id: at + 1, name: city }));

/**
 * Help is null, not absent, if an entry has none.
 */
const demand = (Name: Texts, Description: Texts, Help: Texts | null = null): Row => ({ Name, Description, Help });
const daily = t('Used in the daily work', 'Usado no dia a dia', 'Se usa a diario');
const proven = t('To be shown at the interview', 'A comprovar na entrevista', 'Se comprueba en la entrevista');
const example = t(
  'Ask for an example from a recent project.',
  'Peça um exemplo de um projeto recente.',
  'Pida un ejemplo de un proyecto reciente.',
);

/**
 * Ids run from 1 to 29 in this order, and the defaults below pick skills by them, so new ones
 * belong at the end. Every third skill has a help text, beginning with the first; the others have
 * null, so both cases occur. The retired skill is pushed afterwards: push returns the new length,
 * 30, which is also its id. Its IsActive of false replaces the true that listEntity sets, and goes
 * into the default rows too.
 */
const skills: Row[] = [
  t('Process analysis', 'Análise de processos', 'Análisis de procesos'),
  t('Cost accounting', 'Contabilidade de custos', 'Contabilidad de costos'),
  t('Month-end closing', 'Fechamento mensal', 'Cierre mensual'),
  t('Budget planning', 'Planejamento orçamentário', 'Planeación presupuestal'),
  t('Tax rules', 'Regras fiscais', 'Normas fiscales'),
  t('Payroll rules', 'Regras de folha', 'Normas de nómina'),
  t('Stock keeping', 'Gestão de estoque', 'Gestión de inventario'),
  t('Production planning', 'Planejamento da produção', 'Planeación de la producción'),
  t('Pricing', 'Formação de preços', 'Fijación de precios'),
  t('Purchasing processes', 'Processos de compras', 'Procesos de compras'),
  t('Data modelling', 'Modelagem de dados', 'Modelado de datos'),
  t('Database queries', 'Consultas a bancos de dados', 'Consultas a bases de datos'),
  t('Interfaces between systems', 'Interfaces entre sistemas', 'Interfaces entre sistemas'),
  t('Web development', 'Desenvolvimento web', 'Desarrollo web'),
  t('Automated tests', 'Testes automatizados', 'Pruebas automatizadas'),
  t('Code review', 'Revisão de código', 'Revisión de código'),
  t('Networks', 'Redes', 'Redes'),
  t('Backup & recovery', 'Backup & recuperação', 'Respaldo & recuperación'),
  t('System monitoring', 'Monitoramento de sistemas', 'Monitoreo de sistemas'),
  t('Information security', 'Segurança da informação', 'Seguridad de la información'),
  t('Data migration', 'Migração de dados', 'Migración de datos'),
  t('Report design', 'Criação de relatórios', 'Diseño de informes'),
  t('Project management', 'Gestão de projetos', 'Gestión de proyectos'),
  t('Estimating', 'Estimativas', 'Estimaciones'),
  t('Training of users', 'Treinamento de usuários', 'Capacitación de usuarios'),
  t('Technical writing', 'Redação técnica', 'Redacción técnica'),
  t('Negotiation', 'Negociação', 'Negociación'),
  t('Leading a team', 'Liderança de equipe', 'Liderazgo de equipo'),
  t('Customer care', 'Atendimento ao cliente', 'Atención al cliente'),
].map((name, at) => demand(name, daily, at % 3 ? null : example));
/** Id of a skill that is no longer offered, but is still a default of some positions. */
const retired = skills.push({
  ...demand(t('Punch cards', 'Cartões perfurados', 'Tarjetas perforadas'), daily),
  IsActive: false,
});

/**
 * Numbered from 1 like the skills. The defaults use 1 and 4 to 6, so moving the first six entries
 * would change what positions ask for.
 */
const requirements: Row[] = [
  t('University degree', 'Curso superior', 'Título universitario'),
  t('Technical school', 'Curso técnico', 'Formación técnica'),
  t('Postgraduate degree', 'Pós-graduação', 'Posgrado'),
  t('Two years of experience', 'Dois anos de experiência', 'Dos años de experiencia'),
  t('Five years of experience', 'Cinco anos de experiência', 'Cinco años de experiencia'),
  t('Certificate in the module', 'Certificação no módulo', 'Certificación en el módulo'),
  t('Ready to travel', 'Disponibilidade para viagens', 'Disponibilidad para viajar'),
  t('Ready for on-call duty', 'Disponibilidade para plantão', 'Disponibilidad para turnos'),
  t('Driving licence', 'Carteira de motorista', 'Licencia de conducción'),
  t('Valid passport', 'Passaporte válido', 'Pasaporte vigente'),
  t('Fluent Spanish', 'Espanhol fluente', 'Español fluido'),
  t('Fluent Portuguese', 'Português fluente', 'Portugués fluido'),
  t('Experience in support', 'Experiência em suporte', 'Experiencia en soporte'),
  t('References', 'Referências', 'Referencias'),
  t('Can start at once', 'Início imediato', 'Disponibilidad inmediata'),
].map((name, at) => demand(name, proven, at % 4 ? null : example));

/**
 * Creates the default skills or requirements of a position in a module. Only the first four positions have some, in the first
 * six modules.
 */
const defaults = (key: string, list: Row[], idsOf: (position: number, module: number) => number[]) => () =>
  positions.slice(0, 4).flatMap((position, p) =>
    modules.slice(0, 6).flatMap((module, m) =>
      idsOf(p, m).map((id) => ({
        ZV_JobAssignment_ID: position.id,
        ZV_Module_ID: module.id,
        [key]: id,
        ...list[id - 1],
      })),
    ),
  );

/**
 * Gives each coded value an id made from its column and code, such as "ZVX_EnglishLevel B". The
 * column is part of it because the same code can stand in several lists. The table isn't, so a
 * column of the same name in a second table would ask for the same ids.
 */
const codes = (table: string, column: string, values: Record<string, string | Texts>): Row[] =>
  reference(table, column, values).map((row) => ({ ...row, AD_Ref_List_ID: idOf(`${column} ${row['Value']}`) }));
/**
 * Turns a list into names by code, the form that codes expects. If two entries shared a code, the
 * later one would win.
 */
const byCode = (list: typeof workGroups) => Object.fromEntries(list.map(({ code, name }) => [code, name]));

/**
 * The default skills of a position are one that depends on the module and one that depends on the
 * position. The first position in the first module gets 1 and 11; the fourth in the sixth module
 * gets 6, 14 and the retired 30. Requirements don't depend on the module: the first position has 1
 * and 4 in each of the six, and the fourth has none, which gives a position with skills but no
 * requirements. Work groups appear twice, as a table by id and as a reference list by code, both
 * from the same source.
 */
export const area: Area = {
  zv: {
    ZV_Office: named('ZV_Office_ID', offices),
    ZV_JobAssignment: named('ZV_JobAssignment_ID', positions),
    ZV_HRWorkGroup: named('ZV_HRWorkGroup_ID', workGroups),
    ZV_JobSkill: listEntity('ZV_JobSkill_ID', skills),
    ZV_JobRequirement: listEntity('ZV_JobRequirement_ID', requirements),
    JobSkill: { rows: defaults('ZV_JobSkill_ID', skills, (p, m) => [m + 1, p + 11, ...(p === 3 ? [retired] : [])]) },
    JobRequirement: { rows: defaults('ZV_JobRequirement_ID', requirements, (p) => (p === 3 ? [] : [1, p + 4])) },
  },
  adds: {
    CReferenceLists: [
      ...codes('ZV_JobVacancy', 'ZV_Seniority', byCode(seniorities)),
      ...codes('ZV_JobVacancy', 'ZV_HRWorkGroup', byCode(workGroups)),
      ...codes('ZV_JobVacancy', 'ZV_AppointmentGroup', {
        HR: t('By the hour', 'Por hora', 'Por horas'),
        MO: t('By the month', 'Mensal', 'Mensual'),
      }),
      ...codes('ZV_JobVacancy', 'ZV_RecrutmentReason', {
        GR: t('The team grows', 'Aumento de quadro', 'El equipo crece'),
        RE: t('Replacement', 'Substituição', 'Reemplazo'),
        PJ: t('New project', 'Novo projeto', 'Proyecto nuevo'),
      }),
      ...codes('ZV_JobVacancy', 'ZVX_EnglishLevel', {
        B: t('Basic', 'Básico', 'Básico'),
        I: t('Intermediate', 'Intermediário', 'Intermedio'),
        F: t('Fluent', 'Fluente', 'Fluido'),
      }),
    ],
  },
};
