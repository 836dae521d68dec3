import { describe, expect, it } from 'vitest';
import { BasicProfile, ClientRow } from '../session/user-profile.service';
import { decideRole } from './role-decision';

const client = (id: number, ...roles: number[]): ClientRow => ({
  AD_Client_ID: id,
  Name: `Group ${id}`,
  User_Roles: roles.map((role) => ({ AD_Role_ID: role, Name: `Role ${role}` })),
});

describe('the role at sign-in', () => {
  it.each<[string, ClientRow[], number | null, boolean, string]>([
    ['the default role', [client(1, 10, 11)], 11, false, 'take 1/11'],
    ['the default role of another group', [client(1, 10), client(2, 20)], 20, false, 'take 2/20'],
    ['the choice that was asked for', [client(1, 10, 11)], 11, true, 'ask 1/11'],
    ['the choice with a default that is gone', [client(1, 10)], 99, true, 'ask 1/10'],
    ['a default role that the user no longer has', [client(1, 10)], 99, false, 'ask 1/10'],
    ['several roles and no default', [client(1, 10, 11)], null, false, 'ask 1/10'],
    ['several roles and the default 0', [client(1, 10, 11)], 0, false, 'ask 1/10'],
    ['the only role', [client(1, 10)], null, false, 'take 1/10'],
    ["the only role beside the system's own", [client(0, 1, 2), client(1, 10)], null, false, 'take 1/10'],
    ['only role 0', [client(1, 0)], null, false, 'refuse'],
    ["only the system's own roles", [client(0, 1, 2)], 1, false, 'refuse'],
    ['no role', [client(1)], null, true, 'refuse'],
  ])('%s', (_, Clients, Default_Role_ID, wantsToChoose, expected) => {
    const decision = decideRole({ Clients, Default_Role_ID } as BasicProfile, wantsToChoose);
    const choice =
      'choice' in decision ? ` ${decision.choice.client.AD_Client_ID}/${decision.choice.role.AD_Role_ID}` : '';
    expect(decision.kind + choice).toBe(expected);
  });
});
