import { t, type Texts } from './engine/texts';

export interface Folder {
  title: string | Texts;
  icon: string;
  /** Opens the folder as a new level of the sidebar instead of a drop-down. */
  slider?: boolean;
}

const people = t('People', 'Pessoas', 'Personas');
const hours = t('Hours', 'Horas', 'Horas');

/**
 * The sections of the menu and their folders, in the order in which they are shown. Users see those in which their role has an
 * entry.
 */
export const folders = {
  Support: { title: t('Support', 'Suporte', 'Soporte'), icon: 'fas fa-headset' },
  'Support/Brisvale': { title: 'Brisvale', icon: 'fas fa-hospital' },
  Requests: { title: t('Requests', 'Solicitações', 'Solicitudes'), icon: 'fas fa-file-signature' },
  'Requests/Timesheets': { title: t('Timesheets', 'Apontamentos', 'Registro de horas'), icon: 'fas fa-calendar-check' },
  Reports: { title: t('Reports', 'Relatórios', 'Informes'), icon: 'fas fa-chart-bar' },
  'Reports/Tickets': { title: t('Tickets', 'Chamados', 'Llamados'), icon: 'fas fa-ticket-alt', slider: true },
  'Reports/Contracts': { title: t('Contracts', 'Contratos', 'Contratos'), icon: 'fas fa-file-contract' },
  'Reports/Hours': { title: hours, icon: 'fas fa-clock' },
  'Reports/People': { title: people, icon: 'fas fa-users' },
  'Reports/Finance': { title: t('Finance', 'Finanças', 'Finanzas'), icon: 'fas fa-coins' },
  'Reports/Sales': { title: t('Sales', 'Vendas', 'Ventas'), icon: 'fas fa-handshake' },
  'Reports/Reference programme': {
    title: t('Reference programme', 'Programa de referência', 'Programa de referencia'),
    icon: 'fas fa-award',
  },
  Dashboards: { title: t('Dashboards', 'Painéis', 'Tableros'), icon: 'fas fa-tachometer-alt' },
  People: { title: people, icon: 'fas fa-user-friends' },
  Administration: { title: t('Administration', 'Administração', 'Administración'), icon: 'fas fa-cogs' },
  'Administration/Hours': { title: hours, icon: 'fas fa-business-time' },
} satisfies Record<string, Folder>;

export type FolderName = keyof typeof folders;
