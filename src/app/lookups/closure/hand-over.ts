import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { session } from '@core/storage/storage';

/**
 * A period that is passed from one screen to the next: from the closure of hours to their approval, and from there to the
 * payment.
 */
export interface HandedPeriod {
  /** Id of the period in the business system. */
  id: number | string;
  description: string;
  /** Id of the approver whose appointments are shown. */
  approver?: number | string | null;
}

const forget = () => session.remove('B1PeriodId', 'Description', 'ApproverId');

/** Returns a function that opens the next screen with a period. */
export function injectHandOver(): (address: string, period: HandedPeriod) => Promise<void> {
  const router = inject(Router);
  return async (address, { id, description, approver }) => {
    session.set('B1PeriodId', id);
    session.set('Description', description);
    if (approver !== undefined) session.set('ApproverId', approver);
    const arrived = await router.navigateByUrl(address).catch(() => false);
    // Otherwise, the next of these screens that the user opens from the menu would use the period.
    if (!arrived) forget();
  };
}

/** Returns the period with which the screen was opened, only once; null if it was opened from the menu. */
export function takeHandedPeriod(): HandedPeriod | null {
  const [id, description, approver] = (['B1PeriodId', 'Description', 'ApproverId'] as const).map((key) =>
    session.text(key),
  );
  forget();
  return id ? { id, description: description ?? id, approver } : null;
}
