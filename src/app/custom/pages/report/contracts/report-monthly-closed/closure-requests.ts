import { withoutZeros } from '@lookups/ticket-lists';
import { Observable } from 'rxjs';
import { Answer } from '@core/backend/answer';
import { HttpClientService } from '@core/backend/http-client.service';
import { bare, chosen, filter, plain, text } from '@core/backend/query';
import { mapRead, Read } from '@core/backend/read';

/** The closure of a contract for one month: what it had, used and kept. */
export interface Closure {
  ZVX_ContractClosureProcess_ID: number;
  C_Period_ID: number;
  ZV_ContractSupplement_ID: number;
  ZV_Contract_ID: number;
  Reference: string;
  Business_Partner: string | null;
  /** No column shows this text, but the search box finds it. */
  Contract: string | null;
  Year: number | string;
  Month: number | string;
  Contract_Type: string | null;
  /** "H" for hours; anything else counts tickets. */
  Contract_Unit_Type: string | null;
  Qty_Previous_Balance: number | null;
  SALDO_ANTERIOR?: number | null;
  Baseline: number | null;
  /** Consumption is booked as a negative number. */
  Qty_Consumption: number | null;
  Qty_Bank_Hour: number | null;
  Qty_Adjustment: number | null;
  Qty_Result: number | null;
  Closure_Status: string;
  Is_Next_Month_Draft: string | null;
}

export interface ClosureRecord {
  ZVX_ContractClosureProcess_ID: number;
  ZVX_ClosureStatus: string;
  ZVX_QtyAdjustment: number | null;
}

/** A correction of a closure's balance. A stored one has more fields than these, which must be sent back with it. */
export interface Adjustment {
  Value: number;
  /** "M" for an adjustment that a user has entered. */
  Type: string;
  Name: string;
}

/** "C" confirms, "R" refuses. */
export type Decision = 'C' | 'R';

export const getMonthlyClosed = (
  period: string | null,
  contract: string | null,
): Read<{ Closures: Closure[] | null }[]> => ({
  entity: 'ContractClosureProcess',
  query: filter(
    text('Contract_ID', contract && withoutZeros(contract), () => chosen(contract)),
    bare('C_Period_ID', period),
  ),
});

export const getDetails = (closure: number): Read<ClosureRecord | null> => ({
  entity: `ZVXContractClosureProcess(${plain(closure)})`,
});

/**
 * Filters by an id. The filter is sent even if the id is missing, because the response would otherwise contain other closures.
 */
const id = (name: string, value: unknown) => bare(name, Number(value));

export function getAdjustments(
  closure: Pick<Closure, 'C_Period_ID' | 'ZV_ContractSupplement_ID'>,
): Read<Adjustment[] | null | undefined> {
  const read: Read<{ Adjustments: Adjustment[] | null }[]> = {
    entity: 'ContractClosureAdjustment',
    query: filter(
      id('C_Period_ID', closure.C_Period_ID),
      id('ZV_ContractSupplement_ID', closure.ZV_ContractSupplement_ID),
    ),
  };
  return mapRead(read, ([first]) => first?.Adjustments);
}

/** Starts a calculation in the backend although it is a GET request, so it must be sent only when the user asks for it. */
export const reprocessContract = (closure: number): Read => ({
  entity: 'ReprocessContractClosure',
  query: filter(id('Contract_Closure_Process_ID', closure)),
});

const post = (http: HttpClientService, entity: string, body: object): Observable<Answer> =>
  http.odataPost(entity, body, { system: 'zv' });

export const saveAdjustments = (http: HttpClientService, Adjustments: readonly Adjustment[]) =>
  post(http, 'ContractClosureAdjustment', { Adjustments });

export const closeContractByPeriod = (http: HttpClientService, period: string, closures: readonly Closure[]) =>
  post(http, 'CloseContractsPeriod', {
    Period: period,
    Contracts: closures.map((closure) => ({ Contract_Closure_ID: String(closure.ZVX_ContractClosureProcess_ID) })),
  });

export const workFlowClosure = (http: HttpClientService, closure: number, Action: Decision) =>
  post(http, 'WorkflowContractClosure', { Closure_ID: String(closure), Action });
