import { computed } from '@angular/core';
import { manualFocus } from '@core/values/page';
import { Options } from '@forms/option-list';
import { RecordDefinition } from '@lists/register';
import { Certificate, CertificateNames, getList, start as noFilter } from './certificate-list';

/**
 * A certificate as its form holds it. It has no key until its file has been registered, and after that no name until it is read
 * again.
 */
export interface CertificateValues extends Omit<Certificate, 'Name'> {
  Name?: string;
  /** The password of the file, for a new certificate. */
  filePassword: string;
  password: string;
  removePassword: boolean;
}

const noPassword = { filePassword: '', password: '', removePassword: false };

export const start: CertificateValues = {
  LBR_DigitalCertificate_ID: 0,
  Description: null,
  LBR_CertType: null,
  ValidFrom: null,
  ValidTo: null,
  HasPassword: false,
  AD_Org_ID: null,
  ...noPassword,
};

/** The values for the second step of a new certificate, with what the backend has read from its file. */
export const registered = (read: Partial<Certificate>, filePassword: string): CertificateValues => ({
  ...start,
  ...read,
  Name: undefined,
  HasPassword: true,
  filePassword,
});

/** The password to send: an empty text deletes the stored one, null keeps it, and any other text replaces it. */
function passwordOf({ removePassword, password, filePassword }: CertificateValues): string | null {
  if (removePassword) return '';
  return password.trim() ? password : filePassword || null;
}

/**
 * The validity dates are sent back exactly as they were received. If they were converted to a `Date` and back, the time zone
 * would shift them with each save.
 */
export const bodyOf = (values: CertificateValues) => ({
  LBR_DigitalCertificate_ID: values.LBR_DigitalCertificate_ID,
  AD_Org_ID: values.AD_Org_ID,
  Description: values.Description,
  LBR_CertType: values.LBR_CertType,
  ValidFrom: values.ValidFrom,
  ValidTo: values.ValidTo,
  Password: passwordOf(values),
  HasPassword: values.HasPassword,
  Name: values.Name,
});

const TEXTS = 'CRUD.CERTIFICATE';

export function certificateForm(
  names: CertificateNames,
  values: () => CertificateValues,
): RecordDefinition<Certificate, CertificateValues> {
  const { organizations, types } = names;
  const stored = computed(() => values().AD_Org_ID);
  const offered: Options = {
    id: 'AD_Org_ID',
    text: 'tradingName',
    loading: organizations.loading,
    rows: computed(() => {
      const unknown = stored() && !organizations.find(stored()) ? [stored()] : [];
      const others = [0, ...unknown].map((AD_Org_ID) => ({
        AD_Org_ID,
        tradingName: names.organization({ AD_Org_ID }),
      }));
      return [...others, ...organizations.rows().filter(({ AD_Org_ID }) => AD_Org_ID !== 0)];
    }),
  };
  return {
    entity: 'Certificates',
    key: 'LBR_DigitalCertificate_ID',
    code: 'Description',
    title: 'Name',
    caption: `${TEXTS}.CERTIFICATE`,
    all: () => getList(noFilter),
    fromRecord: (row: Certificate) => ({ ...row, ...noPassword }),
    changed: bodyOf,
    cancelled: () => manualFocus('pagetitle'),
    start,
    fields: [
      {
        kind: 'native',
        of: 'AD_Org_ID',
        holdsNumber: true,
        id: 'certificate-organization',
        label: 'APP.ORGANIZATION.ALL',
        help: `${TEXTS}.COMPANY_ALL_MSG`,
        options: offered,
        required: true,
      },
      {
        kind: 'text',
        of: 'Description',
        id: 'certificate-description',
        label: 'CRUD.DESCRIPTION',
        required: true,
        noBlanks: true,
      },
      { kind: 'fact', id: 'certificate-validity', label: `${TEXTS}.VALIDITY`, text: names.validity },
      {
        kind: 'native',
        of: 'LBR_CertType',
        id: 'certificate-type',
        label: `${TEXTS}.TYPE`,
        options: types,
        locked: true,
      },
      {
        kind: 'password',
        of: 'password',
        id: 'certificate-password',
        label: `${TEXTS}.PASSWORD`,
        placeholder: () => (values().HasPassword ? '******' : ''),
      },
      {
        kind: 'check',
        of: 'removePassword',
        id: 'certificate-remove-password',
        label: `${TEXTS}.PASSWORD_REMOVE`,
        shown: ({ HasPassword }) => HasPassword,
      },
    ],
  };
}
