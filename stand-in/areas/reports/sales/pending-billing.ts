/*
 * Derives open bills from the sales orders and serves them to leaders, page by page or as a CSV
 * file. Each order that qualifies yields two instalments, whose due dates decide whether they are
 * overdue. The report and the download share their filters and their rows, so both select the same
 * bills.
 */
import {
  ADDRESS,
  anyOf,
  type Area,
  cents,
  daysFrom,
  type Entity,
  from,
  ignored,
  leaders,
  type Make,
  type Row,
  t,
  until,
} from '../../../area';
import { partiesOf, projectTypes } from '../../../billing';
import { csvFile } from '../../../files';

/**
 * The order counts: sampleBills takes index 0 for a late bill and index 1 for the others.
 */
const statuses = [
  { ID: 1, STATUS: t('Overdue', 'Em atraso', 'Atrasada') },
  { ID: 2, STATUS: t('On time', 'No prazo', 'A tiempo') },
];

/**
 * Creates the open bills: the last two monthly instalments of each order of the last eight months that isn't fully invoiced.
 */
function sampleBills({ rows, int, daysAgo }: Make): Row[] {
  // 243 days are about eight months. Both this limit and DateOrdered come from daysAgo, so they
  // can be compared directly.
  const since = daysAgo(243);
  const open = rows('SalesOrder').filter(({ OpenToInvoice, DateOrdered }) => OpenToInvoice > 0 && DateOrdered >= since);
  return open.flatMap((order, i) => {
    const { company, customer, unit, projectType } = partiesOf(order);
    // At least two, so that the last but one instalment has number 1 or higher.
    const count = int(2, 8);
    // Only the first of the two bills uses the rounded half. The second takes the rest, so
    // together they match the open amount to the cent.
    const half = cents(order['OpenToInvoice'] / 2);
    // With a count of 5 this gives instalments 4 and 5. Their ids end in offsets 0 and 1: the
    // first order gets 7001 and 7002, the second 7003 and 7004.
    return [count - 1, count].map((number) => {
      // Instalments fall due every 30 days after the order. For an order 100 days old, number 3 is
      // 10 days late, while number 4 gives -20 and is due in 20 days. A bill due today has 0 and
      // counts as on time.
      const late = daysFrom(order['DateOrdered'], daysAgo(0)) - number * 30;
      return {
        Customer: customer.name,
        CustomerCode: customer.code,
        Company: company.name,
        Installment: number,
        TotalInstallment: count,
        InstallmentId: 7001 + i * 2 + (number - count + 1),
        InstallmentDueDate: daysAgo(late),
        InvoiceDate: order['DateOrdered'],
        InvoiceValue: number < count ? half : cents(order['OpenToInvoice'] - half),
        Order: order['DocumentNo'],
        ProductTypeID: projectType.id,
        ProductType: projectType.name,
        Description: order['C_Order_Description'],
        DaysOverdue: Math.max(late, 0),
        StatusID: statuses[late > 0 ? 0 : 1].ID,
        UnitCode: unit.code,
        BusinessUnitName: unit.name,
      };
    });
  });
}

/**
 * Spread into both the report and the download. A filter added to only one of them would make the
 * file differ from the screen.
 */
const search: Entity = {
  read: leaders,
  params: {
    BUSINESS_UNIT: anyOf('UnitCode', 'BUSINESS_UNIT'),
    CLIENT: anyOf('CustomerCode', 'CLIENT'),
    PRODUCTTYPE: anyOf('ProductTypeID', 'PRODUCTTYPE'),
    STATUSORDERS: anyOf('StatusID', 'STATUSORDERS'),
    ORDER_STARTDATE: from('InvoiceDate'),
    ORDER_ENDDATE: until('InvoiceDate'),
    BILL_STARTDATE: from('InstallmentDueDate'),
    BILL_ENDDATE: until('InstallmentDueDate'),
    FileType: ignored,
  },
};

/** The instalments that are still to be invoiced. */
export const area: Area = {
  zv: {
    BillsReport: {
      ...search,
      skip: 'pages from 1',
      rows: sampleBills,
      // The list holds a single record that carries the page of bills together with the paging
      // data.
      value: ({ rows, all, page, pages }) => [
        { BILLS: rows, PAGE: page, COUNT: all.length, PAGES: pages, CURRENCY: 'BRL' },
      ],
    },
    BillsDownloadService: {
      ...search,
      rowsOf: 'BillsReport',
      // Uses all the matching bills, not one page of them.
      value: ({ all }, { language }) => [csvFile('pending_billing', all, language)],
    },
    FilterProductTypes: { read: leaders, rows: projectTypes.map(({ id, name }) => ({ ID: id, DESCRIPTION: name })) },
    FilterStatusBills: { read: leaders, rows: statuses },
  },
  menu: [
    {
      folder: 'Reports/Sales',
      title: t('Pending billing', 'Faturamento pendente', 'Facturación pendiente'),
      route: ADDRESS.pendingBilling,
      icon: 'fas fa-hourglass-half',
      roles: leaders,
    },
  ],
};
