/*
 * Tests `Assignment` with the kind `groupUsers` against a fake backend. A request waits there
 * until the test answers it by name, so the test decides in which order answers arrive. The host
 * consists of a signal for the opened group and two arrays that record the calls of `saved` and
 * `gone`. Before a test begins, group 5 is open and the check of the user's partner is waiting for
 * its first answer.
 */
import { signal } from '@angular/core';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { fakeBackend } from '@core/backend/testing-backend';
import { injectScreen, Screen } from '@core/screen/screen';
import { local } from '@core/storage/storage';
import { Assignment } from './assignment';
import { groupUsers } from './kinds';

const backend = fakeBackend();
const opening = signal<object | null>(null);
/**
 * Both are undefined until `beforeEach` has run; the cast only satisfies the compiler.
 */
let [members, screen] = [] as unknown as [Assignment, Screen];
let saved: object[];
let gone: object[];

beforeEach(() => {
  // The check asks for `InternalUsers(9)`, so the id has to be stored before `groupUsers` starts
  // it.
  local.set('user_id', '9');
  [saved, gone] = [[], []];
  // `groupUsers` and `Assignment` call `inject`, so they have to be created inside this callback.
  backend.create(() => {
    screen = injectScreen();
    const owner = (group: object) => (group as { id: number }).id;
    const told = { saved: (group: object) => saved.push(group), gone: (group: object) => gone.push(group) };
    members = new Assignment(groupUsers(screen), { screen, opening, owner, ...told });
  });
  open(5);
});

function open(id: number): void {
  // The new object makes the assignment start with fresh data, even for the same id. It must be
  // set before `show`, which loads whatever is open at that moment.
  opening.set({ id });
  members.show();
}

/**
 * Answers both requests of the check in turn: the user's record leads to partner 3, and the
 * `IsEmployee` of that partner decides whose users are offered.
 */
async function signedInAs(partner: object): Promise<void> {
  await backend.answer('InternalUsers(9)', { value: { C_BPartner: { C_BPartner_ID: 3 } } });
  await backend.answer('BusinessPartners(3)', { value: { C_BPartner_ID: 3, ...partner } });
}

const user = (AD_User_ID: number, Name: string) => ({ AD_User_ID, Name, BPartner_Name: 'ZV' });
/** Memberships of these users. The key of each is ten times the user's id. */
const links = (...users: number[]) =>
  backend.answer(
    'UserGroupUsers',
    { value: users.map((id) => ({ AD_User_ID: id, UserGroupUser_ID: id * 10 })) },
    'GET',
  );
/**
 * The names on offer, then the assigned ones. Capitals sort before small letters, hence
 * `Beta,alpha`.
 */
const lists = () => [members.available(), members.assigned()].map((side) => side.map(({ name }) => name).join());
const move = (name: string, assigned: boolean) =>
  members.move(
    [...members.available(), ...members.assigned()].filter((entry) => entry.name === name),
    assigned,
  );

describe('who is on offer', () => {
  it('waits for the check, and offers a customer only the users of his partner', async () => {
    expect([members.loading(), backend.waiting()]).toEqual([true, ['InternalUsers(9)']]);
    await signedInAs({ IsEmployee: false });
    // Partner 3 isn't an employee, so `InternalUsers` isn't requested. The links are read together
    // with the users.
    expect(backend.waiting()).toEqual(['BusinessPartnerUsers', 'UserGroupUsers']);
    const { url } = await backend.answer('BusinessPartnerUsers', { value: [] });
    expect(url).toContain('C_BPartner_ID eq 3 and IsActive eq true');
  });

  it('warns a user without a partner', async () => {
    await backend.answer('InternalUsers(9)', { value: { C_BPartner: null } });
    await backend.answer('Messages', { value: [{ MsgText: 'No partner' }] });
    expect(screen.msgs()).toMatchObject([{ type: 'W', text: 'No partner' }]);
    // Without offers the loading ends early: the links aren't requested, and the lists don't
    // become ready.
    expect([members.ready(), members.loading(), backend.waiting()]).toEqual([false, false, []]);
  });

  it.each([
    ['fails', () => backend.fail('InternalUsers(9)', 500)],
    ['is refused', () => backend.answer('InternalUsers(9)', { errors: [{ message: 'No' }] })],
  ])('shows only why a check %s, and repeats it at the next opening', async (_, end) => {
    await end();
    // The two failures may be reported in different places of the screen, so both are counted
    // together. One entry means that the reason is shown once.
    expect([...screen.httpErrors(), ...(screen.errors() ?? [])]).toHaveLength(1);
    expect([members.ready(), members.loading(), backend.waiting()]).toEqual([false, false, []]);
    open(6);
    expect(backend.waiting()).toEqual(['InternalUsers(9)']);
  });
});

