import { BasicProfile, ClientRow, RoleRow } from './user-profile.service';

export interface RoleChoice {
  client: ClientRow;
  role: RoleRow;
}

export type RoleDecision =
  | { kind: 'take'; choice: RoleChoice }
  /** The user has to choose; `choice` is preselected. */
  | { kind: 'ask'; clients: ClientRow[]; choice: RoleChoice }
  | { kind: 'refuse' };

export interface RoleWish {
  wantsToChoose?: boolean;
  /** Id of the role in which the user's session has been running. */
  current?: string | null;
}

/**
 * Decides in which role a user works: the one of the session that he continues, if he still has it; otherwise his default role,
 * or his only role; otherwise he is asked. He is also asked if he wants to choose. Client 0 (the system itself) and role 0
 * (none) can't be used.
 */
export function decideRole(
  { Clients, Default_Role_ID }: BasicProfile,
  { wantsToChoose, current }: RoleWish,
): RoleDecision {
  const clients = (Clients ?? []).filter(({ AD_Client_ID, User_Roles }) => AD_Client_ID !== 0 && User_Roles?.length);
  const choices = clients.flatMap((client) => client.User_Roles.map((role) => ({ client, role })));
  if (!choices.length) return { kind: 'refuse' };
  const withId = (id: unknown) => choices.find(({ role }) => id && String(role.AD_Role_ID) === String(id));
  const standard = withId(current) ?? withId(Default_Role_ID);
  if (wantsToChoose) return { kind: 'ask', clients, choice: standard ?? choices[0] };
  if (standard) return { kind: 'take', choice: standard };
  if (Default_Role_ID || choices.length > 1) return { kind: 'ask', clients, choice: choices[0] };
  return choices[0].role.AD_Role_ID === 0 ? { kind: 'refuse' } : { kind: 'take', choice: choices[0] };
}
