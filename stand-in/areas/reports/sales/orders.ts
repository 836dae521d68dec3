import { anyOf, type Area, businessUnits, ignored, leaders, partners, people, t } from '../../../area';
import { csvFile } from '../../../files';

const units = businessUnits.map(({ id, code, name }) => ({ ZV_BusinessUnit_ID: id, Value: code, Name: name }));
const sellers = people
  .filter(({ roles }) => roles.some((role) => leaders.includes(role)))
  .map(({ id, name }) => ({ ID: id, Name: name }));
const salesTypes = [
  t('New customer', 'Novo cliente', 'Cliente nuevo'),
  t('Renewal', 'Renovação', 'Renovación'),
  t('Extension #2', 'Extensão #2', 'Extensión #2'),
].map((Name, i) => ({
  ZV_SalesType_ID: 1000401 + i,
  Name,
}));

const phases = [
  t('Kick-off', 'Início', 'Inicio'),
  t('Delivery', 'Entrega', 'Entrega'),
  t('Closed', 'Encerrado', 'Cerrado'),
  null,
];

/** Sales orders, and the lists that all sales reports choose from. */
export const area: Area = {
  zv: {
    SalesRepresentative: { read: leaders, key: 'ID', rows: sellers },
    ZV_SalesType: { read: leaders, key: 'ZV_SalesType_ID', rows: salesTypes },
    ZV_BusinessUnitType: {
      read: leaders,
      rows: [{ Name: t('Revenue', 'Receita', 'Ingresos'), ZV_IsRevenue: true, ZV_BusinessUnit: units }],
    },
    SalesOrder: {
      read: leaders,
      skip: 'pages from 0',
      rows: ({ rows, many, pick, int, chance, money, subject, daysAgo }) => {
        const periods = rows('C_Period');
        return many(2600, (i) => {
          const [unit, seller, type] = [pick(units), pick(sellers), pick(salesTypes)];
          const amount = money(500, 250_000);
          const invoiced = chance(0.2) ? 0 : Math.round(amount * money(0, 1) * 100) / 100;
          const received = Math.round(invoiced * money(0, 1) * 100) / 100;
          // Ten orders in three days: the first years' worth lies in the periods of the default year.
          const ordered = daysAgo((i * 3) / 10, 0);
          const period = periods.find(({ C_Year_ID, PeriodNo }) => {
            const year = Number(ordered.slice(0, 4));
            return C_Year_ID === 10_000 + year && PeriodNo === Number(ordered.slice(5, 7));
          });
          return {
            C_DocType_ID: 1000071,
            C_Period_ID: period?.['C_Period_ID'] ?? null,
            DocumentNo: `SO-${50_000 - i}`,
            ZV_BusinessUnit_ID: unit.ZV_BusinessUnit_ID,
            ZV_BusinessUnit_Name: unit.Name,
            C_BPartner_Name: pick(partners).name,
            SalesRep_ID: seller.ID,
            SalesRep_Name: seller.Name,
            ZV_SalesType_ID: type.ZV_SalesType_ID,
            ZV_SalesType_Name: type.Name,
            C_Order_Description: subject(),
            DateOrdered: ordered,
            Amt: amount,
            InvoicedAmt: invoiced,
            OpenToInvoice: Math.round((amount - invoiced) * 100) / 100,
            NetAmtToInvoice: Math.round(amount * 85) / 100,
            ReceivedAmt: received,
            OpenToReceive: Math.round((invoiced - received) * 100) / 100,
            GrossReceivedAmt: received,
            BookingDate: chance(0.3) ? null : daysAgo((i * 3) / 10 + 2),
            ActivityPhase: pick(phases),
            ExpenseAmt: chance(0.3) ? null : money(0, 4000),
            BookingAmt: amount,
            Comments: int(0, 3)
              ? null
              : t(
                  `Agreed with <b>${seller.Name}</b>\nNet 30 days`,
                  `Acordado com <b>${seller.Name}</b>\nPrazo de 30 dias`,
                  `Acordado con <b>${seller.Name}</b>\nPlazo de 30 días`,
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
      route: '4a15aab4-4418-4efa-a97e-8810d495d0da',
      icon: 'fas fa-file-invoice-dollar',
      roles: leaders,
    },
  ],
};
