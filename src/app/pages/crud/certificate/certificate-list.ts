/*
 * Reads the active certificates and describes their list: filter, columns, order and exported
 * file. `certificateNames` loads the organizations and types and turns ids and dates into text;
 * its result is handed to the list here and to the certificate form, so both show the same names.
 * The rows are sorted by these names, which is why the list waits for both lookups. The first
 * search is dropped if a lookup has failed, and later ones are passed on to `settle`.
 */
import { inject } from '@angular/core';
import { ACTIVE, bare, filter } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { getReferenceNames } from '@core/backend/references';
import { Screen } from '@core/screen/screen';
import { TextsService } from '@core/texts/texts.service';
import { formatDateFilterDayBegin, formatDateFilterDayEnd } from '@core/values/dates';
import { sortArray } from '@core/values/lists';
import { OptionList, yesOrNo } from '@forms/option-list';
import { ListDefinition } from '@lists/definition';
import { getOrganizations, OrganizationSummary } from '@lookups/organizations';
import { DateFormatPipe } from '@shared/format/date-format.pipe';
import { Column } from '@shared/table/table-column';

export interface Certificate {
  /**
   * 0 in the form's start values, as long as the certificate has no key.
   */
  LBR_DigitalCertificate_ID: number;
  /** The backend reads name, type and validity from the file. */
  Name: string;
  Description: string | null;
  LBR_CertType: string | null;
  /**
   * Kept as the text that was received and not as a `Date`, because the form sends it back
   * unchanged.
   */
  ValidFrom: string | null;
  ValidTo: string | null;
  /**
   * Tells only whether there is a password. The password itself isn't among the columns that are
   * read.
   */
  HasPassword: boolean;
  /** 0 means all organizations. */
  AD_Org_ID: number | null;
}

/**
 * The assertions are needed because `CertificateFilter` is derived from these values; null alone
 * would allow nothing else. The form passes the same start values to `getList` to read without a
 * user's filter.
 */
export const start = {
  organization: null as OrganizationSummary | null,
  from: null as Date | null,
  to: null as Date | null,
  hasPassword: null as string | null,
};
export type CertificateFilter = typeof start;

const getTypes = () => getReferenceNames('LBR_DigitalCertificate', 'LBR_CertType');

/**
 * `ACTIVE` is part of the query whatever the user enters. The selected columns have to match the
 * fields of `Certificate`: a field that is missing here would be undefined at run time, although
 * its type says otherwise.
 */
export const getList = ({ organization, hasPassword, from, to }: CertificateFilter): Read<Certificate[]> => ({
  entity: 'Certificates',
  system: 'system',
  query: [
    ...filter(
      ACTIVE,
      bare('AD_Org_ID', organization?.AD_Org_ID),
      bare('HasPassword', hasPassword),
      bare('ExpirationFrom', formatDateFilterDayBegin(from)),
      bare('ExpirationTo', formatDateFilterDayEnd(to)),
    ),
    '$select=LBR_DigitalCertificate_ID,Name,Description,LBR_CertType,ValidFrom,ValidTo,HasPassword,AD_Org_ID',
  ],
});

/** Functions that convert the values of a certificate to text, for both the list and the form. */
export function certificateNames(screen: Screen) {
  // `inject` makes an injection context necessary for the call of this function.
  const [dates, texts] = [inject(DateFormatPipe), inject(TextsService)];
  const types = new OptionList(screen, getTypes, { id: 'Value', text: 'Name' });
  // The organizations are requested at once, the types only from the `loaded` callback. `types`
  // has to be declared first because the callback uses it.
  const organizations = new OptionList(screen, () => getOrganizations(), {
    id: 'AD_Org_ID',
    text: 'tradingName',
    loaded: () => types.load(),
  }).load();
  // The texts are looked up at each call, so they follow what the lists contain by then. Id 0
  // gives '*'; an id without a name, such as 12, gives '12', and null gives an empty text.
  return {
    types,
    organizations,
    /**
     * The name of an organization. "*" means that all companies may use the certificate, so an unknown organization is shown by
     * its id instead.
     */
    organization: ({ AD_Org_ID: id }: Pick<Certificate, 'AD_Org_ID'>): string =>
      id === 0 ? '*' : (organizations.textOf(id) ?? String(id ?? '')),
    // Formats both dates and puts the translated connecting word between them.
    validity: ({ ValidFrom, ValidTo }: Pick<Certificate, 'ValidFrom' | 'ValidTo'>): string =>
      [ValidFrom, ValidTo]
        .map((day) => dates.transform(day, 'date'))
        .join(` ${texts.translateLabel('CRUD.CERTIFICATE.VALIDITY_CONNECTOR')} `),
  };
}
export type CertificateNames = ReturnType<typeof certificateNames>;

