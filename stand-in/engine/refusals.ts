import { phrase, t, type Texts } from './texts';

export interface ServiceError {
  type: string;
  code: string;
  message: string | Texts;
  moreInfo: string | null;
  date: string;
  details: { message: string | Texts; type: string; code: string; moreInfo: string | null }[];
}

/** Thrown wherever a call can't be served; the server answers with its status and the error envelope. */
export class Refusal extends Error {
  readonly errors: ServiceError[];

  constructor(
    readonly status: number,
    type: string,
    code: string,
    message: string | Texts,
    details: (string | Texts)[] = [],
  ) {
    super(typeof message === 'string' ? message : message.en_US);
    const rest = { type, code, moreInfo: null };
    this.errors = [
      {
        ...rest,
        message,
        date: new Date().toISOString(),
        details: details.map((text) => ({ ...rest, message: text })),
      },
    ];
  }
}

/**
 * Refuses a request that breaks a rule of the firm. As in the real backend, the answer has `errors`, but a status of success.
 */
export const breaksRule = (message: string | Texts, ...details: (string | Texts)[]) =>
  new Refusal(200, 'com.zv.tessera.rule', '001', message, details);

export const badQuery = (message: string) => new Refusal(400, 'com.zv.tessera.odata', '400', message);

export const badToken = (message: string | Texts) => new Refusal(401, 'com.zv.tessera.oauth2', '001', message);

export const noRight = (what: string) =>
  new Refusal(
    403,
    'com.zv.tessera.access',
    '403',
    t(`Your role may not ${what}.`, 'Seu perfil não permite esta ação.', 'Su perfil no permite esta acción.'),
  );

const absent = t("doesn't exist.", 'não existe.', 'no existe.');

export const notFound = (what: string | Texts) =>
  new Refusal(404, 'com.zv.tessera.odata', '404', phrase`${what} ${absent}`);

export const missingFields = (fields: string[]) =>
  new Refusal(
    400,
    'com.zv.tessera.validation',
    '002',
    t('Fill in the required fields.', 'Preencha os campos obrigatórios.', 'Complete los campos obligatorios.'),
    fields,
  );
