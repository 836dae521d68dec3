/*
 * Joins the calendars, certifications, sales and ticket reports into one area and describes how
 * they appear in the menu. The entities are spread into a single object, so if two modules used
 * the same name, the later one would win. Menu entries refer to their folder by its key, which
 * therefore has to be spelled alike in both places. The roles of an entry decide who is offered
 * it; they are separate from the rights of the entities behind the screen.
 */
import { type Area, leaders, type RoleName, staff, t } from '../../area';
import { calendars, MONTHS, thisYear, yearId } from './calendars';
import { certifications } from './certifications';
import { sales } from './sales';
import { ticketReports } from './ticket-reports';

/**
 * Customers are offered two of the ticket reports; the other entries here are for staff or
 * leaders.
 */
const everybody: readonly RoleName[] = ['customer', ...staff];

/** Reports over tickets, people and sales. */
export const reports: Area = {
  zv: { ...calendars, ...certifications, ...sales, ...ticketReports },
  adds: {
    // These defaults name the calendar of months and the current year in it. The values are texts,
    // hence the conversion of the ids. The year is worked out from make when the rows are created.
    AppDefaultValues: (make) => [
      { Channel_Value: 'ZV_O_C_CALENDAR', Value: String(MONTHS) },
      { Channel_Value: 'ZV_O_C_YEAR', Value: String(yearId(MONTHS, thisYear(make))) },
    ],
  },
  folders: {
    'Reports/Tickets': { title: t('Tickets', 'Chamados', 'Llamados'), icon: 'fas fa-ticket-alt', slider: true },
    'Reports/People': { title: t('People', 'Pessoas', 'Personas'), icon: 'fas fa-users' },
    'Reports/Sales': { title: t('Sales', 'Vendas', 'Ventas'), icon: 'fas fa-handshake' },
  },
  menu: [
    {
      folder: 'Reports/Tickets',
      title: t('Aging report', 'Tempo dos chamados', 'Antigüedad de llamados'),
      route: 'e50fa064-46a2-4aaf-a786-6648838297fb',
      icon: 'fas fa-hourglass-half',
      favourite: true,
      help: t(
        'How long the tickets of a contract stayed with us and with you.',
        'Quanto tempo os chamados de um contrato ficaram conosco e com você.',
        'Cuánto tiempo estuvieron los llamados de un contrato con nosotros y con usted.',
      ),
      roles: everybody,
    },
    {
      folder: 'Reports/Tickets',
      title: t('Support ratings', 'Avaliações do suporte', 'Evaluaciones del soporte'),
      route: '0ad37e4a-acca-4fb2-9d4b-c0e62f197393',
      icon: 'fas fa-star',
      favourite: true,
      roles: everybody,
    },
    {
      folder: 'Reports/Tickets',
      title: t('Tickets status', 'Status dos chamados', 'Estado de los llamados'),
      route: 'd1b5bc83-1562-4dee-84f3-73d6fb9beaee',
      icon: 'fas fa-tasks',
      roles: staff,
    },
    {
      folder: 'Reports/People',
      title: t('Certifications', 'Certificações', 'Certificaciones'),
      route: '53e72d8e-6730-4190-a5df-ad99a1d3ece7',
      icon: 'fas fa-certificate',
      isNew: true,
      roles: staff,
    },
    {
      folder: 'Reports/Sales',
      title: t('Sales orders', 'Pedidos de venda', 'Pedidos de venta'),
      route: '4a15aab4-4418-4efa-a97e-8810d495d0da',
      icon: 'fas fa-file-invoice-dollar',
      roles: leaders,
    },
  ],
};
