import { contains, containsAnyCase, filter } from '@core/backend/query';
import { Read } from '@core/backend/read';

/** A company or branch, with the fields that lists need. */
export interface OrganizationSummary {
  AD_Org_ID: number;
  tradingName: string;
  /** Tax number of the company or branch. */
  identificationCode: string;
}

export const selectSummary = '$select=AD_Org_ID,tradingName,identificationCode';

/** Companies and branches: all, or those whose code and name contain these texts. */
export const getOrganizations = (code = '', name = ''): Read<OrganizationSummary[]> => ({
  entity: 'Organizations',
  system: 'system',
  query: [
    '$count=true',
    selectSummary,
    ...filter(contains('identificationCode', code), containsAnyCase('tradingName', name)),
  ],
});

type Texts<K extends string> = Record<K, string | null>;

/** A company or branch with all its data. */
export interface OrganizationRecord {
  /** Code of the company to which a branch belongs; null for a company. */
  parentIdentificationCode: string | null;
  tradingName: string;
  companyName: string;
  identificationCode: string;
  address?:
    | (Texts<
        'postalCode' | 'description' | 'number' | 'complement' | 'district' | 'city' | 'regionName' | 'country'
      > & {
        validadeAddress: boolean;
      })
    | null;
  contact?: Texts<'phone' | 'otherPhone' | 'email'> | null;
  brazilianInfo?: (Texts<'stateInscription' | 'cnae'> & { taxFree: boolean }) | null;
}
