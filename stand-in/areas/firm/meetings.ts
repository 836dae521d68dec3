/*
 * Makes up the delivery managers' meetings for each quarter so far and serves them under one of
 * two names, for the report or for the indicators. A meeting's age in days is chosen first, and
 * its date, status, minutes and quarter all follow from it, so they cannot contradict each other.
 */
import {
  allContracts,
  type Area,
  daysFrom,
  ignored,
  leaders,
  type Make,
  managers,
  periodAt,
  periodsSoFar,
  phrase,
  QUARTERS,
  reference,
  type Row,
  t,
} from '../../area';
import { contractReference } from '../../tickets';

const statuses = {
  PL: t('Planned', 'Planejada', 'Planeada'),
  RE: t('Held', 'Realizada', 'Realizada'),
  CA: t('Canceled', 'Cancelada', 'Cancelada'),
};

const topics = [
  t('Service review', 'Revisão do serviço', 'Revisión del servicio'),
  t('Open tickets and priorities', 'Chamados abertos e prioridades', 'Llamados abiertos y prioridades'),
  t('Renewal of the contract', 'Renovação do contrato', 'Renovación del contrato'),
  t('Plan for the next quarter', 'Plano do próximo trimestre', 'Plan del próximo trimestre'),
];
const remote = t('By video call.', 'Por videochamada.', 'Por videollamada.');
const agreed = t(
  'The consumption of hours was reviewed.\nThe next meeting is in a month.',
  'O consumo de horas foi revisado.\nA próxima reunião será em um mês.',
  'Se revisó el consumo de horas.\nLa próxima reunión será en un mes.',
);

/** For each manager, the share of his meetings that are held. */
const heldShares = [0.9, 1, 0.75, 0.4, 0.85, 0.6];

/**
 * Each manager gets at most twelve meetings a quarter, one for each contract. His position picks
 * his share from heldShares, so a new manager needs an entry there too.
 */
function meetingRows({ chance, daysAgo, int, pick, subject, today }: Make): Row[] {
  return periodsSoFar(QUARTERS, today).flatMap(({ from, to }) =>
    managers.flatMap((manager, index) =>
      allContracts
        .filter((contract) => contract.manager === manager.id)
        .slice(0, 12)
        .map(({ id, name, partner }, nth) => {
          // In the current quarter, each manager has a meeting today and one on the quarter's last day.
          const [oldest, newest] = [from, to].map((day) => daysFrom(day, daysAgo(0)));
          // Ages count days back from today, so a negative one lies ahead. On 10 February 2025,
          // the first quarter gives oldest 40 and newest -49: the first meeting gets age 0, the
          // second -49, and the others 0 to 40. In a past quarter, newest is positive and all ages
          // lie between the two.
          const age = newest <= 0 && nth < 2 ? nth && newest : int(Math.max(newest, 0), oldest);
          const planned = daysAgo(age, int(8, 17));
          // A meeting on a later day can only be planned. One of today or earlier is held with the
          // manager's share as its chance, and otherwise stays planned or is canceled.
          const status = age < 0 ? 'PL' : chance(heldShares[index]) ? 'RE' : pick(['PL', 'CA']);
          const held = status === 'RE';
          const quarter = periodAt(QUARTERS, planned);
          return {
            periodId: quarter.id,
            periodo: quarter.name,
            Contract_ID: contractReference(id),
            reference: contractReference(id),
            contrato: phrase`${partner.name} – ${name}`,
            idDM: manager.id,
            nomeDM: manager.name,
            dataHoraPlanejada: planned,
            dataHoraRealizada: held ? planned.replace(':00:00Z', ':15:00Z') : null,
            status,
            realizado: held ? 'Y' : 'N',
            assunto: pick(topics),
            observacoes: chance(0.4) ? remote : null,
            ataReuniao: held ? phrase`${subject()}.\n${agreed}` : null,
          };
        }),
    ),
  );
}

/** The delivery managers' meetings with customers, for their report and for their indicators. */
export const area: Area = {
  zv: {
    MeetingDM: {
      read: leaders,
      rows: meetingRows,
      params: { indicador: ignored, periodo: 'periodId', dmId: 'idDM' },
      // The rows are the same in both cases, and only the name of the field differs. Without
      // indicador, it is meetingDmList.
      value: ({ rows }, { named }) => [
        named['indicador']?.[0] === 'Y' ? { meetingDmIndicatorList: rows } : { meetingDmList: rows },
      ],
    },
  },
  adds: { CReferenceLists: reference('ZVX_Meeting', 'ZVX_Meeting_Status', statuses) },
};