const TEXTS = 'CRUD.CERTIFICATE';

/** `settle` makes a search wait until the company that the user has typed is found. */
export function certificateList(
  names: CertificateNames,
  settle: (goOn: () => void) => void,
): ListDefinition<CertificateFilter, Certificate> {
  const { organizations, types } = names;
  // Shared by the table and the exported file, which arrange the columns differently. `satisfies`
  // checks them as columns but keeps the property names, so a mistyped `column.` name is a compile
  // error.
  const column = {
    organization: { caption: 'APP.ORGANIZATION.ALL', field: 'AD_Org_ID', value: names.organization },
    name: { caption: 'CRUD.NAME', field: 'Name' },
    description: { caption: 'CRUD.DESCRIPTION', field: 'Description' },
    type: { caption: `${TEXTS}.TYPE`, field: 'LBR_CertType', value: (row) => types.textOf(row.LBR_CertType) },
    password: { caption: `${TEXTS}.HAS_PASSWORD`, field: 'HasPassword', type: 'yes/no' },
  } satisfies Record<string, Column<Certificate>>;
  // Belongs to one call of `certificateList` and is true until its first search.
  let opening = true;
  return {
    panel: 'collapsed',
    start,
    fields: [
      { kind: 'own', of: 'organization', id: 'organization', label: 'APP.ORGANIZATION.ALL' },
      { kind: 'dates', from: 'from', to: 'to', labels: [`${TEXTS}.VALIDIY_FROM`, `${TEXTS}.VALIDIY_TO`] },
      {
        kind: 'native',
        of: 'hasPassword',
        id: 'has-password',
        label: `${TEXTS}.HAS_PASSWORD`,
        options: yesOrNo(),
      },
    ],
    runs: 'on open',
    waitsFor: [organizations, types],
    // If a list couldn't be loaded when the screen opened, the automatic search doesn't start. The user's own search does, and
    // loads the list again.
    beforeSearch: (goOn) => {
      // A stopped search never reaches `goOn`, so nothing is requested.
      const stopped = opening && (organizations.failed() || types.failed());
      // Reset even when the search is stopped; otherwise the user's own search would be stopped as
      // well while a lookup is marked as failed.
      opening = false;
      if (!stopped) settle(goOn);
    },
    request: getList,
    // The backend delivers only the organization's id, so each row is paired with its name, sorted
    // by it and unpaired again. Id 0 is sorted as '*', and an unknown organization by the text of
    // its id.
    rows: (rows) =>
      sortArray(
        rows.map((row) => ({ row, name: names.organization(row) })),
        'name',
      ).map(({ row }) => row),
    rowKey: 'LBR_DigitalCertificate_ID',
    columns: [
      column.organization,
      column.name,
      column.description,
      { caption: `${TEXTS}.VALIDITY`, field: 'ValidFrom', type: 'day', text: names.validity },
      column.type,
      column.password,
    ],
    sort: { field: 'AD_Org_ID', order: 'asc' },
    file: {
      name: 'certifications',
      columns: [
        column.organization,
        column.description,
        column.name,
        { caption: `${TEXTS}.VALIDIY_FROM`, field: 'ValidFrom', type: 'day' },
        { caption: `${TEXTS}.VALIDIY_TO`, field: 'ValidTo', type: 'day' },
        column.type,
        column.password,
      ],
    },
  };
}
