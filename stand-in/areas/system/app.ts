import { type Entity, t } from '../../area';

export const appId = 1000000;

/** Rows that a sign-in or a start needs: the app itself, its settings and its messages. */
export const app: Record<string, Entity> = {
  Apps: {
    key: 'ZV_App_ID',
    rows: [
      {
        ZV_App_ID: appId,
        Value: 'APP1',
        ZV_AppVersion: '1.0.0',
        Versions: [
          { ZV_AppVersion: '1.0.0', IsActive: true },
          { ZV_AppVersion: '0.9.0', IsActive: true },
          { ZV_AppVersion: '0.8.0', IsActive: false },
        ],
        Description: t('Self-service portal', 'Portal de autoatendimento', 'Portal de autoservicio'),
        Help: t(
          'Open and follow tickets, file requests and read your reports.',
          'Abra e acompanhe chamados, envie solicitações e leia seus relatórios.',
          'Abra y siga sus tiquetes, envíe solicitudes y lea sus informes.',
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
    }).map(([Value, DefaultValue]) => ({ ZV_App_ID: appId, Value, Name: Value, DefaultValue, IsActive: true })),
  },

  AppTranslations: {
    key: 'ZV_App_ID',
    rows: [{ ZV_App_ID: appId, result: '{}' }],
  },

  AppCustomTranslations: {
    key: 'ZV_App_ID',
    rows: [{ ZV_App_ID: appId, result: '{}' }],
  },
};
