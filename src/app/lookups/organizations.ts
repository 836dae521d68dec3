import { contains, containsAnyCase, filter } from '@core/backend/query';
import { Read } from '@core/backend/read';

/** A company or a branch, as lists name it. */
export interface OrganizationSummary {
  AD_Org_ID: number;
  tradingName: string;
  /** Its tax number. */
  identificationCode: string;
}

export const selectSummary = '$select=AD_Org_ID,tradingName,identificationCode';

/** Companies and branches: all, or those whose code and name hold these texts. */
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

/** All that is known of a company or a branch. */
export interface OrganizationRecord {
  /** The code of a branch's company; null for a company. */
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
