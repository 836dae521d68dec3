import { CountRow } from '@core/session/user-profile.service';

export type Tab = 'notes' | 'workflow';

/** The tabs that the counts justify, with what waits on each. Without a row for it the user has no such tab. */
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
