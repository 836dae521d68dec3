// @vitest-environment node
import { afterAll, beforeAll, expect, it } from 'vitest';
import { people, roles } from '../../firm';
import { type StandIn, startStandIn } from '../../server';
import { clientOf } from '../../testing';

let standIn: StandIn;
beforeAll(async () => {
  standIn = await startStandIn();
});
afterAll(() => standIn.close());

/**
 * The server exists only once beforeAll has run, so the client gets a function that looks it up
 * later instead of the value.
 */
const { call, signIn } = clientOf(() => standIn);

/**
 * Signs in once and returns a sender that puts the token and the role's id into each request, so
 * one test can act as two people.
 */
async function as(login: string, role: keyof typeof roles) {
  const { access_token: token } = await signIn(login);
  return (path: string, method = 'GET', body?: object) =>
    call(`zv/v1/${path}`, token, { role: roles[role].id, method, body });
}

it("keeps everybody but leaders from another person's resume and projects", async () => {
  const [leader, consultant] = [await as('helena', 'manager'), await as('nuno', 'consultant')];
  const helena = people.find(({ login }) => login === 'helena')!.id;
  const read = `ZVX_ResumeRead?$filter=AD_User_ID eq ${helena}`;
  const [{ ZVX_Resume_ID: resume }] = (await leader(read)).body.value;
  const projects = `ZVX_ProfessionalProject?$filter=ZVX_Resume_ID eq ${resume}`;
  const [project] = (await leader(projects)).body.value;
  const address = `ZVX_ProfessionalProject(${project.ZVX_ProfessionalProject_ID})`;
  // The insert names language 4, which no sample resume has, so a duplicate can't be the cause of
  // its refusal.
  const attempts = await Promise.all([
    consultant(read),
    consultant(projects),
    consultant('ZVX_ResumeInsert', 'POST', { AD_User_ID: helena, ZVX_ResumeLanguage_ID: 4 }),
    consultant(`ZVX_ResumeUpdate(${resume})`, 'PUT', { ZVX_Courses: 'None' }),
    consultant('ZVX_ProfessionalProject', 'POST', project),
    consultant(address, 'PUT', project),
    consultant(address, 'DELETE'),
  ]);
  // The statuses keep the order of the attempts. Only the removal expects 404, as its entity has
  // no run function that checks the right to the resume.
  expect(attempts.map(({ status }) => status)).toEqual([403, 403, 403, 403, 403, 403, 404]);

  // The leader's own samples already cover languages 1 to 3, so even a leader is refused another
  // resume in language 1.
  const second = await leader('ZVX_ResumeInsert', 'POST', { AD_User_ID: helena, ZVX_ResumeLanguage_ID: 1 });
  expect(second.body.errors).toHaveLength(1);
});
