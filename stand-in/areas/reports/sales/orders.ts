/*
 * Generates 2,600 sales orders and serves them to leaders as pages or as a CSV file. Each order's
 * index sets its age and its document number, and the amounts are derived from one another so that
 * the open sums stay consistent. The rows also feed the pending bills, which are computed from the
 * open amount and the order date, so a change to those fields changes that report too.
 */
import {
  ADDRESS,
  anyOf,
  type Area,
  businessUnits,
  cents,
  customers,
  employeeById,
  ignored,
  leaders,
  MONTHS,
  periodAt,
  salesTypes,
  t,
} from '../../../area';
import { offer } from '../../../billing';
import { csvFile } from '../../../files';

/**
 * The null stands for an order without a phase, so readers of ActivityPhase must cope with it.
 */
const phases = [
  t('Kick-off', 'Início', 'Inicio'),
  t('Delivery', 'Entrega', 'Entrega'),
  t('Closed', 'Encerrado', 'Cerrado'),
  null,
];

/**
 * The number of orders that are squeezed into the current year while it is younger than 330 days
 * (1100 × 0.3).
 */
const OF_THIS_YEAR = 1100;
const DAYS_APART = 0.3;

/**
 * Age of an order in days. The newest orders lie closer together while the year is young, so that it fills more than a page on
 * 1 January too.
 */
function ageOf(order: number, daysThisYear: number): number {
  // On day 11 of the year the gap is 11 / 1100 = 0.01 days, so order 1100 is 11 days old. From day
  // 330 on, the gap stays at 0.3.
  const apart = Math.min(DAYS_APART, daysThisYear / OF_THIS_YEAR);
  // Orders past the first 1,100 add the full gap each: on day 11, order 1200 is 11 + 100 × 0.3 =
  // 41 days old. Age therefore never falls as the index rises.
  return Math.min(order, OF_THIS_YEAR) * apart + Math.max(order - OF_THIS_YEAR, 0) * DAYS_APART;
}

/** The sales orders of this year and the last, and some older ones. */
export const area: Area = {
  zv: {
    SalesOrder: {
      read: leaders,
      skip: 'pages from 0',
      rows: ({ many, pick, int, chance, money, daysAgo, daysThisYear }) => {
        const buyers = customers.slice(0, 120);
        // Index 0 is the newest order and gets the highest number, SO-50000.
        return many(2600, (i) => {
          const [unit, customer, type] = [pick(businessUnits), pick(buyers), pick(salesTypes)];
          // The assertion requires each buyer's representative to be a known employee. Otherwise
          // reading seller.id below would throw.
          const seller = employeeById(customer.representative)!;
          const amount = money(500, 250_000);
          // The invoiced sum is a share of the amount, and the received sum a share of the
          // invoiced one, so neither open sum becomes negative. For 1,000 with shares of 0.6 and
          // 0.5, 600 is invoiced, 300 received, 400 open to invoice and 300 open to receive.
          const invoiced = chance(0.2) ? 0 : cents(amount * money(0, 1));
          const received = cents(invoiced * money(0, 1));
          // Kept in a variable because the booking date is derived from it too, two days before
          // the order.
          const age = ageOf(i, daysThisYear);
          const ordered = daysAgo(age);
          return {
            C_DocType_ID: 1000071,
            C_Period_ID: periodAt(MONTHS, ordered).id,
            DocumentNo: `SO-${50_000 - i}`,
            ZV_BusinessUnit_ID: unit.id,
            ZV_BusinessUnit_Name: unit.name,
            C_BPartner_ID: customer.id,
            C_BPartner_Name: customer.name,
            SalesRep_ID: seller.id,
            SalesRep_Name: seller.name,
            ZV_SalesType_ID: type.id,
            ZV_SalesType_Name: type.name,
            C_Order_Description: offer(pick),
            DateOrdered: ordered,
            Amt: amount,
            InvoicedAmt: invoiced,
            OpenToInvoice: cents(amount - invoiced),
            NetAmtToInvoice: cents(amount * 0.85),
            ReceivedAmt: received,
            OpenToReceive: cents(invoiced - received),
            GrossReceivedAmt: received,
            BookingDate: chance(0.3) ? null : daysAgo(age + 2),
            ActivityPhase: pick(phases),
            ExpenseAmt: chance(0.3) ? null : money(0, 4000),
            BookingAmt: amount,
            Comments: int(0, 3)
              ? null
              : t(
                  `Agreed with <b>${seller.name}</b>\nNet 30 days`,
                  `Acordado com <b>${seller.name}</b>\nPrazo de 30 dias`,
                  `Acordado con <b>${seller.name}</b>\nPlazo de 30 días`,
                ),
          };
        });
      },
      params: {
        C_Period_ID: anyOf('C_Period_ID'),
        ZV_BusinessUnit_ID: anyOf('ZV_BusinessUnit_ID'),
        SalesRep_ID: anyOf('SalesRep_ID'),
        ZV_SalesType_ID: anyOf('ZV_SalesType_ID'),
        File_Type: ignored,
      },
      // File_Type doesn't filter any rows. It only switches the answer from rows to a file.
      // TotalCount repeats the full count on each row, since the answer is a plain list with no
      // place for it.
      value: ({ rows, all }, { named, language }) =>
        named['File_Type']
          ? [csvFile('sales_orders', rows, language)]
          : rows.map((row) => ({ ...row, TotalCount: all.length })),
    },
  },
  menu: [
    {
      folder: 'Reports/Sales',
      title: t('Sales orders', 'Pedidos de venda', 'Pedidos de venta'),
      route: ADDRESS.salesOrders,
      icon: 'fas fa-file-invoice-dollar',
      roles: leaders,
    },
  ],
};
