/*
 * Makes up two supplements for every agreement and serves them in two shapes: the supplement
 * report, with its spreadsheet, and the outsourcing report. `supplementRow` creates the stored
 * rows, and `outsourcingRow` renames them and adds fields from the agreement. The two are tied
 * together by a running number, two for each agreement, so the order of the rows matters. The
 * lists of types and statuses also supply the reference lists and the filters' choices.
 */
import {
  ADDRESS,
  type Area,
  cents,
  customers,
  employeeById,
  type Entity,
  from,
  ignored,
  inRecord,
  leaders,
  type Make,
  managers,
  organizations,
  type Parameter,
  reference,
  representatives,
  type Row,
  salesTypes,
  staff,
  t,
  until,
} from '../../../area';
import { xlsxFile } from '../../../files';
import { type Agreed, agreements } from './terms';

/**
 * The letters are also used in `supplementTypes` and `supplementRow`, so a new one needs its
 * supplement types there before a contract can have it.
 */
const contractTypes = {
  A: t('Application support', 'Suporte a aplicações', 'Soporte de aplicaciones'),
  L: t('Licence', 'Licença', 'Licencia'),
  P: t('Project', 'Projeto', 'Proyecto'),
};
const statuses = {
  DR: t('Draft', 'Rascunho', 'Borrador'),
  IP: t('In   approval', 'Em   aprovação', 'En   aprobación'),
  CO: t('In force', 'Vigente', 'Vigente'),
  CL: t('Ended', 'Encerrado', 'Terminado'),
};
const maintenanceTypes = {
  CR: t('Corrective', 'Corretiva', 'Correctivo'),
  EV: t('Evolutionary', 'Evolutiva', 'Evolutivo'),
};

/**
 * Each contract type needs two names, because `supplementRow` picks the first or the second by
 * `nth`. Ids follow the order here, from 1000701 for "Baseline" to 1000706 for "Time and
 * material", so inserting a name shifts the ids after it.
 */
const supplementTypes = Object.entries({
  A: [t('Baseline', 'Baseline', 'Línea base'), t('On call', 'Sobreaviso', 'Guardia')],
  L: [t('Subscription', 'Assinatura', 'Suscripción'), t('Maintenance', 'Manutenção', 'Mantenimiento')],
  P: [
    t('Fixed price', 'Preço fechado', 'Precio fijo'),
    t('Time and material', 'Tempo e material', 'Tiempo y material'),
  ],
})
  .flatMap(([ZV_ContractType, names]) => names.map((Name) => ({ ZV_ContractType, Name })))
  .map((type, index) => ({ ZV_ContractSupplementType_ID: 1000701 + index, ...type }));

/**
 * The position sets the surcharge in `outsourcingRow`: 25% for the first, then 25 points more for
 * each. At a base rate of 200 the evening costs 250 and a holiday 400.
 */
const rates = [
  [t('Evening', 'Noturna', 'Nocturna'), t('From 18:00 to 22:00', 'Das 18:00 às 22:00', 'De 18:00 a 22:00')],
  [t('Night', 'Madrugada', 'Madrugada'), t('From 22:00 to 06:00', 'Das 22:00 às 06:00', 'De 22:00 a 06:00')],
  [t('Saturday', 'Sábado', 'Sábado'), t('All day', 'O dia todo', 'Todo el día')],
  [t('Holiday', 'Feriado', 'Festivo'), t('Sundays too', 'Também aos domingos', 'También los domingos')],
];

const note = t(
  'Support of the warehouse application on working days.\nHours above 40 are carried over for a month.',
  'Suporte à aplicação do depósito em dias úteis.\nHoras acima de 40 são transferidas por um mês.',
  'Soporte de la aplicación de la bodega en días hábiles.\nLas horas por encima de 40 se transfieren por un mes.',
);

/**
 * `nth` is 0 for the contract's main supplement and 1 for its addition. The main one carries the
 * contract's name and the note, and the addition gets the name of its type and an AD number.
 */