describe('moves', () => {
  async function answerLists(...assigned: number[]): Promise<void> {
    await backend.answer('InternalUsers', { value: [user(1, 'alpha'), user(2, 'Zeta')] });
    await backend.answer('BusinessPartnerUsers', { value: [user(3, 'Beta')] });
    await links(...assigned);
  }

  beforeEach(async () => {
    await signedInAs({ IsEmployee: true });
    // Member 4 isn't among the users that can be assigned.
    await answerLists(2, 4);
  });

  it('sends the difference and nothing else, removals first', async () => {
    expect(lists()).toEqual(['Beta,alpha', 'Zeta']);
    // Moving Beta there and back leaves a move in the data, but it agrees with the stored links.
    // So there is no difference to send.
    move('Beta', true);
    move('Beta', false);
    members.save();
    expect([backend.waiting(), saved]).toEqual([[], []]);

    members.move(members.assigned(), false);
    move('alpha', true);
    // Showing the lists again must not reload them here, as that would drop the moves. The second
    // `save` below is ignored because the first is still under way.
    members.show();
    members.save();
    members.save();
    // Zeta's link has the key 20 and is deleted; alpha is added. Member 4 is in neither list, so
    // moving all assigned entries away doesn't remove him.
    expect(backend.waiting()).toEqual(['UserGroupUsers(20)', 'UserGroupUsers']);
    await backend.answer('UserGroupUsers(20)', null, 'DELETE');
    const { body } = await backend.answer('UserGroupUsers', { value: {} }, 'POST');
    expect([JSON.parse(body).AD_User_ID, saved, members.unsaved()]).toEqual([1, [{ id: 5 }], false]);
  });

  it('says that the group itself may be gone when a user can’t be added', async () => {
    move('alpha', true);
    members.save();
    // Unlike a missing link, a 404 for an added user isn't excused: the save doesn't count as
    // complete.
    await backend.fail('UserGroupUsers', 404, 'POST');
    expect([gone, saved]).toEqual([[{ id: 5 }], []]);
  });

  it('counts a member as removed whom a colleague has removed already', async () => {
    move('Zeta', false);
    members.save();
    await backend.fail('UserGroupUsers(20)', 404, 'DELETE');
    // The group itself may be gone too.
    expect([saved, gone, screen.httpErrors()]).toEqual([[{ id: 5 }], [{ id: 5 }], []]);
  });

  it('sends only what is still missing after a save that went wrong in part', async () => {
    members.move(members.available(), true);
    move('Zeta', false);
    members.save();
    await backend.answer('UserGroupUsers(20)', { value: null }, 'DELETE');
    // Beta comes first, alpha second. The 504 leaves open whether Beta was stored, and the reload
    // of the links fails as well. So the moves are kept and the state stays in doubt.
    await backend.fail('UserGroupUsers', 504, 'POST');
    await backend.answer('UserGroupUsers', { errors: [{ message: 'No' }] }, 'POST');
    await backend.fail('UserGroupUsers', 500, 'GET');
    expect([lists(), members.busy(), saved]).toEqual([['Zeta', 'Beta,alpha'], false, []]);

    // While in doubt, a save reads the links first. They show that Beta (3) was stored and Zeta
    // (2) removed, so of three changes just alpha (1) is sent again.
    members.save();
    await links(3, 4);
    const { body } = await backend.answer('UserGroupUsers', { errors: [{ message: 'No' }] }, 'POST');
    await links(3, 4);
    expect([JSON.parse(body).AD_User_ID, backend.waiting()]).toEqual([1, []]);
    // Without the moves, the lists show what is stored: Beta is a member, Zeta and alpha are not.
    members.cancel();
    expect(lists()).toEqual(['Zeta,alpha', 'Beta']);
  });

  it('leaves the next group alone when a save ends late', async () => {
    move('alpha', true);
    members.save();
    open(6);
    // The partner is known by now, so no check has to be answered again. The requests for the
    // lists still follow a few promise steps later.
    await vi.waitUntil(() => backend.waiting().includes('InternalUsers'));
    await answerLists(3);
    move('Zeta', true);
    // This answer belongs to group 5 and is reported for it. Group 6 has another owner, so its
    // links aren't reloaded and Zeta's move stays.
    await backend.answer('UserGroupUsers', { value: {} }, 'POST');
    expect([saved, lists(), backend.waiting()]).toEqual([[{ id: 5 }], ['alpha', 'Beta,Zeta'], []]);
  });
});
