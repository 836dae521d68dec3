import { expect, it } from 'vitest';
import { fakeBackend } from '@core/backend/testing-backend';
import { OpenedResume } from './opened-resume';

const backend = fakeBackend();

const resume = { ZVX_Resume_ID: 5, ZVX_JobSkills: 'Old', ZVX_Courses: 'Old' };
const project = { ZVX_ProfessionalProject_ID: 7, ZVX_ClientName: 'Aurora', Description: 'Old', ZVX_WorkField: 'Old' };

/** Answers a request if it was sent. */
const read = async (entity: string, value: object) =>
  backend.waiting().includes(entity) && (await backend.answer(entity, { value: [value] }, 'GET'));

async function open(): Promise<OpenedResume> {
  const editor = backend.create(() => new OpenedResume());
  editor.load();
  await read('ZVX_ResumeLanguage', { ZVX_ResumeLanguage_ID: 1, Name: 'English' });
  await read('ZVX_ResumeRead', resume);
  await read('ZVX_ProfessionalProject', project);
  await read('AD_User', { Description: 'Ana' });
  return editor;
}

it('a save keeps what somebody else has changed in the resume and its projects since they were opened', async () => {
  const editor = await open();
  editor.form.enter('ZVX_Courses', 'Mine');
  const [entry] = editor.projects.entries();
  editor.projects.edit(entry.mark, { ...entry.project, Description: 'Mine' });
  editor.save();
  await read('ZVX_ResumeRead', { ...resume, ZVX_JobSkills: 'Newer' });
  const saved = await backend.answer('ZVX_ResumeUpdate(5)', { value: null }, 'PUT');
  expect(JSON.parse(saved.body)).toMatchObject({ ZVX_JobSkills: 'Newer', ZVX_Courses: 'Mine' });
  await read('ZVX_ProfessionalProject', { ...project, ZVX_WorkField: 'Newer' });
  const { body } = await backend.answer('ZVX_ProfessionalProject(7)', { value: null }, 'PUT');
  expect(JSON.parse(body)).toMatchObject({ ZVX_WorkField: 'Newer', Description: 'Mine' });
});

it('what is put back or emptied after a lost answer is stored like that', async () => {
  const editor = await open();
  const [{ mark, project: opened }] = editor.projects.entries();
  editor.projects.edit(mark, { ...opened, Description: 'Mine' });
  editor.save();
  await read('ZVX_ResumeRead', resume);
  await backend.answer('ZVX_ResumeUpdate(5)', { value: null }, 'PUT');
  await read('ZVX_ProfessionalProject', project);
  await backend.fail('ZVX_ProfessionalProject(7)', 0, 'PUT');

  editor.projects.edit(mark, opened);
  editor.form.enter('ZVX_Courses', 'Mine');
  editor.save();
  await read('ZVX_ResumeRead', resume);
  await backend.fail('ZVX_ResumeUpdate(5)', 0, 'PUT');

  editor.form.enter('ZVX_Courses', null);
  editor.save();
  await read('ZVX_ResumeRead', { ...resume, ZVX_Courses: 'Mine' });
  const saved = await backend.answer('ZVX_ResumeUpdate(5)', { value: null }, 'PUT');
  expect.soft(JSON.parse(saved.body)).toMatchObject({ ZVX_JobSkills: 'Old', ZVX_Courses: null });
  await read('ZVX_ProfessionalProject', { ...project, Description: 'Mine' });
  const { body } = await backend.answer('ZVX_ProfessionalProject(7)', { value: null }, 'PUT');
  expect.soft(JSON.parse(body)).toMatchObject({ Description: 'Old' });
});

it('a project that a colleague has deleted stops no save, and a change to it is refused once', async () => {
  const editor = await open();
  const save = async () => {
    editor.save();
    await read('ZVX_ResumeRead', resume);
    await backend.answer('ZVX_ResumeUpdate(5)', { value: null }, 'PUT');
    await backend.answer('ZVX_ProfessionalProject', { value: [] }, 'GET');
  };
  editor.projects.add({ ...editor.projects.entries()[0].project, ZVX_ProfessionalProject_ID: null });
  await save();
  expect(backend.waiting()).toEqual(['ZVX_ProfessionalProject']);
  await backend.fail('ZVX_ProfessionalProject', 500);

  const [{ mark, project: opened }] = editor.projects.entries();
  editor.projects.edit(mark, { ...opened, Description: 'Mine' });
  await backend.answer('ZVX_ProfessionalProject', { value: [project] }, 'GET');
  await save();
  await backend.fail('ZVX_ProfessionalProject(7)', 404);
  await backend.fail('ZVX_ProfessionalProject', 400, 'POST');
  await backend.answer('ZVX_ProfessionalProject', { value: [] }, 'GET');
  expect(editor.projects.entries().map(({ project }) => project.Description)).toEqual(['Old']);
});

it('a first resume goes on top of one that was created elsewhere since', async () => {
  const editor = backend.create(() => new OpenedResume());
  editor.load();
  await read('ZVX_ResumeLanguage', { ZVX_ResumeLanguage_ID: 1, Name: 'English' });
  await backend.answer('ZVX_ResumeRead', { value: [] });
  editor.form.enter('ZVX_Courses', 'Mine');
  editor.save();
  for (const _ of ['whether there is one', 'its newest state']) await read('ZVX_ResumeRead', resume);
  const { body } = await backend.answer('ZVX_ResumeUpdate(5)', { value: null }, 'PUT');
  expect(JSON.parse(body)).toMatchObject({ ZVX_JobSkills: 'Old', ZVX_Courses: 'Mine' });
});
