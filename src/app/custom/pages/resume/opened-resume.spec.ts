/*
 * Plays through saving a resume and its projects while others change the same data or answers get
 * lost. The fake backend holds each request until the test answers or fails it, so the order of
 * the answers is the order in which things happen. All tests drive OpenedResume through its form,
 * its projects and save, and then look at the requests it sends or the entries that remain.
 */
import { expect, it } from 'vitest';
import { fakeBackend } from '@core/backend/testing-backend';
import { OpenedResume } from './opened-resume';
import { Project } from './resume';

const backend = fakeBackend();

/**
 * The values tell where a text came from: 'Old' was there on opening, 'Newer' is a colleague's and
 * 'Mine' was typed in the editor.
 */
const resume = { ZVX_Resume_ID: 5, ZVX_JobSkills: 'Old', ZVX_Courses: 'Old' };
const project = { ZVX_ProfessionalProject_ID: 7, ZVX_ClientName: 'Aurora', Description: 'Old', ZVX_WorkField: 'Old' };

/** Answers a request if it was sent. */
const read = async (entity: string, value: object) =>
  backend.waiting().includes(entity) && (await backend.answer(entity, { value: [value] }, 'GET'));

/**
 * Loads an editor and answers its requests, so that a test starts with one resume and one project.
 */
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
  // Before it writes, the save reads the resume again. The colleague's skills from this answer
  // must be in the PUT, beside the typed courses.
  await read('ZVX_ResumeRead', { ...resume, ZVX_JobSkills: 'Newer' });
  const saved = await backend.answer('ZVX_ResumeUpdate(5)', { value: null }, 'PUT');
  expect(JSON.parse(saved.body)).toMatchObject({ ZVX_JobSkills: 'Newer', ZVX_Courses: 'Mine' });
  // The same goes for a project: it is read anew, and only the typed description replaces what was
  // read.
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
  // Status 0 means that no answer came, so the editor can't know whether 'Mine' was stored.
  await backend.fail('ZVX_ProfessionalProject(7)', 0, 'PUT');

  // The project now equals the one that was opened, yet it has to be saved, because the backend
  // may hold 'Mine'.
  editor.projects.edit(mark, opened);
  editor.form.enter('ZVX_Courses', 'Mine');
  editor.save();
  await read('ZVX_ResumeRead', resume);
  await backend.fail('ZVX_ResumeUpdate(5)', 0, 'PUT');

  // Emptying the field brings back no earlier value: null itself has to be sent, as the lost save
  // may have stored 'Mine'.
  editor.form.enter('ZVX_Courses', null);
  editor.save();
  await read('ZVX_ResumeRead', { ...resume, ZVX_Courses: 'Mine' });
  const saved = await backend.answer('ZVX_ResumeUpdate(5)', { value: null }, 'PUT');
  expect.soft(JSON.parse(saved.body)).toMatchObject({ ZVX_JobSkills: 'Old', ZVX_Courses: null });
  // The lost save did arrive, as this answer shows, so 'Old' has to be written over it.
  await read('ZVX_ProfessionalProject', { ...project, Description: 'Mine' });
  const { body } = await backend.answer('ZVX_ProfessionalProject(7)', { value: null }, 'PUT');
  expect.soft(JSON.parse(body)).toMatchObject({ Description: 'Old' });
});

// Of the three projects, the first gets a new text, the second is edited without a difference and
// the third is left alone.
it('a project that a colleague has deleted stays away, but what was typed into it stays as a new one', async () => {
  const editor = await open();
  const projects = [7, 8, 9].map((id) => ({ ...project, ZVX_ProfessionalProject_ID: id }) as Project);
  editor.projects.fill(projects);
  const [typed, opened] = editor.projects.entries();
  editor.projects.edit(typed.mark, { ...typed.project, Description: 'Mine' });
  editor.projects.edit(opened.mark, { ...opened.project });
  const save = async () => {
    editor.save();
    await read('ZVX_ResumeRead', resume);
    await backend.answer('ZVX_ResumeUpdate(5)', { value: null }, 'PUT');
  };
  await save();
  // The empty answer says that all three are gone. Only the one with a typed text may be created
  // again, so a single request is waiting afterwards.
  await backend.answer('ZVX_ProfessionalProject', { value: [] }, 'GET');
  expect(backend.waiting()).toEqual(['ZVX_ProfessionalProject']);
  // A 504 leaves open whether the project was created, so the editor has to look before it sends
  // it once more.
  await backend.fail('ZVX_ProfessionalProject', 504, 'POST');

  // It has arrived, and a colleague deletes this one too, between the look and the save.
  const arrived = { ...projects[0], ZVX_ProfessionalProject_ID: 10, Description: 'Mine' };
  // The project found under the new ID 10 is taken for the one just sent, and the next save
  // updates it where a second POST would double it.
  await backend.answer('ZVX_ProfessionalProject', { value: [arrived] }, 'GET');
  const [{ mark }] = editor.projects.entries();
  editor.projects.edit(mark, { ...arrived, Description: 'Mine again' });
  await save();
  // The 404 says that project 10 has been deleted as well, and the list that follows confirms it.
  await backend.fail('ZVX_ProfessionalProject(10)', 404, 'PUT');
  await backend.answer('ZVX_ProfessionalProject', { value: [] }, 'GET');
  await save();
  const { body } = await backend.answer('ZVX_ProfessionalProject', { value: null }, 'POST');
  // The project is sent as a new one: without any ID of its own, but with the ID of the resume it
  // belongs to.
  const { ZVX_ProfessionalProject_ID: _, ...texts } = project;
  expect(JSON.parse(body)).toEqual({ ...texts, Description: 'Mine again', ZVX_Resume_ID: 5 });
});

// Here the user wanted the project gone, so the typed text must not be rescued as it is after a
// colleague's deletion.
it('a project that its user has deleted does not come back with what he had typed into it', async () => {
  const editor = await open();
  const [{ mark, project: opened }] = editor.projects.entries();
  editor.projects.edit(mark, { ...opened, Description: 'Mine' });
  editor.deleteProject(mark);
  // The answer to the deletion is lost, and the list that is read next shows that it took effect.
  await backend.fail('ZVX_ProfessionalProject(7)', 504, 'DELETE');
  await backend.answer('ZVX_ProfessionalProject', { value: [] }, 'GET');
  expect(editor.projects.entries()).toEqual([]);
});

// This test doesn't use open, because the editor has to find no resume at first.
it('a first resume goes on top of one that was created elsewhere since', async () => {
  const editor = backend.create(() => new OpenedResume());
  editor.load();
  await read('ZVX_ResumeLanguage', { ZVX_ResumeLanguage_ID: 1, Name: 'English' });
  await backend.answer('ZVX_ResumeRead', { value: [] });
  editor.form.enter('ZVX_Courses', 'Mine');
  editor.save();
  // The save reads twice, and now there is a resume with ID 5. So it is updated, and its skills
  // are kept under the typed courses.
  for (const _ of ['whether there is one', 'its newest state']) await read('ZVX_ResumeRead', resume);
  const { body } = await backend.answer('ZVX_ResumeUpdate(5)', { value: null }, 'PUT');
  expect(JSON.parse(body)).toMatchObject({ ZVX_JobSkills: 'Old', ZVX_Courses: 'Mine' });
});
