import { filter, quoted, text } from '@core/backend/query';
import { Answer } from '@core/backend/answer';
import { Screen } from '@core/screen/screen';
import { OptionList } from '@forms/option-list';
import { Read } from '@core/backend/read';
import { Category, toCategory } from './ticket-categories';

export interface Contract {
  /** May begin with zeros. */
  Contract_ID: string;
  Title: string;
}

/** A process type as lists and hand-offs keep it. */
export interface ProcessType {
  id: string;
  status: string;
  description: string;
  note: string;
}

export const toProcessType = ({ Type, Status, Description, Note }: any): ProcessType => ({
  id: Type,
  status: Status,
  description: Description,
  note: Note,
});

export const getContracts = (): Read => ({ entity: 'ReportContracts' });

/** All process types, or with "create" those of which the user may open tickets. */
export const getAuthorization = (transaction?: string | null): Read => ({
  entity: 'SupportAuthorizationChecks',
  system: 'system',
  query: transaction === 'create' ? filter(text('Filter_ACTVT', 'true')) : [],
});

/** The categories of a process type, of every level. */
export const getCategories = (type: string, create = false): Read => ({
  entity: `SupportAuthorizationChecks(${quoted(type)})/SupportCategories`,
  system: 'system',
  query: create ? filter(text('Transaction', 'create')) : [],
});

/** The contracts of the signed-in user. */
export const ownContracts = (screen: Screen, loaded?: (contracts: readonly Contract[]) => void) =>
  new OptionList<Contract>(screen, getContracts, {
    id: 'Contract_ID',
    text: 'Title',
    rows: ({ value }: Answer) => value?.[0]?.Lt_Contracts,
    loaded,
  }).load();

export const processTypes = (screen: Screen) =>
  new OptionList<ProcessType>(screen, () => getAuthorization(), {
    id: 'id',
    text: 'description',
    rows: ({ value }: Answer<any[]>) => value?.map(toProcessType),
  }).load();

/** Load them with the id of a process type. */
export const ticketCategories = (screen: Screen) =>
  new OptionList<Category, [string]>(screen, (type) => getCategories(type), {
    id: 'id',
    text: 'description',
    rows: ({ value }: Answer<any[]>) => value?.map(toCategory),
  });
