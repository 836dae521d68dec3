/*
 * Generates 2,400 quotations and serves them to leaders as a record or as a CSV file. Each one
 * draws a stage that sets its status, probability and stage name together, and a promised date
 * from which its periods are looked up. The report and the download share the filters and the
 * rows.
 */
import {
  ADDRESS,
  anyOf,
  type Area,
  businessUnits,
  customers,
  dayText,
  employeeById,
  type Entity,
  ignored,
  inRecord,
  leaders,
  MONTHS,
  periodAt,
  QUARTERS,
  salesTypes,
  t,
} from '../../../area';
import { offer } from '../../../billing';
import { csvFile } from '../../../files';

/**
 * Status and chance belong together: won is 100, lost is 0, and open lies between. The status
 * codes must match the ids that StatusQuotationService offers as filter values.
 */
const stages = [
  { status: 'OP', chance: 20, name: t('First contact', 'Primeiro contato', 'Primer contacto') },
  { status: 'OP', chance: 50, name: t('Proposal sent', 'Proposta enviada', 'Propuesta enviada') },
  { status: 'OP', chance: 80, name: t('Negotiation', 'Negociação', 'Negociación') },
  { status: 'WO', chance: 100, name: t('Signed', 'Assinada', 'Firmada') },
  { status: 'LO', chance: 0, name: t('Price too high', 'Preço alto', 'Precio alto') },
];

const search: Entity = {
  read: leaders,
  params: {
    // Periods holds the ids of both the month and the quarter of the promised date, so a quotation
    // matches if the caller chose either. The ids are converted to numbers because includes
    // compares strictly.
    C_Period_ID: (row, _value, _operator, { named }) =>
      named['C_Period_ID'].some((id) => row['Periods'].includes(Number(id))),
    ZV_BusinessUnit_ID: anyOf('ZV_BusinessUnit_ID'),
    SalesRep_ID: anyOf('SalesRep_ID'),
    ZV_SalesType_ID: anyOf('ZV_SalesType_ID'),
    DocStatus: anyOf('DocStatus'),
    FileType: ignored,
  },
};

/** The quotations that are promised for this year and the last. */
export const area: Area = {
  zv: {
    QuotationReportService: {
      ...search,
      rows: ({ many, pick, int, chance, money, today }) =>
        many(2400, (i) => {
          const [unit, customer, type, stage] = [pick(businessUnits), pick(customers), pick(salesTypes), pick(stages)];
          // Even indexes fall in this year and odd ones in the last. The day runs up to 365 under
          // month 1, so it counts through the year, which relies on dayText carrying days over
          // into later months.
          const promised = dayText(today.getFullYear() - (i % 2), 1, int(1, 365));
          return {
            SalesRep_ID: customer.representative,
            SalesRep_Name: employeeById(customer.representative)?.name,
            ZV_BusinessUnit_ID: unit.id,
            ZV_BusinessUnit_Name: unit.name,
            ZV_SalesType_ID: type.id,
            ZV_SalesType_Name: type.name,
            DatePromised: promised,
            Periods: [MONTHS, QUARTERS].map((calendar) => periodAt(calendar, promised).id),
            C_BPartner_Name: customer.name,
            Description: offer(pick),
            ZV_Quoteamt: chance(0.03) ? null : money(2000, 1_400_000),
            Probability: stage.chance,
            DocStatus: stage.status,
            C_SalesStage_Name: stage.name,
          };
        }),
      value: inRecord('Quotations'),
    },
    QuotationDownloadService: {
      ...search,
      rowsOf: 'QuotationReportService',
      // The language goes along because fields such as C_SalesStage_Name hold a text in three
      // languages.
      value: ({ rows }, { language }) => [csvFile('quotations', rows, language)],
    },
    StatusQuotationService: {
      read: leaders,
      rows: [
        { Id: 'OP', Description: t('Open', 'Aberta', 'Abierta') },
        { Id: 'WO', Description: t('Won', 'Ganha', 'Ganada') },
        { Id: 'LO', Description: t('Lost', 'Perdida', 'Perdida') },
      ],
    },
  },
  menu: [
    {
      folder: 'Reports/Sales',
      title: t('Quotations', 'Cotações', 'Cotizaciones'),
      route: ADDRESS.quotations,
      icon: 'fas fa-comments-dollar',
      roles: leaders,
    },
  ],
};
