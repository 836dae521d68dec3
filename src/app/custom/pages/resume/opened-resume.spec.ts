import { expect, it } from 'vitest';
import { fakeBackend } from '@core/backend/testing-backend';
import { OpenedResume } from './opened-resume';

const backend = fakeBackend();

it('a save keeps what somebody else has changed in the resume and its projects since they were opened', async () => {
  const editor = backend.create(() => new OpenedResume());
  const resume = { ZVX_Resume_ID: 5, ZVX_JobSkills: 'Old', ZVX_Courses: 'Old' };
  const project = { ZVX_ProfessionalProject_ID: 7, ZVX_ClientName: 'Aurora', Description: 'Old', ZVX_WorkField: 'Old' };
  /** Answers a request if it was sent. */
  const read = async (entity: string, value: object) =>
    backend.waiting().includes(entity) && (await backend.answer(entity, { value: [value] }, 'GET'));
  editor.load();
  await read('ZVX_ResumeLanguage', { ZVX_ResumeLanguage_ID: 1, Name: 'English' });
  await read('ZVX_ResumeRead', resume);
  await read('ZVX_ProfessionalProject', project);
  await read('AD_User', { Description: 'Ana' });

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
