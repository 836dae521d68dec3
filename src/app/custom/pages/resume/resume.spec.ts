/*
 * Checks the rules of the resume editor that work without a screen or backend: progress shares,
 * the body that is sent, dates of projects, and how posted projects find their keys.
 */
import { describe, expect, it } from 'vitest';
import { projectOf, valuesOf } from './projects/project-form';
import { ProjectList } from './projects/project-list';
import { academics, completeness, experiences, Project, resumeBody, ResumeTexts } from './resume';

/**
 * Fills the first fields of each group with a single blank, which counts as filled.
 */
const texts = (own: number, academic: number): ResumeTexts =>
  Object.fromEntries([...experiences.slice(0, own), ...academics.slice(0, academic)].map(({ field }) => [field, ' ']));

// The resume share moves in sevenths: one for each of five experience texts, one for having any
// project, one for complete academic fields. Three texts, two projects and five academic fields
// make 5/7, or 71.43.
it.each([
  [0, 0, 0, 0, 0],
  [0, 1, 0, 14.29, 0],
  [3, 1, 4, 57.14, 80],
  [3, 2, 5, 71.43, 100],
  [5, 1, 5, 100, 100],
])('%i texts, %i projects and %i academic fields are %d and %d percent', (own, projects, fields, resume, academic) =>
  expect(completeness(texts(own, fields), projects)).toEqual({ resume, academic }),
);

it('sends each text under its own name', () => {
  const fields = [...experiences, ...academics, { field: 'ZVX_JobAssignment' }].map(({ field }) => field);
  const named = Object.fromEntries(fields.map((field) => [field, field]));
  // Updated is missing from the expected body, so a field that isn't listed must not be sent.
  expect(resumeBody(1, 2, { ...named, Updated: 'x' } as ResumeTexts, 3)).toEqual({
    ...named,
    AD_User_ID: 1,
    ZVX_ResumeLanguage_ID: 2,
    ZVX_Resume_ID: 3,
  });
});

/**
 * The start lies late in the evening in UTC, when it is already the 19th further east. A
 * conversion through local time would show up as a shifted day.
 */
const project = (client: string, id?: number): Project => ({
  ...projectOf(valuesOf()),
  ZVX_ClientName: client,
  StartDate: '2018-02-18T23:30:00Z',
  ZVX_ProfessionalProject_ID: id,
});

it.each<[string, Date | null, string | null]>([
  ['unchanged', new Date(2018, 1, 18), '2018-02-18T23:30:00Z'],
  ['chosen', new Date(2018, 1, 19), '2018-02-19T00:00:00.000Z'],
  ['emptied', null, null],
  ['mistyped', new Date(NaN), '2018-02-18T23:30:00Z'],
])('a day that was %s', (_, StartDate, sent) =>
  expect(projectOf({ ...valuesOf(project('A')), StartDate }, project('A')).StartDate).toBe(sent),
);

describe('posted projects', () => {
  // Key 1 is known from the first read, so only key 2 can belong to the posted project. "A "
  // matches because blanks are trimmed; "a" doesn't match and is accepted only because the backend
  // confirmed the write.
  it.each<[string, boolean, Project[], number | undefined]>([
    ['get their key', true, [project('A', 1), project('A', 2)], 2],
    ['get it though the backend has changed a text', true, [project('A', 1), project('a', 2)], 2],
    ['get it after a lost answer', false, [project('A', 1), project('A ', 2)], 2],
    ['stay new when they have not arrived', false, [project('A', 1), project('B', 2)], undefined],
  ])('%s', (_, certain, stored, key) => {
    const list = new ProjectList();
    list.fill([project('A', 1)]);
    // The stored twin is no longer listed, and must not be taken for the new one.
    list.clear();
    list.add(project('A'));
    list.written(list.entries()[0], certain);
    list.compare(stored);
    expect(list.entries().map((entry) => entry.project.ZVX_ProfessionalProject_ID)).toEqual([key]);
    // An entry without a key still has to be saved, and comparing has settled the open question in
    // each case.
    expect([list.unsaved(), list.outdated]).toEqual([!key, false]);
  });
});
