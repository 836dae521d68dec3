/*
 * Runs the vacancy definition in a tester that plays the backend, and compares the requests sent
 * and the values left in the form. Much of it follows the skills through `Demands` and
 * `takeDefaults`: defaults arrive when the module or position changes, may fail to load, and
 * compete with what a draft had or the user chose. The answers are plain objects that some tests
 * alter between two steps, so the order of altering, entering and `answerAll` is part of what is
 * tested.
 */
import { expect, it } from 'vitest';
import { documentTester } from '../testing';
import { vacancy } from './vacancy';
import { empty, toBody } from './vacancy-record';

const { open, backend } = documentTester();

/**
 * `only('AD_Org')` gives `{ AD_Org: [{ AD_Org_ID: 1, Name: 'AD_Org' }] }`, a list with one entry.
 * The form chooses such an entry by itself, so tests can save without entering an organization or
 * office.
 */
const only = (entity: string) => ({ [entity]: [{ [`${entity}_ID`]: 1, Name: entity }] });
const lists = {
  ...Object.assign(
    {},
    ...['AD_Org', 'ZV_BusinessUnit', 'ZV_Department', 'ZV_Office', 'ZV_JobAssignment', 'ZV_Module', 'ZV_JobSkill'].map(
      only,
    ),
  ),
  CReferenceLists: [{ Value: 'A', Name: 'Any' }],
  ZV_JobVacancy: { ZV_JobVacancy_ID: 5 },
};

it('chooses only entries, and posts a vacancy without rows as in process', async () => {
  const { asked, form, judge, save } = await open(vacancy, lists);
  // Other requests may be sent too, and in another order: `arrayContaining` asks just for these
  // four.
  expect(asked).toEqual(
    expect.arrayContaining([
      "GET CReferenceLists?$filter=TableName eq 'ZV_JobVacancy' and (ColumnName eq 'ZV_Seniority')&$select=AD_Ref_List_ID,Value,Name",
      'GET AD_Org?$filter=IsActive eq true and IsSummary eq false and AD_Org_ID ne 0&$select=AD_Org_ID,Name&$orderby=Name',
      'GET AD_User?$select=AD_User_ID,Description&$filter=IsActive eq true&$orderby=Name',
      'GET ZV_JobSkill?$filter=IsActive eq true&$select=ZV_JobSkill_ID,Name,Description,Help&$orderby=Name',
    ]),
  );
  // The reason 'RE' brings up the field for the replaced person, which is then required like the
  // prerequisites.
  expect(judge({ reason: 'RE' })).toEqual({ faults: ['prerequisites: FIELD_REQUIRED', 'replaced: FIELD_REQUIRED'] });
  form.enter('prerequisites', 'Patience');
  // Without skills and requirements `firstStatus` gives 'IP', so the first POST already carries
  // it.
  expect(await save()).toMatchObject([
    {
      call: 'POST ZV_JobVacancy',
      body: {
        DocStatus: 'IP',
        AD_Org_ID: 1,
        Comments: 'Why',
        Description: expect.stringMatching(/: Ada em 10\/01\/2024$/),
      },
    },
    { call: 'PUT ZV_JobVacancy(5)', body: { DocStatus: 'IP' } },
  ]);
});

it('defaults that failed never replace what was chosen by hand since', async () => {
  const { form, save } = await open(vacancy, lists);
  form.enter('prerequisites', 'Patience');
  form.enter('module', { id: 2, name: 'Sales' });
  await backend.fail('JobSkill', 500);
  form.set({ skills: [{ code: 1, name: 'Skill', description: null, help: null }] });
  // JobSkill isn't asked for again, because `goOnWithout` emptied its defaults after the failure.
  // JobRequirement, which didn't fail, still is. The skill set by hand is posted as a row between
  // the vacancy and the final PUT.
  expect((await save()).map(({ call }) => call.replace(/\?.*/, ''))).toEqual([
    'GET JobRequirement',
    'POST ZV_JobVacancy',
    'POST ZV_JobVacancySkill',
    'PUT ZV_JobVacancy(5)',
  ]);
});