function supplementRow(contract: Agreed, nth: number, { chance, daysAgo, int, money, personName, pick }: Make): Row {
  const { id, index, partner, unit } = contract;
  // Numbers the supplements across all contracts: contract 3 has 6 and 7. `outsourcingRow` halves
  // the number to get back to the contract.
  const serial = 2 * index + nth;
  // Contracts with tickets are always support contracts. The others take turns by index, so index
  // 5 gives L.
  const contractType = contract.hasTickets ? 'A' : ['A', 'L', 'A', 'P'][index % 4];
  const type = supplementTypes.filter(({ ZV_ContractType }) => ZV_ContractType === contractType)[nth];
  const currency = ['BRL', 'BRL', 'USD', 'BRL', 'COP'][index % 5];
  // Amounts in COP are scaled up: 200 becomes 160,000. Every other amount in the row is derived
  // from this price.
  const price = cents(money(120, 380) * (currency === 'COP' ? 800 : 1));
  // A few supplements get special totals, so that the reports meet them: -1 for the numbers 3, 14,
  // 25 and so on, and 0 for 7, 18, 29 and so on. With -1, the unit value and the adjusted value
  // are -1 too, while with 0 the unit price stays.
  const total = serial % 11 === 3 ? -1 : serial % 11 === 7 ? 0 : cents(price * contract.baseline);
  // Every sixth contract has a second partner. `customers` must reach beyond 100 plus the index
  // for that.
  const parties = index % 6 === 0 ? [partner, customers[100 + index]] : [partner];
  // The age of the base date sets both readjustment dates. At 400 days the last readjustment was
  // 35 days ago and the next is in 330 days. Supplement 1 is fixed at 0, which puts its next one
  // 365 days ahead.
  const [sale, age] = [pick(salesTypes), serial === 1 ? 0 : int(2, 700)];
  return {
    ZV_ContractSupplement_ID: contract.supplement + nth,
    ZV_Contract_ID: id,
    Description: nth ? null : note,
    partnerIds: parties.map((each) => each.id),
    unitId: unit.id,
    typeId: type.ZV_ContractSupplementType_ID,
    saleId: sale.id,
    DocumentNo: `${contract.number}/${nth + 1}`,
    ContractDocumentNO: contract.number,
    Org: organizations.slice(0, 1 + (index % 3)).map(({ name }) => ({ Name: name })),
    BusinessPartner: parties.map(({ name }) => ({ Name: name })),
    BusinessUnit: unit.name,
    Cnpj: partner.cnpj,
    ContractType: contractType,
    Reference: String(id),
    Supplement: nth ? type.Name : contract.name,
    SupplementType: type.Name,
    SalesType: sale.name,
    DeliveryManager: employeeById(contract.manager)!.name,
    AccountExecutive: employeeById(partner.representative)!.name,
    Sponsor: personName(),
    Additive: nth ? `AD-${nth}` : null,
    DocStatus: !contract.active ? 'CL' : nth ? pick(['CO', 'IP', 'DR']) : 'CO',
    ContractDateFrom: daysAgo(740 + index),
    ContractDateTo: contract.active ? daysAgo(index - 720) : daysAgo(index),
    BaseDate: daysAgo(age),
    NextReadjustmentDate: contract.active ? daysAgo((age % 365) - 365) : null,
    ReadjustmentDate: age > 365 ? daysAgo(age - 365) : null,
    Note: nth ? null : note,
    UnitValue: total < 0 ? -1 : price,
    Qty: contract.baseline,
    SurplusPercent: 20,
    SurplusValue: chance(0.2) ? -1 : cents(price * 1.2),
    CurrentValue: total,
    Currency: currency,
    Index: currency === 'BRL' ? 'IPCA' : 'CPI',
    BaseRate: price,
    AccumulatedRate: cents(price * 0.045),
    ReadjustmentIndex: 4.5,
    AdjustedUnitValue: cents(price * 1.045),
    AdjustedValue: total < 0 ? -1 : cents(total * 1.045),
    MaintenanceType: pick(Object.keys(maintenanceTypes)),
    TotalValue: total,
  };
}

/** Returns a supplement under the names of the outsourcing report. */
function outsourcingRow(row: Row, serial: number, { personName, pick }: Make): Row {
  // Works only while the rows come in the order of `agreements`, two for each. Otherwise a row
  // would get another contract's manager and limits.
  const contract = agreements[Math.floor(serial / 2)];
  return {
    partnerIds: row['partnerIds'],
    managerId: contract.manager,
    executiveId: contract.partner.representative,
    Business_Partner: contract.partner.name,
    Contract_ID: contract.number,
    Contract_Type: contractTypes[row['ContractType'] as keyof typeof contractTypes],
    Delivery_Manager: row['DeliveryManager'],
    DMSubstituto: pick(managers.filter(({ id }) => id !== contract.manager)).name,
    Account_Executive: row['AccountExecutive'],
    Sponsor_Name: row['Sponsor'],
    Recebedor_Fatura: personName(),
    Responsavel_Tecnico: personName(),
    Supplement_ID: row['ZV_ContractSupplement_ID'],
    Supplement_Desc: row['Supplement'],
    Supplement_Type: row['SupplementType'],
    Doc_Status: row['DocStatus'],
    Supplement_observation: row['Note'],
    Reference: row['Reference'],
    Sales_Type: row['SalesType'],
    Base_Date: row['BaseDate'],
    Next_Adjustment_Date: row['NextReadjustmentDate'],
    currency: row['Currency'],
    Unit_Value: row['UnitValue'],
    Qty: row['Qty'],
    Indice: row['Index'],
    ZV_SuplusValue: row['SurplusValue'],
    Surplus_Percent: row['SurplusPercent'],
    Total_Value: row['TotalValue'],
    Faturamento_Rateado: pick(['N', 'N', 'Y', null]),
    Contract_Baseline_QTY: contract.baseline,
    Additional_Closng_Type: t('Monthly', 'Mensal', 'Mensual'),
    Contract_Manage_Percent: pick([5, 10, 15]),
    Hour_Bank_Limit: contract.bankLimit,
    Bank_Hours_Expiration: contract.bankMonths,
    Contract_Unity_Type: contract.inHours ? t('Hours', 'Horas', 'Horas') : 'Tickets',
    Contract_Risck: pick([t('Low', 'Baixo', 'Bajo'), t('High', 'Alto', 'Alto')]),
    Surplus_Value_List: rates.slice(0, (serial + 2) % 5).map(([Name, Description], nth) => ({
      Name,
      Description,
      Surplus_Percent: 25 * (nth + 1),
      Surplus_Value: cents(row['BaseRate'] * (1.25 + nth / 4)),
    })),
  };
}

