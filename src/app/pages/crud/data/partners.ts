import { Clause, containsAnyCase, either, plain, quoted } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { Page } from '@lists/page';
import { Active, isActive, listOf } from './list-query';
import { PartnerLocation } from './places';

export interface Partner {
  /** Missing in a new partner. */
  C_BPartner_ID?: number;
  AD_Org_ID: number | null;
  Value: string | null;
  Name: string;
  /** Full name of a person, or trading name of a company. */
  Name2: string | null;
  Description: string | null;
  IsCustomer: boolean;
  IsManufacturer: boolean;
  IsEmployee: boolean;
  IsActive: boolean;
  /** "PF" for a person, who has a CPF and an RG, or "PJ" for a company, which has a CNPJ. */
  LBR_BPTypeBR: string | null;
  LBR_CPF: string | null;
  LBR_RG: string | null;
  LBR_CNPJ: string | null;
  /** Type of the regional registration; `LBR_IE` is its number. */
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

/**
 * Condition for a typed tax number. The backend stores them without dots, so only digits count; a text without any digits
 * matches every partner.
 */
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
