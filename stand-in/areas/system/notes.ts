import { type Entity, people, type Row, t } from '../../area';

const applications = [
  { id: 1000301, name: t('Support', 'Suporte', 'Soporte') },
  { id: 1000302, name: t('Requests', 'Solicitações', 'Solicitudes') },
  { id: 1000303, name: t('Timesheets', 'Folhas de horas', 'Hojas de horas') },
];

const news = 'https://news.example.com/portal';
const banner = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" width="720" height="240"><rect width="720" height="240" fill="#1d5fa6"/>' +
    '<circle cx="600" cy="60" r="140" fill="#2f7fce"/><text x="40" y="135" font-family="sans-serif" font-size="44" ' +
    'fill="#fff">Portal news</text></svg>',
)}`;

/** They follow one another in this order, the newest first. */
const texts: Row[] = [
  {
    Reference: 'Ticket answered',
    TextMsg: '<p>Your ticket was answered. <b>Please confirm</b> the solution.</p>',
    Attachments: [{ AD_Attachment_ID: 1000001, Attachment_Name: 'Plan #1 & costs.txt' }],
  },
  {
    Reference: 'What is new in the portal',
    TextMsg: '<p>Reports open in half the time. Touch the picture to read more.</p>',
    Image_URL: banner,
    URL: news,
  },
  { Reference: 'Timesheet "March" is still open', TextMsg: '<p>Please close it by Friday.</p>', URL: news },
  {
    Reference: 'Maintenance on Sunday from 6:00 to 8:00, of the portal, the web store and all that hangs on them',
    TextMsg:
      'The portal is away for two hours & comes back by itself.\nWhat you have typed until then has to be sent before.\n' +
      'Tickets can be opened by phone meanwhile, as always.',
    Image_URL: banner,
  },
  { Reference: 'Your request was decided', TextMsg: null },
  { Reference: 'Survey: 100 % honest', TextMsg: "<p>Tell us how we're doing. It takes <i>two</i> minutes.</p>" },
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
    rows: ({ many, pick, daysAgo, int }) =>
      people.flatMap((person) =>
        many(person.may ? 48 : 4, (i) => {
          const text = texts[i % texts.length];
          const application = pick(applications);
          return {
            AD_Note_ID: person.id * 100 + i,
            AD_User_ID: person.id,
            Created: daysAgo(i / 2, int(7, 17)),
            Processed: i >= 25,
            AD_Message_ID: application.id,
            AD_Message_Value: application.name,
            Image_URL: null,
            URL: null,
            Attachments: [],
            ...text,
            HasAttachment: !!text['Attachments'],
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
