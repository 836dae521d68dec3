/*
 * Makes sample time entries for the timesheet periods and serves them twice, as a list with totals
 * of hours and as a download. Each entry joins a random worker with a random project and copies
 * their names and codes into a flat row. The download takes its rows from the list's entity
 * through rowsOf and shares its filters and read right, so the two draw on the same entries. The
 * filters on projects and consultants are written against the objects behind a row, while the four
 * date filters name fields of the row itself.
 */
import {
  ADDRESS,
  type Area,
  byEmployee,
  cents,
  DAY,
  type Entity,
  from,
  inRecord,
  leaders,
  type Make,
  type Period,
  phrase,
  type Row,
  sumOf,
  t,
  timesheetPeriods,
  timeText,
  until,
  yesOrNo,
} from '../../area';
import { codeAndName, download, items, workers } from './hours';
import { byProject, type Project, projects } from './projects';

const hour = t('Hour', 'Hora', 'Hora');

function entry(i: number, period: Period, project: Project, { int, pick, chance, subject, daysAgo }: Make): Row {
  const consultant = pick(workers);
  // Nobody records hours for a day to come.
  const [first, last] = [Date.parse(period.from), Math.min(Date.parse(period.to), Date.parse(daysAgo(0)))];
  // The offset is a whole number of days from the start of the period, bounded by its end or
  // today, whichever comes first. The register date below may be some days later but is cut at the
  // same bound.
  const worked = first + int(0, (last - first) / DAY) * DAY;
  // Halving a whole number gives steps of 0.5, so a draw of 15 becomes 7.5 hours.
  const hours = int(1, 16) / 2;
  // Entry 4 of a period has no rate, and its cost then stays null too. Otherwise a seniority id of
  // 2 gives 60 + 45 = 105, which for 7.5 hours makes a cost of 787.5.
  const rate = i === 4 ? null : 60 + consultant.seniority.id * 22.5;
  return {
    BuCodeAndName: codeAndName(consultant.unit),
    ProjectNum: project.number,
    Consultant: consultant.name,
    AppointingAuthor: chance(0.9) ? consultant.name : project.manager.name,
    Module: consultant.module.name,
    Seniority: consultant.seniority.name,
    ProjectBusinessUnit: codeAndName(project.unit),
    AppointingDate: timeText(worked),
    RegisterDate: timeText(Math.min(last, worked + int(0, 3) * DAY)),
    Customer: project.customer.name,
    ProjectName: project.name,
    ProjectType: project.type.name,
    ProjectInternal: yesOrNo(project.internal),
    ProjectPhase: String(int(1, 4)),
    AppointedHours: hours,
    Unity: hour,
    Item: pick(items).name,
    ActivityDescription: i % 25 === 2 ? phrase`${subject()}. ${subject()}. ${subject()}. ${subject()}.` : subject(),
    ServiceCallNum: chance(0.4) ? int(8_000_100, 8_000_999) : null,
    DayOff: Number(i % 40 === 3),
    Month: period.name,
    BaseHour: rate,
    Cost: rate && cents(rate * hours),
    Project_Ex: project.number,
    Consultant_Ex: consultant.id,
  };
}

const rules: Entity = {
  read: leaders,
  params: {
    ...byProject({
      Filter_ProjectBusinessUnit: ({ unit }) => unit.code,
      // This value is spelt without the tilde, unlike the "Não" of the other yes-or-no filters, so
      // they can't share one helper as they stand.
      Filter_ActiveTallyon: ({ active }) => (active ? 'Sim' : 'Nao'),
      Filter_Customer: ({ customer }) => customer.code,
      Filter_ProjectStatus: ({ status }) => status,
      Filter_ProjectType: ({ type }) => type.code,
      Filter_Internal: ({ internal }) => (internal ? 'Sim' : 'Não'),
      Filter_ProjectManager: ({ manager }) => manager.login,
      Filter_Project: ({ number }) => number,
    }),
    ...byEmployee('Consultant_Ex', {
      Filter_Consultant: ({ id }) => id,
      Filter_Allocable: ({ allocable }) => (allocable ? 'Sim' : 'Não'),
      Filter_ConsultantBusinessUnit: ({ unit }) => unit.code,
      Filter_ConsultantStatus: ({ status }) => status.id,
    }),
    Filter_RecordInitialDate: from('RegisterDate'),
    Filter_RecordFinalDate: until('RegisterDate'),
    Filter_TimeTrackingInitialDate: from('AppointingDate'),
    Filter_TimeTrackingFinalDate: until('AppointingDate'),
  },
};

const hoursOf = (rows: Row[]) => sumOf(rows, 'AppointedHours');

/** The hours that people have recorded on projects. */
export const area: Area = {
  zv: {
    FilterConsultantPointing: {
      read: leaders,
      rows: () => workers.map(({ id, name }) => ({ EmpId: id, EmpName: name })),
    },
    TimeTrackingService: {
      ...rules,
      // The index is 0 for the first period, which gets 2500 entries. Each later one gets 200.
      rows: (make) =>
        timesheetPeriods(make.today).flatMap((period, back) =>
          make.many(back ? 200 : 2500, (i) => entry(i, period, make.pick(projects), make)),
        ),
      value: inRecord('TimeTracking', ({ rows, all }) => ({ TotalHoursPage: hoursOf(rows), TotalHours: hoursOf(all) })),
    },
    TimeTrackingDownloadService: download({ ...rules, rowsOf: 'TimeTrackingService' }, 'Apontamentos'),
  },
  menu: [
    {
      folder: 'Reports/Hours',
      place: 2,
      title: t('Time tracking', 'Apontamentos', 'Registro de horas'),
      route: ADDRESS.timeTracking,
      roles: leaders,
    },
  ],
};
