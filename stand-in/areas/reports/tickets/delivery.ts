/*
 * Supplies the monthly hours of each manager's consultants and the calculator for the metric of a
 * ticket, and adds the menu entries for these and for two further reports. The audit rows are
 * generated data, filtered by month, consultant and manager. The calculator has no rows: it reads
 * its named parameters directly and answers with a single message row.
 */
import {
  ADDRESS,
  type Area,
  cents,
  ignored,
  leaders,
  type Make,
  managers,
  MONTHS,
  noRight,
  periodsSoFar,
  type Row,
  staff,
  t,
} from '../../../area';
import { ticketsFor } from '../../../tickets';

/**
 * Pads an id with zeros to ten digits: 1000203 becomes 0001000203.
 */
const partnerNumber = (id: number) => String(id).padStart(10, '0');

/**
 * Makes one row per manager, consultant and month so far, with a manager's consultants sorted by
 * name. The list is copied before sorting because sort would reorder the manager's own array.
 */
function auditRows({ money, chance, today }: Make): Row[] {
  const sometimes = (most: number) => (chance(0.2) ? null : money(0, most));
  return managers.flatMap((manager) =>
    [...manager.consultants]
      .sort((one, other) => one.name.localeCompare(other.name))
      .flatMap((consultant) =>
        periodsSoFar(MONTHS, today).map((month) => {
          // Drawn once per row, since the total and the ratios below must agree with them. The
          // month counts as 168 hours: 126 billed hours give a billability of 75. With 40 internal
          // and 150 billed hours, 168 - 190 is negative, so ociosidade stops at 0. Each of the
          // last four fields is limited to a quarter of the internal hours, so together they can't
          // exceed them.
          const [internal, billed] = [money(4, 40), money(90, 150)];
          return {
            period: month.id,
            idColaborador: String(consultant.id),
            ano: String(month.year),
            mes: String(month.number).padStart(2, '0'),
            sUser: consultant.code,
            bp: partnerNumber(consultant.id),
            nome: consultant.name,
            sUserDM: manager.code,
            bpDM: partnerNumber(manager.id),
            nomeDM: manager.name,
            hrsEstimado: 168,
            tallyonInterno: internal,
            tallyonFat: billed,
            totalTallyon: cents(internal + billed),
            ponto: chance(0.1) ? null : money(150, 185),
            billability: cents((billed / 168) * 100),
            ociosidade: cents(Math.max(0, 168 - internal - billed)),
            processo: sometimes(internal / 4),
            gestao: sometimes(internal / 4),
            treinamento: sometimes(internal / 4),
            preVendas: sometimes(internal / 4),
          };
        }),
      ),
  );
}

/** What delivery managers check: QAT tickets, their consultants' hours, their projects' costs, and the metric of a ticket. */
export const area: Area = {
  zv: {
    ReportNotesAudit: {
      read: leaders,
      rows: auditRows,
      params: {
        // Together with the next one, this makes a range of months that includes both ends. Either
        // can be used alone.
        sMonthyear: (row, id) => row['period'] >= Number(id),
        sMonthyearHigh: (row, id) => row['period'] <= Number(id),
        eSuser: 'sUser',
        eSuserHigh: 'sUserDM',
      },
    },
    MetricColaborator: {
      read: staff,
      params: { Usuario: ignored, Num_Chamado: ignored, Entrada: ignored },
      value: (_, call) => {
        const { Usuario, Num_Chamado, Entrada } = call.named;
        // A missing Usuario is undefined, which differs from any id and is refused too. The
        // comparison is strict, so the id has to arrive as a number, without quotes.
        if (Usuario?.[0] !== call.user.id) throw noRight('ask for somebody else');
        // Searches only the tickets that ticketsFor gives for this call, so any other number
        // counts as unknown.
        const ticket = ticketsFor(call).find(({ Object_ID }) => Object_ID === Num_Chamado?.[0]);
        // The result is the input times the hours in status E0002, which stand at index 1. An
        // Entrada of 0.5 and 8 hours give 4.
        if (ticket)
          return [
            {
              Tipo_Mensagem_Retorno: 'Sucesso',
              Saida: Number(Entrada?.[0]) * ticket['Hours'][1],
              Mensagem_Retorno: '',
            },
          ];
        const unknown = t('There is no such ticket.', 'Este chamado não existe.', 'Este llamado no existe.');
        // An unknown ticket is a normal answer with a message, unlike the refusal above, which
        // throws.
        return [{ Tipo_Mensagem_Retorno: 'Exceção', Saida: null, Mensagem_Retorno: unknown }];
      },
    },
  },
  menu: [
    {
      folder: 'Reports/Tickets',
      title: t('QAT tickets', 'Chamados QAT', 'Llamados QAT'),
      route: ADDRESS.qat,
      icon: 'fas fa-clipboard-check',
      roles: staff,
      place: 1,
    },
    {
      folder: 'Reports/Tickets',
      title: t('Metric calculator', 'Calculadora de métricas', 'Calculadora de métricas'),
      route: ADDRESS.metricCalculator,
      icon: 'fas fa-calculator',
      roles: staff,
      place: 1,
    },
    {
      folder: 'Reports/People',
      title: t('Notes audit', 'Auditoria de apontamentos', 'Auditoría de registros'),
      route: ADDRESS.notesAudit,
      icon: 'fas fa-clipboard-list',
      roles: leaders,
    },
    {
      folder: 'Reports/People',
      title: t('Cost and billing by manager', 'Custo e faturamento por gestor', 'Costo y facturación por gestor'),
      route: ADDRESS.costBilled,
      icon: 'fas fa-balance-scale',
      roles: leaders,
    },
  ],
};
