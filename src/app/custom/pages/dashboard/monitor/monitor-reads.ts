import { ACTIVE, anyOf, bare, filter, orderBy } from '@core/backend/query';
import { Read } from '@core/backend/read';

// An environment is a web store. Its queries are checks, grouped into processes. A return is one run of a query; it meets some of
// the results that are defined for the query, and its output comes in pages.

export interface Environment {
  ZV_MonWStore_ID: number;
  Name: string;
  /** True if the screen shows the environment in turn with others, without anybody choosing it. */
  ZV_IsProActiveMonitoring: boolean;
}

export interface Colour {
  ZV_ColorHexa: string;
  ZV_ColorHexaFont: string;
  /** The lower the number, the more urgent. */
  ZV_Priority: number;
}

interface Described {
  Name: string;
  Description?: string | null;
  Help?: string | null;
  ZV_MonWStoreQueryColor_ID_Ex?: Colour | null;
}

export interface Process extends Described {
  ZV_MonWStoreQueryProcess_ID: number;
  SeqNo: number | string;
  ZV_Icon?: string | null;
}

export interface Return {
  ZV_MonWStoreRet_ID: number;
  Description?: string | null;
  /** "E" for a run that ended in error. */
  DocStatus: string;
  StartTime?: string | null;
  EndTime?: string | null;
  ZV_IsSatisfiedReturn: boolean;
  ZV_TotalRecord: number;
}

export interface Query extends Described {
  /** The latest run. */
  ZV_MonWStoreRet_ID_Ex?: Return | null;
  ZV_MonWStoreQueryProcess_ID_Ex?: Process | null;
}

export interface QueryResult extends Described {
  Operation: string;
  ZV_Value: string | number;
}

export interface MetResult {
  ZV_MonWStoreRet_ID: number;
  ZV_MonWStoreQueryResult_ID_Ex?: QueryResult | null;
}

export interface OutputPage {
  ZV_PageNumber: number;
  ZV_TotalRecord: number;
  ZV_QueryResult: string;
}

const COLOUR = `ZV_MonWStoreQueryColor_ID_Ex($select=Description,ZV_ColorHexa,ZV_ColorHexaFont,ZV_Priority,Name,Value;$filter=${ACTIVE})`;
const RETURN = `ZV_MonWStoreRet_ID_Ex($filter=${ACTIVE};$select=Description,DocStatus,EndTime,ZV_IsSatisfiedReturn,ZV_MonWStoreQuery_ID,ZV_MonWStoreRet_ID,ZV_TotalRecord,StartTime)`;
const PROCESS = `ZV_MonWStoreQueryProcess_ID_Ex($filter=${ACTIVE};$select=Description,ZV_Icon,ZV_MonWStoreQueryProcess_ID,Help,Name,SeqNo;$expand=${COLOUR})`;
const RESULT = `ZV_MonWStoreQueryResult_ID_Ex($select=Description,ZV_Notify,ZV_Value,Help,Name,Operation;$expand=${COLOUR})`;

export const getEnvironments = (): Read<Environment[]> => ({
  entity: 'ZV_MonWStore',
  system: 'system',
  query: [...orderBy('Name', 'asc'), ...filter(ACTIVE), '$select=ZV_MonWStore_ID,Name,ZV_IsProActiveMonitoring'],
});

export const getAllQueries = (environment: number | null): Read<Query[] | null> => ({
  entity: 'ZV_MonWStoreQuery',
  system: 'system',
  query: [
    ...filter(bare('ZV_MonWStore_ID', environment), ACTIVE),
    '$select=Description,Name,SeqNo,Help,ZV_MonWStoreQuery_ID,ZV_MonWStoreRet_ID',
    `$expand=${RETURN},${COLOUR},${PROCESS}`,
    ...orderBy('SeqNo'),
  ],
});

export const getAllReturnResults = (returns: readonly number[]): Read<MetResult[] | null> => ({
  entity: 'ZV_MonWStoreRetResult',
  system: 'system',
  query: [
    ...filter(ACTIVE, anyOf('ZV_MonWStoreRet_ID', returns, { as: bare, brackets: 'always' })),
    '$select=ZV_MonWStoreRet_ID',
    `$expand=${RESULT}`,
  ],
});

export const getResultDetail = (returnId: number): Read<OutputPage[] | null> => ({
  entity: 'ZV_MonWStoreRetItem',
  system: 'system',
  query: [
    ...filter(ACTIVE, bare('ZV_MonWStoreRet_ID', returnId)),
    '$select=ZV_QueryResult,ZV_PageNumber,ZV_TotalRecord',
  ],
});
