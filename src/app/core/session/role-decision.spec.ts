/*
 * Runs the role decision over a table of client groups, default role and wish, with the outcome
 * written as one short string. "take 2/20" means that role 20 of client 2 is used at once, "ask
 * 1/10" that the user chooses, with role 10 of client 1 preselected.
 */
import { describe, expect, it } from 'vitest';
import { BasicProfile, ClientRow } from './user-profile.service';
import { decideRole, RoleWish } from './role-decision';

const client = (id: number, ...roles: number[]): ClientRow => ({
  AD_Client_ID: id,
  Name: `Group ${id}`,
  User_Roles: roles.map((role) => ({ AD_Role_ID: role, Name: `Role ${role}` })),
});

const wantsToChoose = true;

describe('the role at sign-in', () => {
  // The current role is text and the ids are numbers, so they are compared as strings. Default 0
  // counts as none, whereas the unknown default 99 leads to a question even if there is only one
  // role.
  it.each<[string, ClientRow[], number | null, RoleWish, string]>([
    ['the role of a session that goes on', [client(1, 10), client(2, 20)], 10, { current: '20' }, 'take 2/20'],
    ['the default role instead of one that was taken away', [client(1, 10, 11)], 10, { current: '20' }, 'take 1/10'],
    ['the default role', [client(1, 10, 11)], 11, {}, 'take 1/11'],
    ['the default role of another group', [client(1, 10), client(2, 20)], 20, {}, 'take 2/20'],
    ['the choice that was asked for', [client(1, 10, 11)], 11, { wantsToChoose }, 'ask 1/11'],
    ['the choice with a default that is gone', [client(1, 10)], 99, { wantsToChoose }, 'ask 1/10'],
    ['a default role that the user no longer has', [client(1, 10)], 99, {}, 'ask 1/10'],
    ['several roles and no default', [client(1, 10, 11)], null, {}, 'ask 1/10'],
    ['several roles and the default 0', [client(1, 10, 11)], 0, {}, 'ask 1/10'],
    ['the only role', [client(1, 10)], null, {}, 'take 1/10'],
    ["the only role beside the system's own", [client(0, 1, 2), client(1, 10)], null, {}, 'take 1/10'],
    ['only role 0', [client(1, 0)], null, {}, 'refuse'],
    ["only the system's own roles", [client(0, 1, 2)], 1, {}, 'refuse'],
    ['no role', [client(1)], null, { wantsToChoose }, 'refuse'],
  ])('%s', (_, Clients, Default_Role_ID, options, expected) => {
    const decision = decideRole({ Clients, Default_Role_ID } as BasicProfile, options);
    // A refusal carries no choice, so its expected text is the bare kind.
    const choice =
      'choice' in decision ? ` ${decision.choice.client.AD_Client_ID}/${decision.choice.role.AD_Role_ID}` : '';
    expect(decision.kind + choice).toBe(expected);
  });
});
