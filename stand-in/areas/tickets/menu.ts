import { ADDRESS, type MenuEntry, routePath, t, type Texts } from '../../area';

const screen = (title: Texts, route: string, icon: string, more: Partial<MenuEntry>): MenuEntry => ({
  folder: 'Support',
  title,
  route,
  icon,
  ...more,
});

const open = t('Open a ticket', 'Abrir chamado', 'Abrir llamado');
const find = t('Find tickets', 'Consultar chamados', 'Consultar llamados');
const work = t('Change tickets', 'Alterar chamados', 'Modificar llamados');

/**
 * Creates an entry of the Brisvale desk. Its key is the path of its route, while the generic desk's entries have keys of their
 * own.
 */
const brisvale = (title: Texts, route: string, icon: string) =>
  screen(title, route, icon, { folder: 'Support/Brisvale', uu: routePath(route) });

export const menu: MenuEntry[] = [
  screen(open, ADDRESS.ticketCreate, 'fas fa-plus', { uu: 'f6e4cb2d-3407-45ec-955e-c22af9f023eb' }),
  screen(find, ADDRESS.ticketDisplay, 'fas fa-search', { uu: 'c29b1de3-cf66-46a7-8194-4759f873bb48' }),
  screen(work, ADDRESS.ticketChange, 'fas fa-pencil-alt', {
    uu: '31645d34-e16e-47bb-afaa-1e8eb6670bc2',
  }),
  brisvale(open, ADDRESS.brisvaleTicketCreate, 'fas fa-plus'),
  brisvale(find, ADDRESS.brisvaleTicketDisplay, 'fas fa-search'),
  brisvale(work, ADDRESS.brisvaleTicketChange, 'fas fa-pencil-alt'),
];
