import { anyOf, bare, filter, text } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { getReferences } from '@core/backend/references';

/** A contract record with the user id of the delivery manager it belongs to. */
export interface Owned {
  ZVX_DeliveryManager_ID: number | null;
}

/** One customer's budget. */
export interface Budget extends Owned {
  Zvx_BudgetedAmount?: number | null;
  /** True if the customer was retained. */
  ZVX_IsWithheld?: boolean;
}

export interface Billing extends Owned {
  IsActive?: boolean;
  /** True for work in progress, which is listed but left out of the sums. */
  IsWip?: boolean;
  ZVX_ProjectType?: string | null;
  ZVX_BilledAmount?: number | null;
  Reference?: string | number | null;
  ZVX_ProjectName?: string | null;
  ZVX_SONum?: string | null;
  /** An ISO date; "0" or empty until it is invoiced. */
  DateInvoiced?: string | null;
  Zvx_Fiscal_Number?: string | null;
}

export interface OpportunityGoal extends Owned {
  /** Number of opportunities to generate. */
  ZVX_Goal?: number | null;
  /** Number of opportunities to convert. */
  ZVX_Conversion?: number | null;
}

export interface CostSum {
  zvxDeliveryManagerID: number | null;
  expense?: number | null;
  billedAmount?: number | null;
}

/** Costs and billing of a project in one month. */
export interface CostDetail extends CostSum {
  cPeriodID?: number;
  cPeriodName?: string | null;
  nameDM?: string | null;
  reference?: string | null;
  /** The project's type. */
  timeMaterial?: string | null;
  zvxProjectName?: string | null;
  tallyonProjectNumber?: string | null;
  tallyonProject?: string | null;
}

export interface Meeting {
  idDM: number | string | null;
  /** "Y" when it took place. */
  realizado?: string | null;
}

type Id = number | string;

const contracts = <Row>(entity: string, field: string, period: Id): Read<Row[]> => ({
  entity,
  system: 'system',
  query: filter(bare(field, period)),
});

export const getContractBudget = (period: Id) => contracts<Budget>('ZVX_ContractBudgeted', 'C_Period_ID', period);
export const getContractBilling = (period: Id) => contracts<Billing>('ZVX_ContractBilling', 'C_Period_ID', period);
export const getContractGoalOpportunity = (period: Id) =>
  contracts<OpportunityGoal>('ZVX_ContractGoalOpportunity', 'C_Period_ID', period);
export const getContractOportunityGenerated = (period: Id) =>
  contracts<Owned>('ZVX_ContractOpportunity', 'ZVX_GeneratedPeriod_ID', period);
export const getContractOportunityConverted = (period: Id) =>
  contracts<Owned>('ZVX_ContractOpportunity', 'ZVX_ConvertedPeriod_ID', period);

const costs = <Row>(summed: boolean, period: Id): Read<Row[]> => ({
  entity: 'CostBilled',
  query: filter(bare('sum', summed), bare('cPeriodID', period)),
});

export const getCostBilled = (period: Id) => costs<CostSum>(true, period);
export const getCostBilledDetail = (period: Id) => costs<CostDetail>(false, period);

export const getMeetingDM = (period: Id): Read<{ meetingDmIndicatorList?: Meeting[] | null }[]> => ({
  entity: 'MeetingDM',
  query: filter(text('indicador', 'Y'), bare('periodo', period)),
});

/** The names of the project types. */
export const getProjectReferences = () => getReferences('ZVX_ContractBilling', 'ZVX_ProjectType');

/** Picture ids of some users. Don't call it with an empty list: the answer would contain all users. */
export const getDeliveryManagerImages = (
  users: readonly number[],
): Read<{ AD_User_ID: number; AD_Image_ID: number | null }[]> => ({
  entity: 'AD_User',
  query: [...filter(anyOf('AD_User_ID', users, { as: bare, brackets: 'never' })), '$select=AD_Image_ID,AD_User_ID'],
});