it('skills that were chosen by hand stay if the defaults of another module can not be loaded', async () => {
  const { document, form } = await open(vacancy, lists);
  document.definition.demands[0].add(1);
  form.enter('module', { id: 2, name: 'Sales' });
  // `takeDefaults` empties the skills as soon as the module changes, before any answer. The
  // failure then brings back skill 1, which `Demands` had remembered when it began to load.
  expect(form.values().skills).toEqual([]);
  await backend.fail('JobSkill', 500);
  expect(form.values().skills).toMatchObject([{ code: 1 }]);
});

// The columns are the end of the title, the transaction, the skill added by hand, and the skills
// expected on returning to module 5.
it.each([
  ['of a draft', 'change', 3, [3]],
  ['chosen by hand', 'create', 3, [3]],
  ['that were all removed', 'create', null, []],
] as const)(
  'another module brings exactly its own skills, and the first one brings back those %s',
  async (_, transaction, chosen, kept) => {
    const choice = (entity: string) => ({ [`${entity}_ID`]: 1, Name: entity });
    const draft = {
      DocStatus: 'DR',
      ZV_JobAssignment_ID_Ex: choice('ZV_JobAssignment'),
      ZV_Module_ID_Ex: { ZV_Module_ID: 5, Name: 'Module 5' },
    };
    // The draft's own skill is 3 while the default for module 5 is 1, so the code in the result
    // tells which of the two sources won.
    const link = { ZV_JobVacancySkill_ID: 70, ZV_JobSkill_ID: 3, ZV_JobSkill_ID_Ex: { Name: 'Patience' } };
    // All three skills must be on offer: defaults that aren't are dropped on loading, and `add`
    // ignores a code that it can't find among the available ones.
    const answers = {
      ...lists,
      ZV_JobSkill: [1, 2, 3].map((id) => ({ ZV_JobSkill_ID: id, Name: `Skill ${id}` })),
      ZV_JobVacancy: [draft],
      ZV_JobVacancySkill: [link],
      JobSkill: [{ ZV_JobSkill_ID: 1 }],
    };
    const { document, form, answerAll } = await open(vacancy, answers, transaction);
    const skillsOf = async (id: number, defaults: number[]) => {
      // The answer has to change before the module is entered, since entering it is what requests
      // the defaults.
      answers.JobSkill = defaults.map((skill) => ({ ZV_JobSkill_ID: skill }));
      form.enter('module', { id, name: `Module ${id}` });
      await answerAll();
      return form.values().skills.map(({ code }) => code);
    };
    // A new vacancy has no skills of its own, so module 5 is chosen first and its default removed.
    // The last row of the table adds nothing after that.
    if (transaction === 'create') {
      await skillsOf(5, [1]);
      document.definition.demands[0].keep([]);
      if (chosen) document.definition.demands[0].add(chosen);
    }
    expect([await skillsOf(2, [2]), await skillsOf(5, [1])]).toEqual([[2], kept]);
    // In a second round the two cases part: a draft gets its stored skill 3 again, but a new
    // vacancy now gets the default 1 of module 5.
    const later = [await skillsOf(2, [2]), await skillsOf(3, []), await skillsOf(5, [1])];
    expect(later).toEqual([[2], [], transaction === 'change' ? kept : [1]]);
  },
);

