import { BasicProfile, ClientRow, RoleRow } from '../session/user-profile.service';

export interface RoleChoice {
  client: ClientRow;
  role: RoleRow;
}

export type RoleDecision =
  | { kind: 'take'; choice: RoleChoice }
  /** The user has to choose; the choice given is selected at first. */
  | { kind: 'ask'; clients: ClientRow[]; choice: RoleChoice }
  | { kind: 'refuse' };

/**
 * In which role a user signs in: the default one, when he still has it; the only one; else he is asked, as he also is
 * when he wants to. Client 0 is the system itself and role 0 is none: nobody signs in with them.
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
