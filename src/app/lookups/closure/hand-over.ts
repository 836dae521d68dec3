import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { session } from '@core/storage/storage';

/** A period on its way from the hours closure to its approval, and from there to its payment. */
export interface HandedPeriod {
  /** The period's id in the business system. */
  id: number | string;
  description: string;
  /** Whose appointments are to be shown. */
  approver?: number | string | null;
}

const forget = () => session.remove('B1PeriodId', 'Description', 'ApproverId');

/** Gives a function that opens the next screen of the chain with a period. */
export function injectHandOver(): (address: string, period: HandedPeriod) => Promise<void> {
  const router = inject(Router);
  return async (address, { id, description, approver }) => {
    session.set('B1PeriodId', id);
    session.set('Description', description);
    if (approver !== undefined) session.set('ApproverId', approver);
    const arrived = await router.navigateByUrl(address).catch(() => false);
    // The period would wait for whichever of these screens is opened next.
    if (!arrived) forget();
  };
}

/** The period that the screen was opened with, once; null when it was opened from the menu. */
export function takeHandedPeriod(): HandedPeriod | null {
  const [id, description, approver] = (['B1PeriodId', 'Description', 'ApproverId'] as const).map((key) =>
    session.text(key),
  );
  forget();
  return id ? { id, description: description ?? id, approver } : null;
}
