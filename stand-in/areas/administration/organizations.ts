import { ADDRESS, type Area, leaders, t } from '../../area';

/** The screens of companies and branches. Their rows are the firm's, in ../firm/organizations.ts. */
export const area: Area = {
  menu: [
    {
      folder: 'Administration',
      title: t('Organizational structure', 'Estrutura organizacional', 'Estructura organizacional'),
      route: ADDRESS.organizationalStructure,
      icon: 'fas fa-sitemap',
      roles: leaders,
    },
    {
      folder: 'Administration',
      title: t('Company import', 'Importação de empresas', 'Importación de empresas'),
      route: ADDRESS.organizationImport,
      icon: 'fas fa-file-import',
      roles: ['admin'],
    },
  ],
};
