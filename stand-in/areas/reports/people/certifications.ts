/*
 * Makes up certification exams for employees and serves them with the lists that their filters
 * offer. Types, codes and results are fixed tables from which the exam rows pick and which also
 * fill the filter lists, so an offered entry is one that an exam can have. The list of people is
 * instead derived from the finished exam rows. The lists offer texts as their own ids, so filters
 * such as DEPARTMENT compare names.
 */
import {
  ADDRESS,
  anyOf,
  type Area,
  byEmployee,
  departments,
  type Employee,
  employees,
  type Entity,
  from,
  staff,
  t,
  type Texts,
  until,
  workGroups,
} from '../../../area';

/**
 * The value serves as id and as text. Without textField both keys coincide, so the list of codes
 * starts with { TEST_CODE: 'FIN-100' }.
 */
const list = (field: string, values: readonly (string | Texts)[], textField = field): Entity => ({
  read: staff,
  rows: values.map((value) => ({ [field]: value, [textField]: value })),
});

const types = [
  t('Technical', 'Técnico', 'Técnico'),
  t('Language', 'Idioma', 'Idioma'),
  t('Management', 'Gestão', 'Gestión'),
];
const codes = ['FIN-100', 'CLOUD-2', 'Service #4', 'LEAD'];
const passed = t('Passed', 'Aprovado', 'Aprobado');
/**
 * The rows compare their picked result with this very object, so results has to contain it and not
 * a second t() with the same texts.
 */
const booked = t('Booked', 'Agendado', 'Programado');
const results = [passed, t('Failed', 'Reprovado', 'Reprobado'), booked];
const places = [
  t('Online', 'Online', 'En línea'),
  'São Paulo',
  t('Test centre <2nd floor>', 'Centro de provas <2º andar>', 'Centro de exámenes <2º piso>'),
];

/** Certification exams of the firm's employees. */
export const area: Area = {
  zv: {
    Certifications: {
      read: staff,
      usualOrder: 'COLLABORATOR',
      rows: ({ many, pick, int, chance, daysAgo }) => {
        const exams = (employee: Employee) => {
          const person = {
            EMP_ID: String(employee.id),
            COLLABORATOR: employee.name,
            POSITION: employee.position.name,
            SENIORITY: employee.seniority.name,
            MODULE: employee.module.name,
            DEPARTMENT: employee.department.name,
            WORK_GROUP: employee.workGroup.name,
            BRANCH: employee.organization.city,
            SITUATION: employee.status.name,
          };
          return many(int(1, 3), () => {
            // Kept in a constant because EXAM_CODE and the three texts of COURSE_NAME have to
            // agree.
            const code = pick(codes);
            // The result decides other fields: only a booked exam may lack a date, and an exam
            // that was not passed has an empty grade.
            const result = pick(results);
            return {
              ...person,
              DATE: result === booked && chance(0.3) ? null : daysAgo(int(0, 900)),
              PLACE: pick(places),
              GRADE: result === passed ? `${int(65, 100)} %` : '',
              STATUS: result,
              EXAM_CODE: code,
              EXAM_TYPE: pick(types),
              COURSE_NAME: t(`${code} preparation`, `Preparação ${code}`, `Preparación ${code}`),
            };
          });
        };
        // Employees after the first 900 have no exams and are therefore missing from
        // FilterEmployees too. GRADUATION_TYPE is added at the end to repeat the type already
        // picked, as a second pick could differ.
        return employees
          .slice(0, 900)
          .flatMap(exams)
          .map((exam) => ({ ...exam, GRADUATION_TYPE: exam.EXAM_TYPE }));
      },
      params: {
        EMP_ID: anyOf('EMP_ID'),
        WORK_GROUP: anyOf('WORK_GROUP'),
        DEPARTMENT: anyOf('DEPARTMENT'),
        EXAM_CODE: anyOf('EXAM_CODE'),
        STATUS: anyOf('STATUS'),
        ...byEmployee('EMP_ID', { SITUATION: ({ status }) => status.id }),
        EXAM_TYPE: anyOf('EXAM_TYPE'),
        INITIAL_DATE: from('DATE'),
        FINAL_DATE: until('DATE'),
      },
    },
    FilterEmployees: {
      read: staff,
      // The Map keeps one entry for an employee with several exams, at the position of his first.
      rows: ({ rows }) => [
        ...new Map(
          rows('Certifications').map((exam) => [exam['EMP_ID'], { ID: exam['EMP_ID'], NAME: exam['COLLABORATOR'] }]),
        ).values(),
      ],
    },
    FilterWorkGroups: list(
      'ID_WORKGROUP',
      workGroups.map(({ name }) => name),
      'WORKGROUP',
    ),
    FilterDepartments: list(
      'ID_DEPARTMENT',
      departments.map(({ name }) => name),
      'DEPARTMENT',
    ),
    FilterTestCodes: list('TEST_CODE', codes),
    FilterStatusTest: list('ID', results, 'STATUS'),
    FilterCertificationTypes: list('EDTYPE', types, 'NAME'),
  },
  menu: [
    {
      folder: 'Reports/People',
      title: t('Certifications', 'Certificações', 'Certificaciones'),
      route: ADDRESS.certifications,
      icon: 'fas fa-certificate',
      isNew: true,
      roles: staff,
    },
  ],
};
