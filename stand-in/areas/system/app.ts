/*
 * Provides the app's own row with its versions, and two sets of settings. Both sets are written as
 * plain objects and turned into one row per entry, with the property name as the key Value, so a
 * new setting takes just one more property. The initial configurations are open to all and refer
 * to the app by its value, the parameters by its id.
 */
import { type Area, type Make, t, type Texts } from '../../area';
import { chatApp } from './chat';

/**
 * The widget rows in home.ts carry this id too, which ties them to the app.
 */
export const appId = 1000000;

/**
 * The list is in order of neither id nor date (400, 1 and 90 days ago), so a reader has to sort
 * it. version is a constant declared further down, which works because this function is called
 * only once rows are built.
 */
const versions = (daysAgo: Make['daysAgo']) => [
  version(
    3,
    '2.0.0',
    daysAgo(400, 9),
    false,
    t('<p>First version: tickets.</p>', '<p>Primeira versão: chamados.</p>', '<p>Primera versión: llamados.</p>'),
  ),
  version(
    10,
    '2.2.50',
    daysAgo(1, 9),
    true,
    t(
      '<ul><li>Reports</li><li>Requests &amp; inbox</li></ul>',
      '<ul><li>Relatórios</li><li>Solicitações &amp; caixa de entrada</li></ul>',
      '<ul><li>Informes</li><li>Solicitudes &amp; bandeja de entrada</li></ul>',
    ),
  ),
  version(
    7,
    '2.1.0',
    daysAgo(90, 9),
    true,
    t('<p>Faster lists.</p>', '<p>Listas mais rápidas.</p>', '<p>Listas más rápidas.</p>'),
  ),
];

const version = (id: number, name: string, created: string, active: boolean, help: Texts) => ({
  ZV_AppVersion_ID: id,
  ZV_AppVersion: name,
  Created: created,
  IsActive: active,
  Help: help,
});

/** What the portal reads at its start and when somebody signs in: the app itself and its settings. */
export const area: Area = {
  system: {
    Apps: {
      key: 'ZV_App_ID',
      // ZV_AppVersion repeats the name of the newest entry in Versions, so a new version means a
      // change in both places.
      rows: ({ daysAgo }) => [
        {
          ZV_App_ID: appId,
          Value: 'APP1',
          ZV_AppVersion: '2.2.50',
          Versions: versions(daysAgo),
          Description: t('Self-service portal', 'Portal de autoatendimento', 'Portal de autoservicio'),
          Help: t(
            'Open and follow tickets, file requests and read your reports.',
            'Abra e acompanhe chamados, envie solicitações e leia seus relatórios.',
            'Abra y siga sus llamados, envíe solicitudes y lea sus informes.',
          ),
        },
      ],
    },

    AppInitialConfigurations: {
      open: 'all',
      key: 'Value',
      rows: Object.entries({
        DEFAULTLANGUAGE: '',
        APPURLANDROID: '',
        APPURLIOS: '',
        ALLOWFORGOTPASSWORD: 'Y',
        SHOWHELP: 'Y',
        ALLOWSELECTROLE: 'Y',
        ALLOWKEEPMESIGNEDIN: 'Y',
        DEFAULTKEEPMESIGNEDIN: 'N',
        ALLOWCHOOSELANGUAGE: 'Y',
        LOGINMESSAGE: '',
        SHOWCHROMEMESSAGE: 'N',
      }).map(([Value, DefaultValue]) => ({ ZV_App_Value: 'APP1', Value, DefaultValue })),
    },

    AppParameters: {
      key: 'Value',
      rows: Object.entries({
        ALLOWCHANGEPASSWORD: 'Y',
        ALLOWNOTIFICATION: 'Y',
        ALLOWWORKFLOW: 'Y',
        SHOWHELP: 'Y',
        CHATAPPVALUE: chatApp,
        APPURLANDROID: 'https://apps.example.com/android',
        APPURLIOS: 'https://apps.example.com/ios',
      }).map(([Value, DefaultValue]) => ({ ZV_App_ID: appId, Value, Name: Value, DefaultValue, IsActive: true })),
    },
  },
};
