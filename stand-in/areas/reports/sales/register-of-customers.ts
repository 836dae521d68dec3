/*
 * Serves the list of customers to leaders, as a record or as a CSV file made from the same rows.
 */
import { ADDRESS, type Area, customerById, customers, ignored, inRecord, leaders, t } from '../../../area';
import { csvFile } from '../../../files';

export const area: Area = {
  zv: {
    CustomersReportService: {
      read: leaders,
      // The first 120 customers, the only ones with sales orders, registered 3,000 to 1,215 days
      // ago, before their oldest order of about 780 days. The others follow three days apart, and
      // the last one registered today.
      rows: ({ daysAgo }) =>
        customers.map(({ code, name, parent, cnpj, active }, index) => ({
          Codigo: code,
          Nome: name,
          ConsolidacaoCliente: customerById(parent)?.name ?? null,
          CNPJ: cnpj,
          DataCadastro: daysAgo(index < 120 ? 3000 - index * 15 : (customers.length - 1 - index) * 3),
          Inativo: active ? 'N' : 'Y',
        })),
      value: inRecord('Customers'),
    },
    CustomersDownloadService: {
      read: leaders,
      rowsOf: 'CustomersReportService',
      params: { FileType: ignored, FileName: ignored },
      // FileName filters nothing. It only names the file, which is called customers if it is
      // absent.
      value: ({ all }, { named, language }) => [csvFile(String(named['FileName']?.[0] ?? 'customers'), all, language)],
    },
  },
  menu: [
    {
      folder: 'Reports/Sales',
      title: t('Customers', 'Clientes', 'Clientes'),
      route: ADDRESS.customers,
      icon: 'fas fa-address-book',
      roles: leaders,
    },
  ],
};
