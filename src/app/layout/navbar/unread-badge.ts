import { CountRow } from '@core/session/user-profile.service';

/** The number on the bell; empty if there is nothing new. */
export function unreadBadge(notes: CountRow | null, activities: CountRow | null, withActivities: boolean): string {
  const total = (notes?.Count ?? 0) + (withActivities ? (activities?.Count ?? 0) : 0);
  if (total > 99) return '99+';
  return total > 0 ? String(total) : '';
}
