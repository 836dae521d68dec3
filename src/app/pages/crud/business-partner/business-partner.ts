/*
 * Defines the list of business partners and the form for one partner, as data that the register
 * works with. `partners` describes the search, which the backend sorts and pages. `partner` puts
 * the form together from general fields and an address section, and leaves the conversion between
 * record, form and request body to partner-record. Labels and visible fields depend on the present
 * form values, above all on the partner type, PF for a person and PJ for a company.
 */
import { inject } from '@angular/core';
import { text } from '@core/backend/query';
import { TextsService } from '@core/texts/texts.service';
import { Field, Section } from '@forms/field';
import { Options } from '@forms/option-list';
import { Define } from '@lists/list';
import { RecordDefinition, Register } from '@lists/register';
import { codes } from '@lookups/references';
import { formatTaxNumber } from '@shared/format/formats';
import { AddressFields } from '../address/address-fields';
import {
  activeColumn,
  activeField,
  activeFilter,
  nameFilter,
  organizationChoice,
  pagedList,
  needed,
  partOf,
} from '../common-parts';
import { getPartners, Partner } from '../data/partners';
import { CNPJ, CPF } from '../tax-number';
import {
  changedPartner,
  createdPartner,
  isCompany,
  isPerson,
  keyOf,
  newPartner,
  partnerForm,
  PartnerForm,
  recoveredPartner,
} from './partner-record';

const PARTNER = 'CRUD.BUSINESS_PARTNER';

/**
 * The filter's type is derived from these values. Without the assertion, `active` would have the
 * type null and could take no text.
 */
const start = { code: '', name: '', registration: '', active: null as string | null };
export type Partners = Register<typeof start, Partner, PartnerForm>;

/**
 * The entries after `pagedList` replace those of the same name in it. Because the backend sorts, a
 * column with a computed value has to name the backend columns to sort by.
 */
export const partners: Define<typeof start, Partner> = () => ({
  ...pagedList,
  start,
  fields: [
    { kind: 'text', of: 'code', id: 'code-filter', label: 'CRUD.CODE' },
    nameFilter,
    { kind: 'text', of: 'registration', id: 'registration-filter', label: `${PARTNER}.REGISTRATION` },
    activeFilter(),
  ],
  request: getPartners,
  columns: [
    { caption: 'CRUD.CODE', field: 'Value', class: 'text-nowrap' },
    { caption: 'CRUD.NAME', field: 'Name' },
    { caption: `${PARTNER}.LONG_NAME`, field: 'Name2' },
    {
      caption: `${PARTNER}.REGISTRATION`,
      // A row that isn't PF shows its CNPJ, also when it has no type. The cell takes its text from
      // one of two columns, so sorting needs both.
      value: (row) => (isPerson(row) ? formatTaxNumber(row.LBR_CPF, 'cpf') : formatTaxNumber(row.LBR_CNPJ, 'cnpj')),
      sortBy: ['LBR_CPF', 'LBR_CNPJ'],
      class: 'text-nowrap',
    },
    { caption: `${PARTNER}.CUSTOMER`, field: 'IsCustomer', type: 'yes/no' },
    { caption: `${PARTNER}.MANUFACTURER`, field: 'IsManufacturer', type: 'yes/no' },
    { caption: `${PARTNER}.EMPLOYEE`, field: 'IsEmployee', type: 'yes/no' },
    activeColumn,
  ],
  sort: { by: 'server', field: 'Name', order: 'asc' },
  pages: { by: 'server' },
});

/** The only type of regional registration that has a number. */
const WITH_NUMBER = '1';

/**
 * Has to be called in an injection context because of `inject`. It receives the register so that a
 * label can read the values that the form has at that moment.
 */
