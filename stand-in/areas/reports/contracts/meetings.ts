/*
 * Makes up team meetings for each manager and lets leaders filter them by status and by planned or
 * actual date. A meeting's age in days comes first, and its status, actual date and minutes follow
 * from that, so the fields of a row agree with each other. The menu also leads to the meetings
 * with customers, whose rows come from elsewhere.
 */
import { ADDRESS, type Area, from, leaders, managers, phrase, t, until } from '../../../area';

/** The statuses as rows show them, whatever the user's language. Filters send the codes. */
const statuses = { PL: 'Planejada', RE: 'Realizada', CA: 'Cancelada' };

const topics = [
  t('Weekly planning', 'Planejamento semanal', 'Planeación semanal'),
  t('Review of late tickets', 'Revisão dos chamados atrasados', 'Revisión de los llamados atrasados'),
  t('Holidays and duties', 'Férias e plantões', 'Vacaciones y guardias'),
  t('Feedback', 'Feedback', 'Retroalimentación'),
];
const complete = t('The whole team took part.', 'Toda a equipe participou.', 'Participó todo el equipo.');
const agreed = t(
  'Tasks were shared out.\nOpen points go to the next meeting.',
  'As tarefas foram distribuídas.\nOs pontos em aberto ficam para a próxima reunião.',
  'Se repartieron las tareas.\nLos puntos abiertos pasan a la próxima reunión.',
);

/**
 * The managers' meetings with their teams. Those with customers are declared in ../../firm/meetings.ts, because the indicators
 * count them too.
 */
export const area: Area = {
  zv: {
    MeetingTeam: {
      read: leaders,
      rows: ({ chance, daysAgo, int, many, pick, subject }) =>
        managers.flatMap((manager, index) => {
          // The first manager gets a long list, the others a short one. With 25 meetings they lie
          // about 29 days apart: the ages run -29, 0, 29 and so on up to 672.
          const count = index ? 25 : 150;
          return many(count, (nth) => {
            // Each manager has one meeting to come and one today. The others reach back two years.
            const age = Math.round(((nth - 1) * 730) / count);
            // A negative age gives a day in the future. The time has to be a full hour, because
            // `dateReal` is made by replacing ":00:00Z" with ten past.
            const planned = daysAgo(age, int(8, 17));
            // Meetings to come are planned, and today's has taken place. Of the past ones about
            // 80% took place, and the rest are split between cancelled and still planned.
            const code = age < 0 ? 'PL' : !age || chance(0.8) ? 'RE' : pick(['PL', 'CA'] as const);
            return {
              userIdDM: manager.id,
              nameDM: manager.name,
              subject: pick(topics),
              datePlan: planned,
              code,
              status: statuses[code],
              dateReal: code === 'RE' ? planned.replace(':00:00Z', ':10:00Z') : null,
              comments: chance(0.4) ? complete : null,
              minutemeeting: code === 'RE' ? phrase`${subject()}.\n${agreed}` : null,
            };
          });
        }),
      params: {
        status: 'code',
        datePlanIni: from('datePlan'),
        datePlanFin: until('datePlan'),
        dateRealIni: from('dateReal'),
        dateRealFin: until('dateReal'),
      },
    },
  },
  menu: [
    {
      folder: 'Reports/Contracts',
      title: t('Meetings with customers', 'Reuniões com clientes', 'Reuniones con clientes'),
      route: ADDRESS.managerMeetings,
      icon: 'fas fa-handshake',
      roles: leaders,
      place: 3,
    },
    {
      folder: 'Reports/Contracts',
      title: t('Team meetings', 'Reuniões de equipe', 'Reuniones de equipo'),
      route: ADDRESS.teamMeetings,
      icon: 'fas fa-users',
      roles: leaders,
      place: 3,
    },
  ],
};