it.each([
  ['that were removed after another module was chosen stay so', 'after', []],
  ['of another module are those for both choices', 'before', [2]],
])('a colleague has chosen another position for the same draft: skills %s', async (_, removed, stored) => {
  const entities = ['AD_Org', 'ZV_BusinessUnit', 'ZV_Department', 'ZV_Office', 'ZV_JobAssignment', 'ZV_Module'];
  const choice = (entity: string, id = 1) => ({ [`${entity}_ID`]: id, Name: `${entity} ${id}` });
  const draft = {
    DocStatus: 'DR',
    ...{ ZVX_Requirements: 'Patience', ZV_Seniority: 'A', ZV_HRWorkGroup: 'A' },
    ...{ ZV_AppointmentGroup: 'A', ZV_RecrutmentReason: 'A' },
    ...Object.fromEntries(entities.map((entity) => [`${entity}_ID_Ex`, choice(entity)])),
  };
  const answers = {
    ...lists,
    ZV_JobAssignment: [1, 2].map((id) => choice('ZV_JobAssignment', id)),
    ZV_JobSkill: [1, 2].map((id) => choice('ZV_JobSkill', id)),
    ZV_JobVacancy: [draft],
    JobSkill: [{ ZV_JobSkill_ID: 1 }],
  };
  const { document, form, answerAll, save } = await open(vacancy, answers, 'change');
  const [skills] = document.definition.demands;
  // Leaves the list empty through the user's own action, which isn't the same as a list that was
  // empty from the start. If the defaults have already brought skill 1, `add` changes nothing,
  // because `available` leaves out what is chosen.
  const remove = () => {
    skills.add(1);
    skills.keep([]);
  };
  if (removed === 'before') remove();
  form.enter('module', { id: 2, name: 'Sales' });
  await answerAll();
  if (removed === 'after') remove();
  // From here on the backend answers with position 2. Saving has to join it with module 2 from
  // this form, and the defaults for that pair are skill 2.
  answers.ZV_JobVacancy = [{ ...draft, ZV_JobAssignment_ID_Ex: choice('ZV_JobAssignment', 2) }];
  answers.JobSkill = [{ ZV_JobSkill_ID: 2 }];
  const [vacancyCall, ...rows] = await save();
  expect(vacancyCall.body).toMatchObject({ ZV_JobAssignment_ID: 2, ZV_Module_ID: 2 });
  expect(rows.map(({ body }) => body['ZV_JobSkill_ID'])).toEqual(stored);
});

it('a draft without skills shows those that another position brings, also while they are replaced', async () => {
  const answers = { ...lists, ZV_JobVacancy: [{ DocStatus: 'DR' }], JobSkill: [{ ZV_JobSkill_ID: 1 }] };
  const { document, form, answerAll } = await open(vacancy, answers, 'change');
  const [skills] = document.definition.demands;
  // Collects `stored` at four moments: before any skill, after the defaults came, after the last
  // one was removed, and after the changes were dropped. Removal leaves it true within the same
  // record; starting the record anew makes it false.
  const shown = [skills.stored()];
  form.enter('module', { id: 2, name: 'Sales' });
  form.enter('position', { id: 2, name: 'Consultant' });
  await answerAll();
  shown.push(skills.stored());
  skills.keep([]);
  shown.push(skills.stored());
  document.clearRequest({ saved: false });
  await answerAll();
  expect([...shown, skills.stored()]).toEqual([false, true, true, false]);
});

it('Cancel also removes a skill that was typed but not chosen', async () => {
  const { document, answerAll } = await open(vacancy, { ...lists, ZV_JobVacancy: [{ DocStatus: 'DR' }] }, 'change');
  const { unchosen } = document.definition.demands[0];
  unchosen.set('Pat');
  // The typed text isn't a value of the form. It counts as unsent through `holdsMore`.
  expect(document.unsent()).toBe(true);
  document.clearRequest({ saved: false });
  await answerAll();
  expect([unchosen(), document.unsent()]).toEqual(['', false]);
});

it('a draft drops the choices that are no longer on offer', async () => {
  const draft = {
    DocStatus: 'DR',
    AD_Org_ID_Ex: { AD_Org_ID: 1, Name: 'Open' },
    ZV_Office_ID_Ex: { ZV_Office_ID: 2, Name: 'Closed' },
    ZV_Seniority: 'A',
    ZV_HRWorkGroup: 'B',
  };
  const { form } = await open(vacancy, { ...lists, ZV_JobVacancy: [draft] }, 'change');
  // Office 2 isn't in the list, which has just id 1, and 'B' isn't among the codes, which have
  // just 'A'. Both become null, while the organization and the seniority stay.
  expect(form.values()).toMatchObject({ org: { id: 1 }, office: null, seniority: 'A', workGroup: null });
});

// `english` is false in `empty` and the reason isn't 'RE', so neither the level 'F' nor person 8
// may reach the body.
it('stores nothing of a hidden field', () =>
  expect(toBody({ ...empty, englishLevel: 'F', reason: 'GR', replaced: { id: 8, name: 'Bo' } }, '')).toMatchObject({
    ZVX_EnglishLevel: null,
    ZV_ReplacedEmployee_ID: null,
  }));
