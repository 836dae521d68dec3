import { type Entity, type Folder, t } from '../../area';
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
