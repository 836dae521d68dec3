import { BasicProfile, ClientRow, RoleRow } from '../session/user-profile.service';

export interface RoleChoice {
  client: ClientRow;
  role: RoleRow;
}

export type RoleDecision =
  | { kind: 'take'; choice: RoleChoice }
  /** The user has to choose; `choice` is preselected. */
  | { kind: 'ask'; clients: ClientRow[]; choice: RoleChoice }
  | { kind: 'refuse' };

/**
 * Decides in which role a user signs in: his default role if he still has it, or his only role; otherwise he is asked. He is
 * also asked if he wants to choose. Client 0 (the system itself) and role 0 (none) can't be used.
 */
export function decideRole({ Clients, Default_Role_ID }: BasicProfile, wantsToChoose: boolean): RoleDecision {
  const clients = (Clients ?? []).filter(({ AD_Client_ID, User_Roles }) => AD_Client_ID !== 0 && User_Roles?.length);
  const choices = clients.flatMap((client) => client.User_Roles.map((role) => ({ client, role })));
  if (!choices.length) return { kind: 'refuse' };
  const standard = Default_Role_ID
    ? choices.find(({ role }) => String(role.AD_Role_ID) === String(Default_Role_ID))
    : undefined;
  if (wantsToChoose) return { kind: 'ask', clients, choice: standard ?? choices[0] };
  if (standard) return { kind: 'take', choice: standard };
  if (Default_Role_ID || choices.length > 1) return { kind: 'ask', clients, choice: choices[0] };
  return choices[0].role.AD_Role_ID === 0 ? { kind: 'refuse' } : { kind: 'take', choice: choices[0] };
}
