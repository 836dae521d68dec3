/*
 * Makes up the group's companies with their branches as one table, of which Companies and Branches
 * are two views, split by whether a row has a parent. A registration is checked against that table
 * and, if nothing is wrong, saved to it, so the new row appears in one of the views.
 */
import { type Area, type Call, cnpj, leaders, type Make, organizations, phrase, type Row, t } from '../../area';

/** The companies of the group, each with its number of branches. */
const holding: Record<string, number> = {
  'ZV São Paulo': 15,
  'ZV Bogotá': 6,
  'Brisvale Services & Support': 2,
  'ZV Digital': 8,
  'ZV Cloud Services': 5,
  'eVale Commerce': 4,
  "Sant'Anna Data Center": 3,
  'nuvem sul': 2,
  'Horizonte Tax Services': 2,
  'Andes Digital': 1,
  'Academia ZV': 0,
  'Vale Participações': 0,
};

/**
 * Branches take the cities from the start of this list. There are 15, as many as the largest
 * number in holding, and a sixteenth branch would find no city and fail.
 */
const cities = Object.entries({
  'Porto Alegre': 'RS',
  Campinas: 'SP',
  Curitiba: 'PR',
  Recife: 'PE',
  Salvador: 'BA',
  Fortaleza: 'CE',
  Manaus: 'AM',
  Goiânia: 'GO',
  Joinville: 'SC',
  Vitória: 'ES',
  Natal: 'RN',
  Belém: 'PA',
  Londrina: 'PR',
  Santos: 'SP',
  Uberlândia: 'MG',
});

/**
 * The counter runs on across companies and branches. It goes into ids, phone numbers and mail
 * addresses, which keeps them distinct.
 */
function organizationRows({ int, many, pick }: Make): Row[] {
  let made = 0;
  const record = (name: string, code: string, [city, region]: string[], parent?: Row): Row => {
    // The counter must rise here, before the fields below use it. Each seventh record has null for
    // its postal code, complement, first phone number and mail address.
    const sparse = ++made % 7 === 0;
    return {
      AD_Org_ID: organizations.find((each) => each.name === name)?.id ?? 1000010 + made,
      AD_Org_Parent_ID: parent?.['AD_Org_ID'] ?? null,
      parentIdentificationCode: parent?.['identificationCode'] ?? null,
      tradingName: name,
      companyName: `${name} Ltda.`,
      identificationCode: code,
      address: {
        validadeAddress: false,
        postalCode: sparse ? null : String(int(10_000_000, 99_999_999)),
        description: pick(['Avenida Central', 'Rua das Acácias', 'Rua do Comércio']),
        number: String(int(1, 2000)),
        complement: sparse ? null : `Sala ${int(1, 40)}`,
        district: 'Centro',
        city,
        regionName: region,
        country: city === 'Bogotá' ? 'Colombia' : 'Brasil',
      },
      contact: {
        phone: sparse ? null : `+55 11 5550-${1000 + made}`,
        otherPhone: made % 3 ? null : `+55 11 5551-${1000 + made}`,
        email: sparse ? null : `office${made}@zv.example.com`,
      },
      brazilianInfo: { stateInscription: null, taxFree: true, cnae: '6204000' },
    };
  };
  return Object.entries(holding).flatMap(([name, branches], index) => {
    // The third company, for example, has 21,000,000 + 2 × 1,357 = 21,002,714. Its branches share
    // this root and are numbered from 2, because cnpj gives the number 1 by default.
    const root = 21_000_000 + index * 1_357;
    // One code lacks its leading zero, as happens when codes are typed as numbers.
    const code = branches === 1 ? cnpj(9_100_200).slice(1) : cnpj(root);
    const company = record(name, code, index === 1 ? ['Bogotá', 'DC'] : ['São Paulo', 'SP']);
    // Branches of the first company carry only the short brand, as in "ZV Porto Alegre", and the
    // others the full name, as in "ZV Digital Porto Alegre".
    const brand = index ? name : 'ZV';
    return [
      company,
      ...many(branches, (i) => record(`${brand} ${cities[i][0]}`, cnpj(root, i + 2), cities[i], company)),
    ];
  });
}

/**
 * Stores a new company or branch. A refused one is no error for the backend: the answer's `status` is then 1, and `message`
 * says why.
 */
function register({ body, store }: Call, save: (more?: Row) => Row) {
  // Codes are compared as text, so one that was sent as a number is still found. A missing code
  // becomes "undefined", which matches no row.
  const withCode = (code: unknown) =>
    store.rows('Organizations').find(({ identificationCode }) => identificationCode === String(code));
  // The checks do not stop at the first fault. Those that find nothing leave an empty entry that
  // the filter drops, so the answer names all faults together. Without a parent code, the new row
  // is a company.
  const { identificationCode: code, parentIdentificationCode: parentCode } = body;
  const parent = withCode(parentCode);
  const faults = [
    ...['tradingName', 'companyName', 'identificationCode']
      .filter((field) => !body[field])
      .map((field) => phrase`${t('Required field:', 'Campo obrigatório:', 'Campo obligatorio:')} ${field}`),
    withCode(code) &&
      t(`The code ${code} exists already.`, `O código ${code} já existe.`, `El código ${code} ya existe.`),
    parentCode &&
      !parent &&
      t(
        `There is no company with the code ${parentCode}.`,
        `Não existe empresa com o código ${parentCode}.`,
        `No existe una empresa con el código ${parentCode}.`,
      ),
  ].filter(Boolean);
  // The request names the parent by code, but the views go by id, so the id is looked up and saved
  // with the row.
  if (!faults.length) save({ identificationCode: String(code), AD_Org_Parent_ID: parent?.['AD_Org_ID'] ?? null });
  return { status: faults.length ? 1 : 0, message: faults.map((message) => ({ message })) };
}

/** The group's companies and their branches. */
export const area: Area = {
  system: {
    Organizations: {
      key: 'AD_Org_ID',
      read: [...leaders, 'customerAdmin'],
      rows: organizationRows,
      create: { by: ['admin'], run: register },
    },
    Companies: {
      rowsOf: 'Organizations',
      read: leaders,
      list: (rows) => rows.filter((row) => !row['AD_Org_Parent_ID']),
    },
    Branches: { rowsOf: 'Organizations', read: leaders, list: (rows) => rows.filter((row) => row['AD_Org_Parent_ID']) },
  },
};
