import { bare, filter, plain } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { TextKey } from '@core/texts/dictionaries';
import { OrganizationRecord, OrganizationSummary, selectSummary } from '@lookups/organizations';
import { Fact } from '@shared/facts/facts.component';
import { formatTaxNumber } from '@shared/format/formats';

export const getCompanies = (): Read<OrganizationSummary[] | null> => ({
  entity: 'Companies',
  system: 'system',
  query: [selectSummary],
});

export const getBranchesByOrganization = (company: number): Read<OrganizationSummary[] | null> => ({
  entity: 'Branches',
  system: 'system',
  query: [...filter(bare('AD_Org_Parent_ID', company, () => true)), selectSummary],
});

export const getDetails = (id: number): Read<OrganizationRecord | null> => ({
  entity: `Organizations(${plain(id)})`,
  system: 'system',
});

const DETAILS = 'APP.ORGANIZATION.DETAILS';

export function detailsOf(record: OrganizationRecord): { legend: TextKey; facts: Fact[] }[] {
  const { tradingName, identificationCode, address, contact } = record;
  return [
    {
      legend: 'SYSTEM.GENERAL',
      facts: [
        { label: `${DETAILS}.NAME`, text: tradingName },
        { label: `${DETAILS}.CODE`, text: formatTaxNumber(identificationCode, 'cnpj') },
      ],
    },
    {
      legend: `${DETAILS}.ADDRESS.TITLE`,
      facts: [
        { label: `${DETAILS}.ADDRESS.POSTAL_CODE`, text: address?.postalCode },
        { label: `${DETAILS}.ADDRESS.DESCRIPTION`, text: address?.description },
        { label: `${DETAILS}.ADDRESS.NUMBER`, text: address?.number },
        { label: `${DETAILS}.ADDRESS.COMPLEMENT`, text: address?.complement },
        { label: `${DETAILS}.ADDRESS.CITY`, text: address?.city },
        { label: `${DETAILS}.ADDRESS.REGION`, text: address?.regionName },
        { label: `${DETAILS}.ADDRESS.COUNTRY`, text: address?.country },
      ],
    },
    {
      legend: `${DETAILS}.CONTACT.TITLE`,
      facts: [
        { label: `${DETAILS}.CONTACT.PHONE`, text: contact?.phone },
        { label: `${DETAILS}.CONTACT.OTHER_PHONE`, text: contact?.otherPhone },
        { label: `${DETAILS}.CONTACT.EMAIL`, text: contact?.email, long: true },
      ],
    },
  ];
}
