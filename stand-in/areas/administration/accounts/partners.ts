/*
 * Supplies business partners: sample rows for customers, employees and other people, and the rules
 * for storing and deleting them. The rows share one set of defaults, which is also used when an
 * employee's account needs a new partner. Storing checks the required numbers, then the tax
 * number, then the addresses, and calls `save` only when these have passed. Deleting doesn't
 * remove dependent records, but is refused as long as there are any.
 */
import { validateCNPJ, validateCPF } from '../../../../src/app/core/values/tax-numbers';
import {
  ADDRESS,
  type Area,
  breaksRule,
  type Call,
  cpf,
  customerById,
  customers,
  type Employee,
  type Make,
  missingFields,
  organizations,
  reference,
  type Row,
  t,
  users,
} from '../../../area';
import { sampleAddress, storedAddress } from './places';
import { administrators, deleted, ofOwnPartner, rowOf, saved } from './rules';

/** Id of the business partner that stands for an employee. Only the last employee with an account has none. */
export const partnerOf = (employee: Employee): number | null =>
  employee === users.at(-1) ? null : employee.id + 500_000;

/** The customers that the screen of business partners lists. The reports know more. */
export const keptCustomers = customers.slice(0, 136);

/**
 * The defaults describe an active natural person who is not a taxpayer. `more` is spread last, so
 * it can replace any of them, even the id.
 */
export const partnerRow = (id: number, name: string, more: Row): Row => ({
  C_BPartner_ID: id,
  AD_Org_ID: 0,
  Value: `P${id}`,
  Name: name,
  Name2: name,
  Description: null,
  IsCustomer: false,
  IsManufacturer: false,
  IsEmployee: false,
  IsActive: true,
  LBR_BPTypeBR: 'PF',
  LBR_CPF: '',
  LBR_RG: '',
  LBR_CNPJ: '',
  LBR_TypeIE: '9',
  LBR_IE: '',
  C_BP_Group_ID: 1000000,
  C_BPartner_Locations: [],
  ...more,
});

function partnerRows(make: Make): Row[] {
  const { chance, int, many, personName, pick } = make;
  let made = 0;
  // `made` counts the addresses of companies and other partners together, so their ids don't
  // repeat. It is read for the id before `made++` raises it: the first company's three addresses
  // get the ids 2000000 to 2000002 and the turns 0 to 2. Only the first address of a partner is
  // placed in the given city.
  const addresses = (count: number, city?: string | null) =>
    many(count, (i) => sampleAddress(make, 2_000_000 + made, made++, i ? null : city));
  const companies = keptCustomers.map(({ id, code, name, cnpj, active, city }, i) =>
    partnerRow(id, name, {
      Value: code,
      Name2: i % 2 ? name : `${name} Ltda.`,
      IsCustomer: true,
      IsManufacturer: chance(0.2),
      IsActive: active,
      LBR_BPTypeBR: 'PJ',
      LBR_CNPJ: cnpj,
      ...(i % 3 ? {} : { LBR_TypeIE: '1', LBR_IE: String(int(100_000_000, 999_999_999)) }),
      C_BPartner_Locations: addresses([3, 1, 0, 1][i % 4], city),
    }),
  );
  // `partnerOf` serves as the filter too: it returns null for the last employee, who is dropped.
  // Employee 1000202, for example, gets partner 1500202.
  const staff = users.filter(partnerOf).map((employee) =>
    partnerRow(partnerOf(employee)!, employee.name, {
      AD_Org_ID: employee.organization.id,
      Value: employee.code,
      IsEmployee: true,
      IsActive: employee.active,
      LBR_CPF: employee.cpf,
    }),
  );
  // Every fourth of these has no type and no tax number. `store` accepts such a partner, because
  // without a type it asks for no number.
  const others = many(32, (i) =>
    partnerRow(1_600_000 + i, personName(), {
      AD_Org_ID: pick(organizations).id,
      Description: i % 3 ? null : t('Freelance trainer', 'Instrutor autônomo', 'Instructor independiente'),
      IsActive: i % 8 !== 7,
      ...(i % 4 ? { LBR_CPF: cpf(1_600_000 + i), LBR_RG: String(int(1e7, 9e7)) } : { LBR_BPTypeBR: null }),
      C_BPartner_Locations: addresses(i % 2),
    }),
  );
  return [...companies, ...staff, ...others];
}

