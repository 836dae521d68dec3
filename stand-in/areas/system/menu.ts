/*
 * Serves the caller's menu as a nested tree and as a flat list. An application id other than appId
 * filters out each tree row.
 */
import { type Area } from '../../area';
import { allowedEntries, menuTree, transaction } from '../../engine/menu';
import { appId } from './app';

export const area: Area = {
  system: {
    AppMenus: {
      params: { ZV_App_ID: (_, value) => value === appId },
      list: (_, call) => menuTree(call).map((Menu) => ({ Menu })),
    },

    AppTransactions: {
      key: 'ZV_AppTrx_ID',
      list: (_, call) => allowedEntries(call).map(transaction),
    },
  },
};
