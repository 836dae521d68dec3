/*
 * Creates sample invoices from the sales orders and derives the receivables from those invoices,
 * so that both reports agree on numbers, customers and values. Requests filter the rows first; the
 * value functions then shape the answer from all matches or from one page of them. The invoice
 * download reads the rows of the invoice search, not a set of its own. The remaining entities
 * supply choices for the filters of the screens.
 */
import {
  accountingUnits,
  ADDRESS,
  anyOf,
  type Area,
  businessUnits,
  cents,
  companies,
  customerById,
  customers,
  daysFrom,
  type Entity,
  from,
  ignored,
  leaders,
  type Make,
  oneOf,
  periodAt,
  QUARTERS,
  type Row,
  sumOf,
  t,
  until,
} from '../../../area';
import { partiesOf } from '../../../billing';
import { csvFile } from '../../../files';

/**
 * The position is the code that is stored in DocStatus and sent by the filters, so the order
 * matters.
 */
const [CANCELED, CLOSED, OPEN, RETURNED] = [0, 1, 2, 3];

/** Creates the invoices. Half of them are from this year, so that there are several pages on 1 January too. */
function sampleInvoices({ many, int, pick, chance, money, daysAgo, daysThisYear, rows }: Make): Row[] {
  const orders = rows('SalesOrder');
  return many(2500, (i) => {
    // Odd invoices go back beyond the start of this year by 1 to 365 days, even ones stay within
    // it.
    const invoiced = daysAgo(i % 2 ? daysThisYear + int(1, 365) : int(0, daysThisYear));
    // This counts on orders that are sorted from newest to oldest: the first one not later than
    // the invoice is found, and moving on by up to 150 places gives an older one. An invoice thus
    // doesn't precede its order. The Math.min keeps the index in the list: with 1000 orders, 980 +
    // 150 becomes 999.
    const earlier = orders.findIndex(({ DateOrdered }) => DateOrdered <= invoiced);
    const order = orders[Math.min(earlier + int(0, 150), orders.length - 1)];
    const { company, customer, unit, projectType } = partiesOf(order);
    // The first invoice belongs to the head office, which isn't in the lists of the screen.
    const billing = i === 0 ? accountingUnits[1] : chance(0.1) ? pick(businessUnits) : unit;
    const seller = companies[chance(0.7) ? 0 : 1];
    const status = chance(0.1) ? pick([CANCELED, RETURNED]) : pick([CLOSED, OPEN]);
    // An invoice covers a tenth to three tenths of its order. For an order of 10,000 and a factor
    // of 0.2, the value is 2000, the tax 220 and a discount, if there is one, 60, which leaves a
    // net total of 1720.
    const value = cents(order['Amt'] * money(0.1, 0.3));
    const [tax, discount] = [cents(value * 0.11), chance(0.2) ? cents(value * 0.03) : 0];
    // Closed invoices are paid in full and some open ones by half. Canceled and returned ones have
    // no payment.
    const paid = status === CLOSED ? value : status === OPEN && chance(0.3) ? cents(value / 2) : 0;
    return {
      NFNo: String(100_001 + i),
      FatherNum: order['DocumentNo'],
      DocStatus: status,
      InvoiceBusinessUnitID: billing.id,
      InvoiceBusinessUnitName: billing.name,
      OrderBusinessUnitID: unit.id,
      C_BPartner_ID: company.id,
      BPartnerCode: customer.code,
      BPartnerName: company.name,
      DocumentDateNF: invoiced,
      InvoicedValue: value,
      TotalNF: cents(value - tax - discount),
      SalesRepID: order['SalesRep_ID'],
      SalesRepName: order['SalesRep_Name'],
      ProjectType: projectType.name,
      Quarter: periodAt(QUARTERS, invoiced).name,
      CompanyID: seller.id,
      Company: seller.name,
      OrderNo: order['DocumentNo'],
      Description: order['C_Order_Description'],
      DocumentDate: order['DateOrdered'],
      OrderValue: order['Amt'],
      ReceivedValueNF: paid,
      DiscountValueNF: discount,
      Tax: tax,
      CurrencyNF: chance(0.08) ? 'USD' : 'BRL',
    };
  });
}

/**
 * The search and the download share these filters, so that the file contains the invoices that
 * were searched for. FileType matches no column of an invoice.
 */
const invoiceSearch: Entity = {
  read: leaders,
  params: {
    InvoiceBusinessUnitId: 'InvoiceBusinessUnitID',
    OrderBusinessUnitId: 'OrderBusinessUnitID',
    Status: anyOf('DocStatus', 'Status'),
    InvoiceDateFrom: from('DocumentDateNF'),
    InvoiceDateTo: until('DocumentDateNF'),
    OrderDateFrom: from('DocumentDate'),
    OrderDateTo: until('DocumentDate'),
    Company: anyOf('CompanyID', 'Company'),
    FileType: ignored,
  },
};

/**
 * Adds a row with the totals below the invoices. Count leaves that row out, and an empty result
 * gets none. The caption is in two fields of the row.
 */
function withTotals(invoices: Row[]): Row[] {
  const [InvoicedValue, TotalNF] = [sumOf(invoices, 'InvoicedValue'), sumOf(invoices, 'TotalNF')];
  const caption = t('Totals', 'Totais', 'Totals');
  const totals = invoices.length ? [{ Invoice: caption, NFNo: caption, InvoicedValue, TotalNF }] : [];
  return [
    {
      Invoices: [...invoices, ...totals],
      Count: invoices.length,
      TotalInvoicedValue: InvoicedValue,
      TotalNetValue: TotalNF,
    },
  ];
}

