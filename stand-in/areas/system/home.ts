/*
 * Provides what belongs to each user on the home screen: panels, favourites, devices and feedback.
 * Panels and first favourites are worked out for each person, from his roles and the menu, and are
 * owned through AD_User_ID. Changes go through small handlers that check a rule first, then call
 * save, and then choose what to answer: the row with a message, a message alone or nothing.
 */
import { answer, type Area, breaksRule, people, type Row, t } from '../../area';
import { menuId } from '../../engine/menu';
import { appId } from './app';

const saved = t('Saved.', 'Salvo.', 'Guardado.');

const welcome = t(
  '<h4>Welcome to the portal</h4><p>Open tickets, file requests &amp; read your reports in <b>one</b> place.</p>',
  '<h4>Bem-vindo ao portal</h4><p>Chamados, solicitações &amp; relatórios em <b>um</b> só lugar.</p>',
  '<h4>Bienvenido al portal</h4><p>Llamados, solicitudes &amp; informes en <b>un</b> solo lugar.</p>',
);

const news = t(
  '<ul><li>Nightly backup: done</li><li>Web store: <a href="https://news.example.com">what is new</a></li></ul>',
  '<ul><li>Backup noturno: concluído</li><li>Loja virtual: <a href="https://news.example.com">novidades</a></li></ul>',
  '<ul><li>Copia nocturna: lista</li><li>Tienda web: <a href="https://news.example.com">novedades</a></li></ul>',
);

/**
 * The order here is the order on the screen, because the index of a panel becomes its SeqNo.
 * Fields left out, such as IsCollapsible, get their defaults when the rows are made.
 */
const widgets: Row[] = [
  {
    Value: 'FAVOURITE',
    HTML: null,
    Name: t('Favourites', 'Favoritos', 'Favoritos'),
    Description: t('Your own short cuts', 'Seus atalhos', 'Sus accesos directos'),
    Help: t(
      'The star beside a title adds its screen.',
      'A estrela ao lado do título adiciona a tela.',
      'La estrella junto al título agrega la pantalla.',
    ),
    ZV_WidgetMaxColumn: 12,
    ZV_IsObligatory: true,
  },
  {
    Value: 'WELCOME',
    HTML: welcome,
    Name: t('Welcome', 'Boas-vindas', 'Bienvenida'),
    Description: '',
    Help: null,
    ZV_WidgetMaxColumn: 6,
    ZV_IsObligatory: false,
  },
  {
    Value: 'NEWS',
    HTML: news,
    Name: t('News', 'Notícias', 'Noticias'),
    Description: t('From the operation', 'Da operação', 'De la operación'),
    Help: null,
    ZV_WidgetMaxColumn: 6,
    ZV_IsObligatory: false,
  },
];

/** A panel that is off until the user switches it on in his profile. */
const tips: Row = {
  Value: 'TIPS',
  HTML: t(
    '<p>The search above the menu finds every screen.</p>',
    '<p>A busca acima do menu encontra todas as telas.</p>',
    '<p>La búsqueda sobre el menú encuentra todas las pantallas.</p>',
  ),
  Name: t('Tips', 'Dicas', 'Consejos'),
  Description: '',
  Help: null,
  ZV_WidgetMaxColumn: 6,
  ZV_IsObligatory: false,
  IsActive: false,
};

/** Panels with unusual settings. Only the administrator has them, to show what else a panel can be. */
const unusual: Row[] = [
  {
    Value: 'CUSTOM',
    HTML: null,
    Name: t('Own panel', 'Painel próprio', 'Panel propio'),
    Description: '',
    Help: null,
    ZV_WidgetMaxColumn: 4,
    ZV_IsObligatory: false,
  },
  {
    Value: 'RULES',
    HTML: t(
      'Who changes a role tells its owner.',
      'Quem altera um perfil avisa o responsável.',
      'Quien cambia un perfil le avisa a su responsable.',
    ).map((rule) => `<ol>${`<li>${rule}</li>`.repeat(12)}</ol>`),
    Name: t('House rules', 'Regras da casa', 'Reglas de la casa'),
    Description: t('They always stay', 'Sempre ficam', 'Siempre permanecen'),
    Help: null,
    ZV_WidgetMaxColumn: 8,
    ZV_WidgetMaxLine: 8,
    ZV_IsObligatory: true,
    IsCollapsedByDefault: true,
  },
  {
    Value: 'CONTACT',
    HTML: t(
      '<p>Who keeps the portal: <a href="mailto:portal@zv.example.com">portal@zv.example.com</a></p>',
      '<p>Quem cuida do portal: <a href="mailto:portal@zv.example.com">portal@zv.example.com</a></p>',
      '<p>Quién cuida el portal: <a href="mailto:portal@zv.example.com">portal@zv.example.com</a></p>',
    ),
    Name: t('Contact', 'Contato', 'Contacto'),
    Description: '',
    Help: null,
    ZV_WidgetMaxColumn: 12,
    ZV_IsObligatory: false,
    IsCollapsible: false,
  },
  {
    Value: 'NOT BUILT',
    HTML: null,
    Name: t('Not built', 'Não construído', 'No construido'),
    Description: '',
    Help: null,
    ZV_WidgetMaxColumn: 6,
    ZV_IsObligatory: false,
  },
];

