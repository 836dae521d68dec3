import { type Entity, type Folder, type MenuEntry, staff, t } from '../../area';
import { allowedEntries, menuTree, transaction } from '../../engine/menu';
import { appId } from './app';

/** The menu's sections, in their order. */
export const sections: Record<string, Folder> = {
  Support: { title: t('Support', 'Suporte', 'Soporte'), icon: 'fas fa-headset' },
  Requests: { title: t('Requests', 'Solicitações', 'Solicitudes'), icon: 'fas fa-file-signature' },
  Reports: { title: t('Reports', 'Relatórios', 'Informes'), icon: 'fas fa-chart-bar' },
  Dashboards: { title: t('Dashboards', 'Painéis', 'Tableros'), icon: 'fas fa-tachometer-alt' },
  Administration: { title: t('Administration', 'Administração', 'Administración'), icon: 'fas fa-cogs' },
};

export const inbox: MenuEntry = {
  folder: 'Requests',
  title: t('Inbox', 'Caixa de entrada', 'Bandeja de entrada'),
  help: t('Decide what waits for you.', 'Decida o que espera por você.', 'Decida lo que espera por usted.'),
  route: 'c2087645-b9f6-4c41-84da-c1a87ca3f7c8',
  uu: '928d1aa6-d9ae-43c6-9bab-7c6fbc3a7601',
  icon: 'fas fa-inbox',
  favourite: true,
  roles: staff,
};

export const menu: Record<string, Entity> = {
  AppMenus: {
    params: { ZV_App_ID: (_, value) => value === appId },
    list: (_, call) => menuTree(call).map((Menu) => ({ Menu })),
  },

  AppTransactions: {
    key: 'ZV_AppTrx_ID',
    list: (_, call) => allowedEntries(call).map(transaction),
  },
};
