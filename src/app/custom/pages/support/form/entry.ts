import { ProcessType } from '@lookups/ticket-lists';
import { chosen } from '@core/backend/query';
import { NOWHERE, Path } from './category-path';
import { Demands } from './demands';

export interface Priority {
  /** "1" is the most urgent. */
  priority: string;
  description: string;
}

/**
 * How to reproduce a problem. `environment` and `knownSolution` hold the chosen text in the user's language, as it will stand
 * in the ticket.
 */
export interface DetailFields {
  environment: string | null;
  transaction: string;
  variant: string;
  knownSolution: string | null;
  keyUser: string;
  steps: string;
}

export const noDetails: DetailFields = {
  environment: null,
  transaction: '',
  variant: '',
  knownSolution: null,
  keyUser: '',
  steps: '',
};

/** The values of the form's fields. */
export interface Entry extends DetailFields {
  type: ProcessType | null;
  path: Path;
  priority: Priority | null;
  client: string | null;
  notifier: string | null;
  subject: string;
  text: string;
}

export const nothingEntered: Entry = {
  ...noDetails,
  type: null,
  path: NOWHERE,
  priority: null,
  client: null,
  notifier: null,
  subject: '',
  text: '',
};

/** Id of the field for the category on one level. */
export const levelId = (level: number): string => `default-select-category${level > 1 ? `-${level}` : ''}`;

const fullDetails: [id: string, of: keyof DetailFields][] = [
  ['cmb-environment', 'environment'],
  ['txt-transaction', 'transaction'],
  ['txt-simulation-var', 'variant'],
  ['txt-desc-step', 'steps'],
  ['txt-known-solution', 'knownSolution'],
  ['txt-kUser', 'keyUser'],
];
const shortDetails = fullDetails.filter(([, of]) => of === 'steps' || of === 'keyUser');
const detailsFor = { none: [], full: fullDetails, short: shortDetails };

type Value = [id: string, value: unknown];

/** Ids of the fields that are empty, or hold nothing but blanks. */
const emptyOf = (fields: Value[]): string[] =>
  fields.filter(([, value]) => !value || !chosen(String(value).trim())).map(([id]) => id);

/** Ids of the levels that require a category and have none. */
export const emptyLevels = ({ path }: Entry, { required }: Demands): string[] =>
  emptyOf(path.map((category, i) => [levelId(i + 1), category ?? !required[i]]));

/** Ids of the fields of a new ticket that are empty though required, or too long. The last one gets the focus. */
export function missingFields(entry: Entry, demands: Demands, withClient: boolean): string[] {
  const clients: Value[] = [
    ['select-client', entry.client],
    ['select-notificator', entry.notifier],
  ];
  return [
    ...emptyOf([
      ['detail', demands.details === 'none' ? entry.text : 'told by the details'],
      // The backend stores no longer subject.
      ['description', entry.subject.length <= 40 && entry.subject],
      ['default-select-priority', entry.priority],
      ...(withClient ? clients : []),
      ['default-select-process-type', entry.type],
    ]),
    ...emptyLevels(entry, demands),
    ...emptyOf(detailsFor[demands.details].map(([id, of]) => [id, entry[of]])),
  ];
}
