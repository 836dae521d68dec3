import { Clause, containsAnyCase, either, plain, quoted } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { Page } from '@lists/page';
import { Active, isActive, listOf } from './list-query';
import { PartnerLocation } from './places';

export interface Partner {
  /** A new one has none. */
  C_BPartner_ID?: number;
  AD_Org_ID: number | null;
  Value: string | null;
  Name: string;
  /** A person's full name, a company's trading name. */
  Name2: string | null;
  Description: string | null;
  IsCustomer: boolean;
  IsManufacturer: boolean;
  IsEmployee: boolean;
  IsActive: boolean;
  /** "PF" is a person, who has a CPF and an RG; "PJ" is a company, which has a CNPJ. */
  LBR_BPTypeBR: string | null;
  LBR_CPF: string | null;
  LBR_RG: string | null;
  LBR_CNPJ: string | null;
  /** The type of the regional registration, and its number. */
  LBR_TypeIE: string | null;
  LBR_IE: string | null;
  C_BPartner_Locations: PartnerLocation[] | null;
}

export interface PartnerFilter {
  code?: string;
  name?: string;
  registration?: string;
  active?: Active;
}

/** Tax numbers are stored without their dots. A text without digits finds everybody. */
function hasTaxNumber(typed = ''): Clause {
  const digits = quoted(typed.replace(/\D/g, ''));
  return typed.trim() ? either([`contains(LBR_CPF,${digits})`, `contains(LBR_CNPJ,${digits})`]) : null;
}

export const getPartners = ({ code, name, registration, active }: PartnerFilter = {}, page?: Page): Read<Partner[]> =>
  listOf(
    'BusinessPartners',
    [containsAnyCase('Value', code), containsAnyCase('Name', name), hasTaxNumber(registration), isActive(active)],
    page,
  );

export const getPartner = (id: number): Read<Required<Partner> | null> => ({
  entity: `BusinessPartners(${plain(id)})`,
  system: 'system',
});
