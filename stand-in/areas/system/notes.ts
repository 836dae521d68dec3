import { type Entity, people, type Row, t } from '../../area';

const applications = [
  { id: 1000301, name: t('Support', 'Suporte', 'Soporte') },
  { id: 1000302, name: t('Requests', 'Solicitações', 'Solicitudes') },
  { id: 1000303, name: t('Timesheets', 'Folhas de horas', 'Hojas de horas') },
];

const texts = [
  ['Ticket answered', '<p>Your ticket was answered. <b>Please confirm</b> the solution.</p>'],
  ['Maintenance on Sunday', '<p>The portal is away from 6:00 to 8:00 &amp; comes back by itself.</p>'],
  ['Timesheet "March" is still open', '<p>Please close it by Friday.</p>'],
  ['Your request was decided', '<p>See the inbox for the observation.</p>'],
  ['Survey: 100 % honest', "<p>Tell us how we're doing. It takes <i>two</i> minutes.</p>"],
];

const types = [
  t('Something new', 'Novidades', 'Novedades'),
  t('Something changed', 'Alterações', 'Cambios'),
  t('Reminders', 'Lembretes', 'Recordatorios'),
];
const methods = ['Portal', 'E-mail', 'Push'];

export const notes: Record<string, Entity> = {
  Notes: {
    key: 'AD_Note_ID',
    own: 'AD_User_ID',
    rows: ({ many, pick, daysAgo, int, chance }) =>
      people.flatMap((person) =>
        many(person.may ? 36 : 4, (i) => {
          const [Reference, TextMsg] = pick(texts);
          const application = pick(applications);
          const withFile = chance(0.2);
          return {
            AD_Note_ID: person.id * 100 + i,
            AD_User_ID: person.id,
            Reference,
            TextMsg,
            Created: daysAgo(i / 2, int(7, 17)),
            Processed: i >= 14,
            AD_Message_ID: application.id,
            AD_Message_Value: application.name,
            Image_URL: null,
            URL: chance(0.3) ? 'https://news.example.com/portal' : null,
            HasAttachment: withFile,
            Attachments: withFile ? [{ AD_Attachment_ID: 1000001, Attachment_Name: 'Plan #1 & costs.txt' }] : [],
          };
        }),
      ),
    update: {},
  },

  UnreadNotes: {
    key: 'AD_Note_ID',
    list: (_, { store, user }) =>
      store.rows('Notes').filter((note) => note['AD_User_ID'] === user.id && !note['Processed']),
  },

  UserNotificationCounts: {
    key: 'AD_User_ID',
    list: (_, { store, user }) => {
      const open = (entity: string) =>
        store.rows(entity).filter((row) => row['AD_User_ID'] === user.id && !row['Processed']).length;
      const counts = [
        { Table_Name: 'AD_Note', Count: open('Notes') },
        { Table_Name: 'AD_WF_Activity', Count: open('WFActivities') },
      ];
      return [{ AD_User_ID: user.id, Counts: counts }];
    },
  },

  // A row for each switch; reading them gives them by application and type.
  NotificationUserConfigurations: {
    key: 'ZV_NotificationUserConfig_ID',
    own: 'AD_User_ID',
    rows: ({ chance }) =>
      people.flatMap((person) =>
        applications.flatMap((application, a) =>
          types.flatMap((_, type) =>
            methods.map((method, m) => ({
              ZV_NotificationUserConfig_ID: person.id * 100 + a * 20 + type * 5 + m,
              AD_User_ID: person.id,
              Application: application.id,
              Type: type,
              ZV_NotificationMethod_Name: method,
              IsActive: m === 0 || chance(0.5),
              IsRequired: m === 0 && type === 0,
            })),
          ),
        ),
      ),
    value: ({ rows }, { key }) =>
      Object.keys(key).length ? rows[0] : applications.map((each) => switches(each, rows)),
    update: { required: ['IsActive'] },
  },
};

const switches = ({ id, name }: (typeof applications)[number], rows: Row[]) => ({
  AD_Message_ID: id,
  MsgText: name,
  Notification_Types: types.map((Name, type) => ({
    ZV_NotificationType_ID: id * 10 + type,
    Name,
    Configurations: rows.filter((row) => row['Application'] === id && row['Type'] === type),
  })),
});