const wrongNumber = t('The tax number is wrong.', 'O número fiscal é inválido.', 'El número fiscal no es válido.');
const usedNumber = t(
  'Another partner has this tax number.',
  'Outro parceiro já tem este número fiscal.',
  'Otro socio ya tiene este número fiscal.',
);
const stillNeeded = t(
  'A partner with users or contracts can’t be deleted.',
  'Um parceiro com usuários ou contratos não pode ser excluído.',
  'Un socio con usuarios o contratos no se puede eliminar.',
);

export function checkTaxNumber({ store }: Call, field: 'LBR_CPF' | 'LBR_CNPJ', number: string, partner: unknown): void {
  // Only bare digits are accepted, since the next check compares numbers as exact strings and
  // would miss the same number written with dots. `partner` is left out of that comparison, so a
  // record can keep its own number.
  if (/\D/.test(number) || !(field === 'LBR_CPF' ? validateCPF : validateCNPJ)(number)) throw breaksRule(wrongNumber);
  if (store.rows('BusinessPartners').some((row) => row[field] === number && row['C_BPartner_ID'] !== partner))
    throw breaksRule(usedNumber);
}

function store(call: Call, save: (more: Row) => Row) {
  const { body } = call;
  const id = call.key['C_BPartner_ID'] ?? call.store.newId();
  const taxField = ({ PF: 'LBR_CPF', PJ: 'LBR_CNPJ' } as const)[body['LBR_BPTypeBR'] as 'PF' | 'PJ'];
  // Which numbers are needed depends on the other fields, so they can't stand in `required`. A
  // `PJ` with `LBR_TypeIE` 1 and both numbers empty gives LBR_CNPJ and LBR_IE. Entries that don't
  // apply are false or undefined and drop out.
  const missing = [taxField, body['LBR_TypeIE'] === '1' && 'LBR_IE'].filter((field) => field && !body[field]);
  if (missing.length) throw missingFields(missing as string[]);
  if (taxField) checkTaxNumber(call, taxField, body[taxField], id);
  const locations: Row[] = (body['C_BPartner_Locations'] ?? []).map((entry: Row) => storedAddress(call, entry));
  // Stored addresses that the request doesn't mention are kept.
  const others = ((rowOf(call, 'BusinessPartners', id)?.['C_BPartner_Locations'] ?? []) as Row[]).filter(
    (before) => !locations.some((entry) => entry['C_Location'].C_Location_ID === before['C_Location'].C_Location_ID),
  );
  // Addresses from the request move to the end: if 1, 2 and 3 are stored and the request has 2,
  // the order becomes 1, 3, 2.
  const all = [...others, ...locations];
  return saved(save({ C_BPartner_ID: id, Value: body['Value'] || `P${id}`, C_BPartner_Locations: all }));
}

const write = { by: ['admin'], required: ['AD_Org_ID', 'Name', 'Name2', 'LBR_TypeIE'], run: store } as const;

export const area: Area = {
  system: {
    BusinessPartners: {
      key: 'C_BPartner_ID',
      read: administrators,
      rows: partnerRows,
      list: ofOwnPartner,
      create: write,
      update: write,
      remove: {
        by: ['admin'],
        run: ({ key, store }, remove) => {
          const id = key['C_BPartner_ID'];
          const accounts = [...store.rows('BusinessPartnerUsers'), ...store.rows('InternalUsers')];
          // An employee's partner is held by his account in InternalUsers, so that account has to
          // go first. For an id that isn't a customer's, the check for contracts counts as none.
          if (accounts.some((row) => row['C_BPartner_ID'] === id) || customerById(id)?.contracts.length)
            throw breaksRule(stillNeeded);
          remove();
          return deleted();
        },
      },
    },
  },
  adds: {
    CReferenceLists: [
      ...reference('C_BPartner', 'LBR_BPTypeBR', {
        PF: t('Natural person', 'Pessoa física', 'Persona natural'),
        PJ: t('Legal person', 'Pessoa jurídica', 'Persona jurídica'),
      }),
      ...reference('C_BPartner', 'LBR_TypeIE', {
        1: t('Taxpayer', 'Contribuinte', 'Contribuyente'),
        2: t('Exempt', 'Isento', 'Exento'),
        9: t('Not a taxpayer', 'Não contribuinte', 'No contribuyente'),
      }),
    ],
  },
  menu: [
    {
      folder: 'Administration',
      place: -5,
      title: t('Business partners', 'Parceiros de negócio', 'Socios comerciales'),
      route: ADDRESS.businessPartners,
      icon: 'fas fa-building',
      roles: ['admin'],
    },
  ],
};