const dueStates = {
  overdue: { Code: 'O', Name: t('Overdue', 'Vencido', 'Vencido') },
  today: { Code: 'T', Name: t('Due today', 'Vence hoje', 'Vence hoy') },
  later: { Code: 'F', Name: t('Not due yet', 'A vencer', 'Por vencer') },
};

/** Creates the receivables, which are the invoices that are neither canceled nor fully paid. */
function sampleReceivables({ rows, pick, daysAgo }: Make): Row[] {
  // Closed invoices are paid and canceled ones are not owed, so two statuses remain.
  const unpaid = rows('InvoiceService').filter(({ DocStatus }) => DocStatus === OPEN || DocStatus === RETURNED);
  const receivables = unpaid.map((invoice, i): Row => {
    const company = customerById(invoice['C_BPartner_ID'])!;
    const age = daysFrom(invoice['DocumentDateNF'], daysAgo(0));
    // Days past the due date, after a term of 30, 60 or 90 days. An invoice that is 50 days old is
    // 20 days late with a term of 30, and with 60 the result is -10, so it is due in ten days.
    // Every fortieth gets 0, so that some are due today whatever the dates are.
    const late = i % 40 ? age - pick([30, 60, 90]) : 0;
    // A negative number is truthy, so the second test separates "not due yet" from exactly 0.
    const state = dueStates[late > 0 ? 'overdue' : late ? 'later' : 'today'];
    return {
      Customer: (customerById(company.parent) ?? company).name,
      CustomerCode: invoice['BPartnerCode'],
      Company: company.name,
      CompanyCode: company.code,
      InvoiceDate: invoice['DocumentDateNF'],
      InvoiceValue: invoice['InvoicedValue'],
      PaymentValue: invoice['ReceivedValueNF'] || null,
      InvoiceStatus: invoice['DocStatus'],
      NF: invoice['NFNo'],
      FatherNum: invoice['FatherNum'],
      Description: invoice['Description'],
      DueDate: daysAgo(late),
      DaysOverdue: Math.max(late, 0),
      BusinessUnit: invoice['InvoiceBusinessUnitName'],
      UnitCode: businessUnits.find(({ id }) => id === invoice['InvoiceBusinessUnitID'])?.code ?? null,
      PaymentStatus: state.Name,
      PaymentCode: state.Code,
    };
  });
  // Up to three receivables have others of the same company below them, two levels deep.
  for (const parent of receivables.slice(0, 3)) {
    // Two further receivables of the company are needed. With fewer, the parent stays as it is and
    // a single match remains a row of its own.
    const [child, grandchild] = receivables.slice(3).filter(({ Company }) => Company === parent['Company']);
    if (!grandchild) continue;
    // The child is copied to receive its own list, while the variable still refers to the original
    // row. The next line needs that, as indexOf finds rows by identity.
    parent['accountDaugthers'] = [{ ...child, accountDaugthers: [grandchild] }];
    // Nested rows leave the top level, or they would appear and be counted twice. The loop runs
    // over a copy of the first three, so removing rows doesn't disturb it.
    [child, grandchild].forEach((row) => receivables.splice(receivables.indexOf(row), 1));
  }
  // Sorting comes last, because the parents above are picked by their position in order of
  // creation.
  return receivables.sort((a, b) => a['Customer'].localeCompare(b['Customer']));
}

/** The invoices of the sample orders, and what is still to be received of them. */
export const area: Area = {
  zv: {
    InvoiceService: { ...invoiceSearch, rows: sampleInvoices, value: ({ all }) => withTotals(all) },
    InvoiceDownloadService: {
      ...invoiceSearch,
      rowsOf: 'InvoiceService',
      // The file gets the matches of all pages, and no row of totals.
      value: ({ all }, { language }) => [csvFile('invoices', all, language)],
    },
    FinancialService: {
      read: leaders,
      rows: sampleReceivables,
      params: {
        BUSINESS_UNIT: oneOf('UnitCode', ','),
        CLIENT: oneOf('CustomerCode', ','),
        STATUSNF: oneOf('InvoiceStatus', ','),
        company: oneOf('CompanyCode', ','),
        STATUSCR: oneOf('PaymentCode', ','),
      },
      // Financials holds the current page, while Count covers all matches.
      value: ({ rows, all, page, pages }) => [{ Financials: rows, PAGE: page, Count: all.length, Pages: pages }],
    },
    FilterClientChildren: {
      read: leaders,
      // Customers without a parent yield an empty list, which flatMap drops.
      rows: () =>
        customers.flatMap(({ code, name, active, parent }) =>
          parent ? [{ CardCode: code, Name: name, IsActive: active, ParentCode: customerById(parent)?.code }] : [],
        ),
      // The code that the filter sends is that of the parent.
      params: { CardCode: 'ParentCode' },
    },
    FilterStatusInvoice: {
      read: leaders,
      rows: [
        { ID: OPEN, STATUS: t('Open', 'Aberta', 'Abierta') },
        { ID: RETURNED, STATUS: t('Returned', 'Devolvida', 'Devuelta') },
      ],
    },
    FilterStatusCR: { read: leaders, rows: Object.values(dueStates) },
  },
  menu: [
    {
      folder: 'Reports/Finance',
      place: -1,
      title: t('Accounts receivable', 'Contas a receber', 'Cuentas por cobrar'),
      route: ADDRESS.accountsReceivable,
      icon: 'fas fa-hand-holding-usd',
      roles: leaders,
    },
    {
      folder: 'Reports/Finance',
      place: -1,
      title: t('Invoices', 'Notas fiscais', 'Facturas'),
      route: ADDRESS.invoices,
      icon: 'fas fa-file-invoice',
      roles: leaders,
    },
  ],
};
