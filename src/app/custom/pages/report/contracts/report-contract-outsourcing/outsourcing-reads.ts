/*
 * Describes the rows of the outsourcing contract report and builds the request that reads them
 * from the filter form. `start` holds the form's empty values and also gives the form its type, so
 * a criterion added there has to be passed on in `getProjectList` too before it narrows the
 * result.
 */
import { bare, each, filter, given, text } from '@core/backend/query';
import { Read } from '@core/backend/read';

export interface SurplusRateEntry {
  Name: string | null;
  Description: string | null;
  Surplus_Percent: number | null;
  Surplus_Value: number | null;
}

type Texts =
  | 'Business_Partner'
  | 'Contract_Type'
  | 'Delivery_Manager'
  | 'DMSubstituto'
  | 'Account_Executive'
  | 'Sponsor_Name'
  | 'Recebedor_Fatura'
  | 'Responsavel_Tecnico'
  | 'Supplement_Desc'
  | 'Supplement_Type'
  | 'Doc_Status'
  | 'Supplement_observation'
  | 'Reference'
  | 'Sales_Type'
  | 'Base_Date'
  | 'Next_Adjustment_Date'
  | 'currency'
  | 'Faturamento_Rateado'
  | 'Additional_Closng_Type'
  | 'Contract_Unity_Type'
  | 'Contract_Risck';
type Figures =
  | 'Contract_ID'
  | 'Supplement_ID'
  | 'Qty'
  | 'Indice'
  | 'Surplus_Percent'
  | 'Contract_Baseline_QTY'
  | 'Contract_Manage_Percent'
  | 'Hour_Bank_Limit'
  | 'Bank_Hours_Expiration';

/**
 * The figures may be numbers or strings, so convert them before calculating. The three money
 * fields are numbers or null. The surplus list may be missing, null or empty, and readers have to
 * accept all three.
 */
export type OutsourcingContractRow = Record<Texts, string | null> &
  Record<Figures, string | number | null> &
  Record<'Unit_Value' | 'ZV_SuplusValue' | 'Total_Value', number | null> & {
    Surplus_Value_List?: SurplusRateEntry[] | null;
  };

export const start = {
  partners: [] as string[],
  status: null as string | null,
  manager: null as string | null,
  executive: null as string | null,
  contract: null as string | null,
  reference: null as string | null,
};
export type OutsourcingFilter = typeof start;

/**
 * Several partners may be chosen, so `each` applies `bare` to the whole list, while the other
 * criteria hold one value.
 */
export const getProjectList = (form: OutsourcingFilter): Read<OutsourcingContractRow[]> => ({
  entity: 'ReportContractOutsourcing',
  query: filter(
    each(bare, 'Filter_BP_ID', form.partners),
    bare('Filter_DM_ID', form.manager),
    bare('Filter_AE_ID', form.executive),
    text('Filter_SAP_Reference', form.reference, given),
    text('Filter_Status_ID', form.status),
    text('Filter_Contract_ID', form.contract),
  ),
});
