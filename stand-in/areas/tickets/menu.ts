import { type MenuEntry, t, type Texts } from '../../area';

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

/** On the Brisvale desk the entries have the ids of their routes; the generic desk's have ids of their own. */
const brisvale = (title: Texts, route: string, icon: string) =>
  screen(title, route, icon, { folder: 'Support/Brisvale', uu: route });

export const menu: MenuEntry[] = [
  screen(open, 'bd230223-b087-44a5-9770-8e17f1e33b59', 'fas fa-plus', { uu: 'f6e4cb2d-3407-45ec-955e-c22af9f023eb' }),
  screen(find, '96edd170-e77c-47ad-b2c4-daaa9c17d8d3', 'fas fa-search', { uu: 'c29b1de3-cf66-46a7-8194-4759f873bb48' }),
  screen(work, 'f17ff0d6-9105-44a9-80cf-13da41556773', 'fas fa-pencil-alt', {
    uu: '31645d34-e16e-47bb-afaa-1e8eb6670bc2',
  }),
  brisvale(open, 'bf5a925f-2a76-4a8e-9d4a-56678ac0866b', 'fas fa-plus'),
  brisvale(find, 'db2c7e87-3b26-4751-b06b-baa1021c0fcb', 'fas fa-search'),
  brisvale(work, '4b92dce5-ec80-4a92-9561-be447b2bf433', 'fas fa-pencil-alt'),
];
