import { CountRow } from '@core/session/user-profile.service';

export type Tab = 'notes' | 'workflow';

/** The tabs of the panel with their numbers. If the backend sends no count for a tab, the user doesn't have it. */
export function countedTabs(
  notes: CountRow | null,
  activities: CountRow | null,
  allowWorkflow: boolean,
): { tab: Tab; count: number }[] {
  return [
    ...(notes ? [{ tab: 'notes' as const, count: notes.Count }] : []),
    ...(activities && allowWorkflow ? [{ tab: 'workflow' as const, count: activities.Count }] : []),
  ];
}
