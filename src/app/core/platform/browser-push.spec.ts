/*
 * Checks that `askPermission` asks only undecided users, and not before they click.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { askPermission } from './browser-push';

afterEach(() => vi.unstubAllGlobals());

it.each<[NotificationPermission, number]>([
  ['granted', 0],
  ['denied', 0],
  ['default', 1],
])('who has decided "%s" about notifications is asked %i times, and only by a click', async (permission, times) => {
  // Browsers also answer "denied" to a question that they haven't shown.
  const requestPermission = vi.fn(async () => 'denied');
  // `permission` stays fixed while the question answers "denied", which shows that the result
  // comes from the property.
  vi.stubGlobal('Notification', { permission, requestPermission });
  const answer = askPermission();
  expect(requestPermission).not.toHaveBeenCalled();
  document.body.click();
  // The listener is removed after one click, so this one mustn't ask again.
  document.body.click();
  expect(await answer).toBe(permission);
  expect(requestPermission).toHaveBeenCalledTimes(times);
});
