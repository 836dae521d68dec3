/*
 * Makes sample certification exams for a fixed number of employees and serves them with the lists
 * that fill their filters. The groups, departments, codes, results and other choices are shared
 * constants, so what a list offers is what the exams are drawn from. The list of employees is
 * instead derived from the stored exams, which keeps its names in step with them.
 */
import { anyOf, type Entity, staff } from '../../area';

/**
 * A value serves as its own id and text. With one field name both keys coincide, so a code gives {
 * TEST_CODE: 'PMP' }; with two, the same value stands in both columns.
 */
const list = (field: string, values: readonly string[], textField = field): Entity => ({
  read: staff,
  rows: values.map((value) => ({ [field]: value, [textField]: value })),
});

const groups = ['Finance', 'Logistics & web', "People's team"];
const departments = ['Application support', 'Projects "Phase 2"', 'Infrastructure'];
const types = ['Technical', 'Language', 'Management'];
const codes = ['C_TS410', 'AZ-104', 'ITIL #4', 'PMP'];
const results = ['Passed', 'Failed', 'Booked'];
const situations = ['Active', 'On leave', 'Left'];
const employees = 900;

/** Certification exams of the firm's employees. */
export const certifications: Record<string, Entity> = {
  Certifications: {
    read: staff,
    rows: ({ many, pick, int, chance, personName, daysAgo }) => {
      const exams = (i: number) => {
        // Drawn once for each employee and copied into all of their exams. Drawing it per exam
        // would give one EMP_ID several names and departments.
        const person = {
          EMP_ID: `E${i}`,
          COLLABORATOR: personName(),
          POSITION: pick(['Consultant', 'Analyst', 'Manager']),
          SENIORITY: pick(['Junior', 'Full', 'Senior']),
          MODULE: pick(['FI', 'HR', 'LO', 'BASIS']),
          DEPARTMENT: pick(departments),
          WORK_GROUP: pick(groups),
          BRANCH: pick(['São Paulo', 'Bogotá', 'Porto Alegre']),
          SITUATION: pick(situations),
        };
        return many(int(1, 3), () => {
          // Kept in variables because other fields depend on them: the course is named after the
          // code, only a passed exam has a grade, and only a booked one may lack a date.
          const code = pick(codes);
          const result = pick(results);
          return {
            ...person,
            DATE: result === 'Booked' && chance(0.3) ? null : daysAgo(int(0, 900)),
            PLACE: pick(['Online', 'São Paulo', 'Test centre <2nd floor>']),
            GRADE: result === 'Passed' ? `${int(65, 100)} %` : '',
            STATUS: result,
            EXAM_CODE: code,
            EXAM_TYPE: pick(types),
            COURSE_NAME: `${code} preparation`,
          };
        });
      };
      // Each employee yields an array of exams, hence the flattening. The second type field is
      // copied afterwards, because another random pick could differ from the first.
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
      // Dates are compared as text. An exam without a date fails this test and the next one, so it
      // disappears once either bound is set.
      INITIAL_DATE: (row, value) => !!row['DATE'] && row['DATE'] >= String(value),
      FINAL_DATE: (row, value) => !!row['DATE'] && row['DATE'] <= String(value),
    },
  },
  FilterEmployees: {
    read: staff,
    // The map keeps one entry for each EMP_ID. Later exams overwrite earlier ones, which changes
    // nothing as the sample name is the same in all of them.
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
};