/** Creates a parameter that finds supplements by their partners. If a filter repeats it, one of the partners has to match. */
const withPartner =
  (name: string): Parameter =>
  (row, _value, _operator, { named }) =>
    named[name].some((id) => row['partnerIds'].includes(Number(id)));

/**
 * Sorts and prints a shared supplement under its main partner, which `supplementRow` puts first.
 * The filter, by contrast, looks at all partners.
 */
const firstPartner = (row: Row) => row['BusinessPartner'][0].Name;

/**
 * Shared by the list and the download, so a file holds the same selection in the same order as the
 * screen. The dates filter by the next readjustment, not by the contract's term.
 */
const supplementReport: Entity = {
  rowsOf: 'ZV_ContractSupplement',
  read: leaders,
  params: {
    BusinessUnit: 'unitId',
    BusinessPartner: withPartner('BusinessPartner'),
    SupplementType: 'typeId',
    SalesType: 'saleId',
    DateFrom: from('NextReadjustmentDate'),
    DateTo: until('NextReadjustmentDate'),
    FileType: ignored,
  },
  sorts: { BusinessPartner: firstPartner, BPartner: firstPartner },
};

/**
 * Gives the header and the cells of the file, so the columns can't drift apart. The partner is
 * added separately, because its field is a list and not a single value.
 */
const inFile = ['DocumentNo', 'BusinessUnit', 'SupplementType', 'DocStatus', 'BaseDate', 'Currency', 'TotalValue'];

/** The supplements of all contracts, as two reports list them. */
export const area: Area = {
  zv: {
    ZV_ContractSupplement: {
      key: 'ZV_ContractSupplement_ID',
      read: staff,
      // Keeps both supplements of a contract next to each other, which the running number in
      // `outsourcingRow` depends on.
      rows: (make) => agreements.flatMap((contract) => [0, 1].map((nth) => supplementRow(contract, nth, make))),
    },
    ZV_ContractSupplementType: { read: leaders, rows: supplementTypes },
    ContractSupplementService: { ...supplementReport, value: inRecord('Contracts') },
    ContractSupplementDownload: {
      ...supplementReport,
      value: ({ all }, { language }) => {
        const lines = all.map((row) => [firstPartner(row), ...inFile.map((field) => row[field])]);
        // The language goes along because some cells, such as the supplement type, are texts made
        // with `t`.
        return [xlsxFile('contract_supplements', [['BusinessPartner', ...inFile], ...lines], language)];
      },
    },
    ReportContractOutsourcing: {
      read: leaders,
      // Reads the stored supplements instead of making new ones, so both reports show the same
      // prices and dates. `serial` is the place in that list.
      rows: (make) => make.rows('ZV_ContractSupplement').map((row, serial) => outsourcingRow(row, serial, make)),
      params: {
        Filter_BP_ID: withPartner('Filter_BP_ID'),
        Filter_DM_ID: 'managerId',
        Filter_AE_ID: 'executiveId',
        Filter_SAP_Reference: 'Reference',
        Filter_Status_ID: 'Doc_Status',
      },
    },
    ReportContractListDM: { read: leaders, rows: managers.map(({ id, name }) => ({ Ad_User_ID: id, Name: name })) },
    AccountExecutiveList: {
      read: leaders,
      rows: representatives.map(({ id, name }) => ({ Ad_User_ID: id, Description: name })),
    },
  },
  adds: {
    CReferenceLists: [
      ...reference('ZV_Contract', 'ZV_ContractType', contractTypes),
      ...reference('ZV_ContractSupplement', 'DocStatus', statuses),
      ...reference('ZV_ContractSupplement', 'ZV_MaintenanceType', maintenanceTypes),
    ],
  },
  menu: [
    {
      folder: 'Reports/Contracts',
      title: t('Contract supplements', 'Suplementos de contratos', 'Suplementos de contratos'),
      route: ADDRESS.contractSupplements,
      icon: 'fas fa-file-signature',
      roles: leaders,
      place: 2,
    },
    {
      folder: 'Reports/Contracts',
      title: t('Outsourcing contracts', 'Contratos de outsourcing', 'Contratos de outsourcing'),
      route: ADDRESS.outsourcingContracts,
      icon: 'fas fa-file-contract',
      roles: leaders,
      place: 2,
    },
  ],
};