/**
 * Each panel row starts from defaults and spreads the widget last, so the widget's own fields win:
 * TIPS stays inactive and RULES gets 8 lines instead of 0. Row ids are the person's id times ten
 * plus the index, which leaves room for ten panels. Administrators use eight of them, 0 to 7, with
 * TIPS at 7; for the others TIPS is at 3. An eleventh panel would run into the ids of the next
 * person.
 */
export const area: Area = {
  system: {
    AppWidgetUsers: {
      key: ['ZV_App_ID', 'ZV_AppWidgetUser_ID'],
      own: 'AD_User_ID',
      rows: people.flatMap((person) =>
        [...widgets, ...(person.roles.includes('admin') ? unusual : []), tips].map((widget, index) => ({
          ZV_App_ID: appId,
          ZV_AppWidgetUser_ID: person.id * 10 + index,
          ZV_AppWidget_ID: 1000000 + index,
          AD_User_ID: person.id,
          SeqNo: index,
          IsActive: true,
          IsCollapsible: true,
          IsCollapsedByDefault: false,
          ZV_WidgetMaxLine: 0,
          ...widget,
        })),
      ),
      update: {
        run: ({ body, store, key }, save) => {
          // The stored row is needed because the body may hold just the changed fields, without
          // ZV_IsObligatory.
          const widget = store
            .rows('AppWidgetUsers')
            .find((row) => row['ZV_AppWidgetUser_ID'] === key['ZV_AppWidgetUser_ID']);
          const fixed = t('This panel always stays.', 'Este painel sempre fica.', 'Este panel siempre permanece.');
          // Only switching off is refused. The strict comparison lets a body without IsActive
          // pass, so an obligatory panel can still be moved or collapsed.
          if (widget?.['ZV_IsObligatory'] && body['IsActive'] === false) throw breaksRule(fixed);
          save();
          return null;
        },
      },
    },

    AppUserFavourites: {
      key: 'ZV_AppUserFavourite_ID',
      own: 'AD_User_ID',
      // An entry without roles goes to everybody, any other to people who share at least one role
      // with it. The index is counted after the filter, so SeqNo has no gaps for entries that a
      // person doesn't get. As with the panels, the ids have room for ten favourites per person.
      rows: (_, menu) =>
        people.flatMap(({ id, roles }) =>
          menu
            .filter((entry) => entry.favourite && (!entry.roles || roles.some((role) => entry.roles?.includes(role))))
            .map((entry, index) => ({
              ZV_AppUserFavourite_ID: id * 10 + index,
              AD_User_ID: id,
              ZV_AppMenu_ID: menuId(entry),
              SeqNo: index,
              IsActive: true,
            })),
        ),
      create: {
        required: ['ZV_AppMenu_ID'],
        run: ({ body, store, user }, save) => {
          // Compares the user as well, since two people may have the same favourite. This has to
          // run before save, or it would find the new row itself. An inactive favourite counts as
          // taken too.
          const taken = store
            .rows('AppUserFavourites')
            .some((row) => row['AD_User_ID'] === user.id && row['ZV_AppMenu_ID'] === body['ZV_AppMenu_ID']);
          if (taken) throw breaksRule(t('This is a favourite already.', 'Já é um favorito.', 'Ya es un favorito.'));
          // Set here because the body needs to bring only the menu entry, while the sample
          // favourites have IsActive as well.
          return answer(save({ IsActive: true }), saved);
        },
      },
      update: {},
      remove: { run: (_, save) => answer(save(), saved) },
    },

    AppUserDevices: {
      key: 'ZV_AppUserDevice_ID',
      own: 'AD_User_ID',
      create: { required: ['ZV_AppUserDeviceType'] },
    },

    AppFeedbacks: {
      key: 'ZV_AppFeedback_ID',
      own: 'AD_User_ID',
      create: {
        required: ['ZV_AppFeedbackType', 'Help'],
        // The feedback is stored, but the answer carries a message of thanks in place of the row.
        run: (_, save) => {
          save();
          return answer(
            null,
            t('Thank you for your feedback.', 'Obrigado pela sua opinião.', 'Gracias por su opinión.'),
          );
        },
      },
    },
  },
};
