import { Closure } from './closure-requests';

// These rights decide only what the screen offers. The backend checks each request by itself.

const ADMINISTRATOR = '1000000';
const DIRECTOR = '1000042';
const ANALYST = '1000027';
const DELIVERY_MANAGERS: readonly unknown[] = ['1000074', '1000058'];

export interface Rights {
  /** True if the user sees the adjustments. */
  adjusts: boolean;
  confirms: boolean;
  refuses: boolean;
}

export const noRights: Rights = { adjusts: false, confirms: false, refuses: false };

export function rightsOf(role: string | null, status: string): Rights {
  const directorDecides = role === DIRECTOR && status === 'BU';
  return {
    adjusts: role !== DIRECTOR && role !== ANALYST,
    confirms: directorDecides || (DELIVERY_MANAGERS.includes(role) && status === 'DM'),
    refuses: directorDecides,
  };
}

export const closesPeriods = (role: string | null): boolean => role === ADMINISTRATOR;

/** A closure can be closed once the customer is aware of it. */
export const canBeClosed = ({ Closure_Status }: Closure): boolean => Closure_Status === 'BP';

/** True while a closure is being recalculated, or once the next month builds on it. */
export const isFrozen = ({ Closure_Status, Is_Next_Month_Draft }: Closure): boolean =>
  Closure_Status === 'RP' || Is_Next_Month_Draft === 'N';
