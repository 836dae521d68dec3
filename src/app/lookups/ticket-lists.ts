import { filter, quoted, text } from '@core/backend/query';
import { mapRead, Read } from '@core/backend/read';
import { Screen } from '@core/screen/screen';
import { lookup, OptionList } from '@forms/option-list';
import { Category, CategoryRecord, toCategory } from './ticket-categories';

export interface Contract {
  /** The id can have leading zeros. */
  Contract_ID: string;
  Title: string;
}

/** Removes the leading zeros of a contract's id, as most entities expect it. */
export const withoutZeros = (contract: string): string => contract.replace(/^0+/, '');

/** A process type. It determines which categories a ticket can have. */
export interface ProcessType {
  id: string;
  status: string;
  description: string;
  note: string;
}

type ProcessTypeRecord = Record<'Type' | 'Status' | 'Description' | 'Note', string>;

const toProcessType = ({ Type, Status, Description, Note }: ProcessTypeRecord): ProcessType => ({
  id: Type,
  status: Status,
  description: Description,
  note: Note,
});

const getContracts = (): Read<{ Lt_Contracts: Contract[] }[]> => ({ entity: 'ReportContracts' });

/** All process types, or with "create" only those for which the user may open tickets. */
export function getAuthorization(transaction?: string | null): Read<ProcessType[]> {
  const read: Read<ProcessTypeRecord[]> = {
    entity: 'SupportAuthorizationChecks',
    system: 'system',
    query: transaction === 'create' ? filter(text('Filter_ACTVT', 'true')) : [],
  };
  return mapRead(read, (types) => types.map(toProcessType));
}

/** The categories of a process type, on all levels. */
function getCategories(type: string, create: boolean): Read<Category[]> {
  const read: Read<CategoryRecord[]> = {
    entity: `SupportAuthorizationChecks(${quoted(type)})/SupportCategories`,
    system: 'system',
    query: create ? filter(text('Transaction', 'create')) : [],
  };
  return mapRead(read, (categories) => categories.map(toCategory));
}

/** The contracts of the signed-in user. */
export const ownContracts = lookup(() => mapRead(getContracts(), ([first]) => first?.Lt_Contracts), {
  id: 'Contract_ID',
  text: 'Title',
});

export const processTypes = lookup(() => getAuthorization(), { id: 'id', text: 'description' });

/** The categories of a process type, by its id. With `create`, only those for which the user may open tickets. */
export const categoryList = (screen: Screen, create: boolean, loaded?: (rows: readonly Category[]) => void) =>
  new OptionList(screen, (type: string) => getCategories(type, create), { id: 'id', text: 'description', loaded });
