/*
 * Supplies the fixed texts that the portal fetches: messages by code, help texts as translations,
 * and reference lists. The compact tables at the top are turned into rows once, when the module
 * loads. The reference lists join the workflow states from the workflow module with the feedback
 * types defined here, so both are answered by one entity.
 */
import { type Area, reference, type Row, t, type Texts } from '../../area';
import { appId } from './app';
import { workflowStates } from './workflow';

/**
 * Each entry is a tuple of type, text and optional tip, and its key becomes the Value by which a
 * message is found. The {0} in a text is stored as it stands and has to appear in all three
 * languages. An entry without a tip gets MsgTip null in its row.
 */
const messages: Record<string, [type: string, text: Texts, tip?: Texts]> = {
  'com.zv.tessera.app-002': [
    'E',
    t(
      'This version of the app is too old. Update it to sign in.',
      'Esta versão do aplicativo é antiga demais. Atualize-a para entrar.',
      'Esta versión de la aplicación es demasiado antigua. Actualícela para iniciar sesión.',
    ),
  ],
  'com.zv.tessera.app-006': [
    'I',
    t(
      'Nothing was found for these filters.',
      'Nada foi encontrado com estes filtros.',
      'No se encontró nada con estos filtros.',
    ),
  ],
  'com.zv.tessera.app-016': [
    'E',
    t('The parameter {0} is missing.', 'Falta o parâmetro {0}.', 'Falta el parámetro {0}.'),
    t(
      'Ask an administrator to add it.',
      'Peça a um administrador para incluí-lo.',
      'Pida a un administrador que lo agregue.',
    ),
  ],
  'com.zv.tessera.app-017': [
    'I',
    t(
      'A new version of the app is available.',
      'Há uma nova versão do aplicativo.',
      'Hay una nueva versión de la aplicación.',
    ),
  ],
  'com.zv.tessera.app-021': [
    'W',
    t(
      'Your browser blocks notifications of the portal.',
      'Seu navegador bloqueia as notificações do portal.',
      'Su navegador bloquea las notificaciones del portal.',
    ),
  ],
  'com.zv.tessera.user-022': [
    'W',
    t(
      'This user belongs to no partner.',
      'Este usuário não tem parceiro de negócio.',
      'Este usuario no tiene socio comercial.',
    ),
  ],
  'com.zv.tessera.workflow-003': [
    'E',
    t("This document can't be shown.", 'Este documento não pode ser exibido.', 'Este documento no se puede mostrar.'),
  ],
};

/** Texts that the server sends in place of the portal's built-in ones. They are JSON with nested keys. */
const dictionary = (text: Texts) => {
  // JSON.stringify escapes the quotes in a text: "24x7" becomes \"24x7\". Pasting the value into a
  // template would give broken JSON for customHelp.
  const json = (value: string) => JSON.stringify({ APP: { HELP: { CONTENT_2: value } } });
  // Each language gets a complete JSON string of its own, so the choice of a language yields a
  // whole dictionary and not a fragment.
  return t(json(text.en_US), json(text.pt_BR), json(text.es_CO));
};

const help = t(
  'Our desk answers on working days from 8:00 to 18:00.',
  'Nosso suporte atende em dias úteis, das 8h às 18h.',
  'Nuestra mesa atiende en días hábiles, de 8:00 a 18:00.',
);
/**
 * Goes under the same nested key as help, but is served by AppCustomTranslations. It differs by
 * the clause on contracts, which shows which of the two texts is on screen.
 */
const customHelp = t(
  'Our desk answers on working days from 8:00 to 18:00, and contracts "24x7" at any hour.',
  'Nosso suporte atende em dias úteis, das 8h às 18h, e contratos "24x7" a qualquer hora.',
  'Nuestra mesa atiende en días hábiles, de 8:00 a 18:00, y contratos "24x7" a toda hora.',
);

/**
 * The letters are the codes of the list, and the texts are what they are shown as.
 */
const feedbackTypes = reference('ZV_AppFeedback', 'ZV_AppFeedbackType', {
  S: t('Suggestion', 'Sugestão', 'Sugerencia'),
  P: t('Problem', 'Problema', 'Problema'),
  C: t('Compliment', 'Elogio', 'Felicitación'),
});

/**
 * Both translation entities hold a single row under appId, so a lookup with another application id
 * finds nothing. AppDefaultValues has no rows and gives an empty list.
 */
export const area: Area = {
  system: {
    Messages: {
      key: 'Value',
      rows: Object.entries(messages).map(([Value, [MsgType, MsgText, MsgTip = null]]): Row => ({
        Value,
        MsgText,
        MsgTip,
        MsgType,
        IsActive: true,
      })),
    },
    AppTranslations: { key: 'ZV_App_ID', rows: [{ ZV_App_ID: appId, result: dictionary(help) }] },
    AppCustomTranslations: { key: 'ZV_App_ID', rows: [{ ZV_App_ID: appId, result: dictionary(customHelp) }] },
    CReferenceLists: { rows: [...workflowStates, ...feedbackTypes] },
    AppDefaultValues: { rows: [] },
  },
};