function generalFields(register: Partners, types: Options, registrationTypes: Options): Field<PartnerForm>[] {
  const texts = inject(TextsService);
  // A function instead of a fixed text, so the label follows the type: PJ gets the company's
  // wording, while PF and a partner without a type get the person's.
  const fullName = () =>
    texts.translateLabel(isCompany(register.form.values()) ? `${PARTNER}.FULL_NAME` : 'CRUD.INTERNAL_USER.FULL_NAME');
  return [
    { kind: 'text', of: 'Value', id: 'bpartner-code', label: 'CRUD.CODE' },
    {
      kind: 'native',
      of: 'LBR_BPTypeBR',
      id: 'bpartner-type',
      label: `${PARTNER}.PARTNER_TYPE`,
      options: types,
      // A number of the former type would no longer be visible, but the request body is made from
      // the whole form. Without this, a change from PF to PJ would send the old CPF together with
      // the new CNPJ.
      changed: () => ({ LBR_CPF: '', LBR_RG: '', LBR_CNPJ: '' }),
    },
    { kind: 'text', of: 'Name', id: 'bpartner-short-name', label: `${PARTNER}.SHORT_NAME`, ...needed },
    { kind: 'text', of: 'Name2', id: 'bpartner-full-name', label: fullName, ...needed },
    { ...CPF.box, of: 'LBR_CPF', id: 'bpartner-cpf', label: `${PARTNER}.CPF`, shown: isPerson, ...needed },
    { kind: 'text', of: 'LBR_RG', id: 'bpartner-rg', label: 'CRUD.INTERNAL_USER.RG', shown: isPerson },
    { ...CNPJ.box, of: 'LBR_CNPJ', id: 'bpartner-cnpj', label: `${PARTNER}.CNPJ`, shown: isCompany, ...needed },
    { kind: 'check', of: 'IsCustomer', id: 'bpartner-customer', label: `${PARTNER}.CUSTOMER` },
    { kind: 'check', of: 'IsManufacturer', id: 'bpartner-manufacturer', label: `${PARTNER}.MANUFACTURER` },
    { kind: 'check', of: 'IsEmployee', id: 'bpartner-employee', label: `${PARTNER}.EMPLOYEE` },
    {
      kind: 'native',
      of: 'LBR_TypeIE',
      id: 'bpartner-ie-type',
      label: `${PARTNER}.IE_TYPE`,
      options: registrationTypes,
      required: true,
      // Type '2', for example, empties the number, which is then hidden as well. Type '1' returns
      // no changes, so the number in the form stays as it is.
      changed: ({ LBR_TypeIE }) => (LBR_TypeIE === WITH_NUMBER ? {} : { LBR_IE: '' }),
    },
    {
      kind: 'text',
      of: 'LBR_IE',
      id: 'bpartner-ie',
      label: `${PARTNER}.IE_VALUE`,
      shown: ({ LBR_TypeIE }) => LBR_TypeIE === WITH_NUMBER,
      ...needed,
    },
    { kind: 'area', of: 'Description', id: 'bpartner-description', label: 'CRUD.DESCRIPTION', rows: 5 },
    { ...activeField('bpartner-active'), wide: true },
  ];
}

/**
 * The address section. For a new partner it shows the fields of one address. For a stored one it shows a list, or the fields of
 * the address that the user has opened.
 */
function addressSection(register: Partners, address: AddressFields): Section<PartnerForm> {
  // Tests the object and not the position in it, because the first address has position 0, which
  // would count as closed.
  const isOpen = (form: PartnerForm) => !!form.openAddress;
  // While a new partner is created, no address is opened: the fields are visible, but the buttons
  // that belong to an opened address are not.
  const hasFields = (form: PartnerForm) => register.purpose() === 'create' || isOpen(form);
  // Below, `shown` comes after the spread, so it takes the place of a condition that a field
  // brings along.
  const fields: Field<PartnerForm>[] = partOf(address.fields('bpartner-address'));
  return {
    legend: `${PARTNER}.ADDRESS.TITLE`,
    fields: [
      { kind: 'own', id: 'address-list', wide: true, shown: (form) => !hasFields(form) },
      ...fields.map((field) => ({ ...field, shown: hasFields })),
      { kind: 'own', id: 'address-buttons', wide: true, shown: isOpen },
    ],
  };
}

/**
 * The register and the address fields are shared with the caller, so the form, its labels and the
 * address section work on the same values. The rules check only the number that belongs to the
 * present type: a wrong CPF left in a stored company doesn't stop the user from saving, since its
 * field is hidden.
 */
export function partner(register: Partners, address: AddressFields): RecordDefinition<Partner, PartnerForm> {
  const { screen } = register.list;
  const organization = organizationChoice(screen, 'bpartner-organization');
  // The order of the columns decides which list is which: the first result has the partner types,
  // the second the registration types. Both are loaded in `opened` below.
  const [types, registrationTypes] = ['LBR_BPTypeBR', 'LBR_TypeIE'].map((column) =>
    codes('C_BPartner', column)(screen, { later: true, keepsRows: true }),
  );
  return {
    entity: 'BusinessPartners',
    key: 'C_BPartner_ID',
    code: 'Value',
    caption: `${PARTNER}.TITLE`,
    createButton: 'APP.SAVE',
    title: 'Value',
    start: newPartner,
    sections: [
      { legend: 'SYSTEM.GENERAL', fields: [organization.field, ...generalFields(register, types, registrationTypes)] },
      addressSection(register, address),
    ],
    rules: [
      (form) => isPerson(form) && CPF.isWrong(form.LBR_CPF) && { at: 'LBR_CPF', message: 'APP.FIELD_INVALID' },
      (form) => isCompany(form) && CNPJ.isWrong(form.LBR_CNPJ) && { at: 'LBR_CNPJ', message: 'APP.FIELD_INVALID' },
    ],
    fromRecord: partnerForm,
    created: createdPartner,
    changed: changedPartner,
    rowKey: keyOf,
    recovered: recoveredPartner,
    // Compares both names, but neither the code nor the tax number.
    sameAs: ({ Name, Name2 }) => [text('Name', Name), text('Name2', Name2)],
    // Loads the four lists that the form's choices need. The countries belong to the address
    // fields, the other three are made above.
    opened: () => [organization.list, types, registrationTypes, address.countries].forEach((list) => list.load()),
    // Cancel also resets the address values, and with them the country that was preselected for a
    // new partner, so it has to be set again.
    cancelled: () => address.presetCountry(),
  };
}
