/*
 * Generates sample notes and notification switches for each person and answers the portal's
 * questions about them. Unread notes and counts are computed from the stored rows on each call, so
 * setting Processed on a note changes both at once. Switches are stored flat, one row per person,
 * application, type and method, and are nested only when they are read without a key. An update
 * addresses one flat row.
 */
import { type Area, breaksRule, people, type Row, t } from '../../area';

/**
 * The ids serve both as AD_Message_ID of the notes and as Application of the switches. asOffered
 * compares with 1000303 literally, so a change of that id has to be made there too.
 */
const applications = [
  { id: 1000301, name: t('Support', 'Suporte', 'Soporte') },
  { id: 1000302, name: t('Requests', 'Solicitações', 'Solicitudes') },
  { id: 1000303, name: t('Timesheets', 'Folhas de horas', 'Hojas de horas') },
];

const news = 'https://news.example.com/portal';
/**
 * The picture travels inside the URL itself. Without the encoding, the # of the first colour would
 * start a URL fragment and cut the SVG off there.
 */
const banner = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" width="720" height="240"><rect width="720" height="240" fill="#1d5fa6"/>' +
    '<circle cx="600" cy="60" r="140" fill="#2f7fce"/><text x="40" y="135" font-family="sans-serif" font-size="44" ' +
    'fill="#fff">Portal news</text></svg>',
)}`;

/** Texts of the sample notes, the newest first. */
const texts: Row[] = [
  {
    Reference: t('Ticket answered', 'Chamado respondido', 'Llamado respondido'),
    TextMsg: t(
      '<p>Your ticket was answered. <b>Please confirm</b> the solution.</p>',
      '<p>Seu chamado foi respondido. <b>Confirme</b> a solução.</p>',
      '<p>Su llamado fue respondido. <b>Confirme</b> la solución.</p>',
    ),
    Attachments: [{ AD_Attachment_ID: 1000001, Attachment_Name: 'Plan #1 & costs.txt' }],
  },
  {
    Reference: t('What is new in the portal', 'Novidades do portal', 'Novedades del portal'),
    TextMsg: t(
      '<p>Reports open in half the time. Touch the picture to read more.</p>',
      '<p>Os relatórios abrem na metade do tempo. Toque na imagem para ler mais.</p>',
      '<p>Los informes abren en la mitad del tiempo. Toque la imagen para leer más.</p>',
    ),
    Image_URL: banner,
    URL: news,
  },
  {
    Reference: t(
      'Timesheet "March" is still open',
      'A folha de horas "Março" está aberta',
      'La hoja de horas "Marzo" sigue abierta',
    ),
    TextMsg: t(
      '<p>Please close it by Friday.</p>',
      '<p>Feche-a até sexta-feira.</p>',
      '<p>Ciérrela antes del viernes.</p>',
    ),
    URL: news,
  },
  {
    Reference: t(
      'Maintenance on Sunday from 6:00 to 8:00, of the portal, the web store and all that hangs on them',
      'Manutenção no domingo das 6:00 às 8:00, do portal, da loja virtual e de tudo o que depende deles',
      'Mantenimiento el domingo de 6:00 a 8:00, del portal, de la tienda web y de todo lo que depende de ellos',
    ),
    TextMsg: t(
      'The portal is away for two hours & comes back by itself.\nWhat you have typed until then has to be sent before.\n' +
        'Tickets can be opened by phone meanwhile, as always.',
      'O portal sai do ar por duas horas & volta sozinho.\nO que foi digitado até lá precisa ser enviado antes.\n' +
        'Enquanto isso, chamados podem ser abertos por telefone, como sempre.',
      'El portal se ausenta dos horas & vuelve por sí mismo.\nLo que haya escrito debe enviarse antes.\n' +
        'Mientras tanto puede abrir llamados por teléfono, como siempre.',
    ),
    Image_URL: banner,
  },
  {
    Reference: t('Your request was decided', 'Sua solicitação foi decidida', 'Su solicitud fue decidida'),
    TextMsg: null,
  },
  {
    Reference: t('Survey: 100 % honest', 'Pesquisa: 100 % sincera', 'Encuesta: 100 % sincera'),
    TextMsg: t(
      "<p>Tell us how we're doing. It takes <i>two</i> minutes.</p>",
      '<p>Conte como estamos indo. Leva <i>dois</i> minutos.</p>',
      '<p>Cuéntenos cómo vamos. Toma <i>dos</i> minutos.</p>',
    ),
  },
];

/**
 * The position in this list is the Type number in the stored switches, so reordering changes their
 * meaning: Reminders has to stay at index 2, which asOffered tests.
 */
const types = [
  t('Something new', 'Novidades', 'Novedades'),
  t('Something changed', 'Alterações', 'Cambios'),
  t('Reminders', 'Lembretes', 'Recordatorios'),
];
/**
 * Position matters here too: index 0 is the method that starts active everywhere and is required
 * for type 0. The name 'Push' is compared literally in asOffered.
 */
const methods = ['Portal', 'E-mail', 'Push'];

export const area: Area = {
  system: {
    Notes: {
      key: 'AD_Note_ID',
      own: 'AD_User_ID',
      // The index is added to a hundredfold person id, so ids stay unique as long as a person has
      // at most 100 notes: person 1000203 with i = 7 gives 100020307. Notes from index 25 on start
      // as processed, so somebody with only 4 notes has them all unread.
      rows: ({ many, pick, happened, int }) =>
        people.flatMap((person) =>
          many(person.may ? 48 : 4, (i) => {
            // Cycles through the six texts: i = 7 takes texts[1].
            const text = texts[i % texts.length];
            const application = pick(applications);
            // The spread of the text has to follow the null and empty defaults, so that a text
            // with a picture, link or attachment replaces them and the other rows still have these
            // fields.
            return {
              AD_Note_ID: person.id * 100 + i,
              AD_User_ID: person.id,
              Created: happened(i / 2, int(7, 17)),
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
      // Reads the whole store instead of the rows handed in, so it has to select the user's own
      // notes itself.
      list: (_, { store, user }) =>
        store.rows('Notes').filter((note) => note['AD_User_ID'] === user.id && !note['Processed']),
    },

    UserNotificationCounts: {
      key: 'AD_User_ID',
      list: (_, { store, user }) => {
        // Counts by the same rule as UnreadNotes. It works for both entities because notes and
        // activities share the fields AD_User_ID and Processed.
        const open = (entity: string) =>
          store.rows(entity).filter((row) => row['AD_User_ID'] === user.id && !row['Processed']).length;
        // The test for the counts takes them by position, notes first and activities second.
        const counts = [
          { Table_Name: 'AD_Note', Count: open('Notes') },
          { Table_Name: 'AD_WF_Activity', Count: open('WFActivities') },
        ];
        // There is one row even when both counts are 0.
        return [{ AD_User_ID: user.id, Counts: counts }];
      },
    },

    // There is a row for each switch. The answer groups them by application and type.
    NotificationUserConfigurations: {
      key: 'ZV_NotificationUserConfig_ID',
      own: 'AD_User_ID',
      // Makes 3 × 3 × 3 = 27 rows per person. The steps of 20 and 5 keep the ids apart:
      // application 1, type 2, method 1 adds 20 + 10 + 1 = 31, and the largest addition is 52.
      // There is room for five applications, four types and five methods before ids collide.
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
      // A row asked for by key goes out flat and as it is stored, without asOffered. Without a
      // key, the answer has one nested entry per application.
      value: ({ rows }, { key }) =>
        Object.keys(key).length ? rows[0] : applications.map((each) => switches(each, rows)),
      update: {
        required: ['IsActive'],
        // The check comes before save, so a refused change leaves the stored row as it was.
        run: ({ store, key }, save) => {
          const id = key['ZV_NotificationUserConfig_ID'];
          const cell = store
            .rows('NotificationUserConfigurations')
            .find((row) => row['ZV_NotificationUserConfig_ID'] === id);
          // The ?. lets an id that matches no stored row, such as the 0 from asOffered, pass on to
          // save.
          if (cell?.['IsRequired']) throw breaksRule(notYours);
          return save();
        },
      },
    },
  },
};

/**
 * Can stand below area because it is read only when an update runs, after the module has been
 * loaded. The same holds for switches.
 */
const notYours = t(
  'This notification cannot be switched.',
  'Esta notificação não pode ser alterada.',
  'Esta notificación no se puede cambiar.',
);

/**
 * Returns a switch as the portal gets it. Reminders of timesheets can't be pushed, so nobody has a record for that: the id is
 * 0.
 */
const asOffered = (cell: Row): Row =>
  cell['Application'] === 1000303 && cell['Type'] === 2 && cell['ZV_NotificationMethod_Name'] === 'Push'
    ? { ...cell, ZV_NotificationUserConfig_ID: 0, IsActive: false }
    : cell;

/**
 * Nests the flat rows of one application under its types, in the order of types. The type id is
 * derived from both: application 1000302 and type 1 give 10003021. A type without rows still
 * appears, with an empty Configurations list.
 */
const switches = ({ id, name }: (typeof applications)[number], rows: Row[]) => ({
  AD_Message_ID: id,
  MsgText: name,
  Notification_Types: types.map((Name, type) => ({
    ZV_NotificationType_ID: id * 10 + type,
    Name,
    Configurations: rows.filter((row) => row['Application'] === id && row['Type'] === type).map(asOffered),
  })),
});
