import { anyOf, type Area, type Entity, staff, t, type Texts } from '../../../area';

const list = (field: string, values: readonly (string | Texts)[], textField = field): Entity => ({
  read: staff,
  rows: values.map((value) => ({ [field]: value, [textField]: value })),
});

const groups = [
  t('Finance', 'Finanças', 'Finanzas'),
  t('Logistics & web', 'Logística & web', 'Logística & web'),
  t("People's team", 'Equipe de "Pessoas"', 'Equipo de "Personas"'),
];
const departments = [
  t('Application support', 'Suporte a aplicações', 'Soporte de aplicaciones'),
  t('Projects "Phase 2"', 'Projetos "Fase 2"', 'Proyectos "Fase 2"'),
  t('Infrastructure', 'Infraestrutura', 'Infraestructura'),
];
const types = [
  t('Technical', 'Técnico', 'Técnico'),
  t('Language', 'Idioma', 'Idioma'),
  t('Management', 'Gestão', 'Gestión'),
];
const codes = ['FIN-100', 'CLOUD-2', 'Service #4', 'LEAD'];
const passed = t('Passed', 'Aprovado', 'Aprobado');
const booked = t('Booked', 'Agendado', 'Programado');
const results = [passed, t('Failed', 'Reprovado', 'Reprobado'), booked];
const situations = [
  t('Active', 'Ativo', 'Activo'),
  t('On leave', 'Afastado', 'En licencia'),
  t('Left', 'Desligado', 'Retirado'),
];
const positions = [
  t('Consultant', 'Consultor', 'Consultor'),
  t('Analyst', 'Analista', 'Analista'),
  t('Manager', 'Gestor', 'Gerente'),
];
const seniorities = [
  t('Junior', 'Júnior', 'Júnior'),
  t('Full', 'Pleno', 'Semisénior'),
  t('Senior', 'Sênior', 'Sénior'),
];
const places = [
  t('Online', 'Online', 'En línea'),
  'São Paulo',
  t('Test centre <2nd floor>', 'Centro de provas <2º andar>', 'Centro de exámenes <2º piso>'),
];
const employees = 900;

/** Certification exams of the firm's employees. */
export const area: Area = {
  zv: {
    Certifications: {
      read: staff,
      rows: ({ many, pick, int, chance, personName, daysAgo }) => {
        const exams = (i: number) => {
          const person = {
            EMP_ID: `E${i}`,
            COLLABORATOR: personName(),
            POSITION: pick(positions),
            SENIORITY: pick(seniorities),
            MODULE: pick(['Finance', 'Payroll', 'Sales', 'Web']),
            DEPARTMENT: pick(departments),
            WORK_GROUP: pick(groups),
            BRANCH: pick(['São Paulo', 'Bogotá', 'Porto Alegre']),
            SITUATION: pick(situations),
          };
          return many(int(1, 3), () => {
            const code = pick(codes);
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
        return many(employees, exams)
          .flat()
          .map((exam) => ({ ...exam, GRADUATION_TYPE: exam.EXAM_TYPE }));
      },
      params: {
        EMP_ID: anyOf('EMP_ID'),
        WORK_GROUP: anyOf('WORK_GROUP'),
        DEPARTMENT: anyOf('DEPARTMENT'),
        EXAM_CODE: anyOf('EXAM_CODE'),
        STATUS: anyOf('STATUS'),
        SITUATION: anyOf('SITUATION'),
        EXAM_TYPE: anyOf('EXAM_TYPE'),
        INITIAL_DATE: (row, value) => !!row['DATE'] && row['DATE'] >= String(value),
        FINAL_DATE: (row, value) => !!row['DATE'] && row['DATE'] <= String(value),
      },
    },
    FilterEmployees: {
      read: staff,
      rows: ({ rows }) => [
        ...new Map(
          rows('Certifications').map((exam) => [exam['EMP_ID'], { ID: exam['EMP_ID'], NAME: exam['COLLABORATOR'] }]),
        ).values(),
      ],
    },
    FilterWorkGroups: list('ID_WORKGROUP', groups, 'WORKGROUP'),
    FilterDepartments: list('ID_DEPARTMENT', departments, 'DEPARTMENT'),
    FilterTestCodes: list('TEST_CODE', codes),
    FilterStatusTest: list('ID', results, 'STATUS'),
    FilterCertificationTypes: list('EDTYPE', types, 'NAME'),
    FilterStatusEmployee: list('ID', situations, 'NAME'),
  },
  menu: [
    {
      folder: 'Reports/People',
      title: t('Certifications', 'Certificações', 'Certificaciones'),
      route: '53e72d8e-6730-4190-a5df-ad99a1d3ece7',
      icon: 'fas fa-certificate',
      isNew: true,
      roles: staff,
    },
  ],
};
