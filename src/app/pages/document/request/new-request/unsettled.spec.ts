/*
 * A first attempt to withdraw a document fails and shows its message. The document stays noted, so
 * a second attempt can succeed and clear the message.
 */
import { fakeBackend } from '@core/backend/testing-backend';
import { injectScreen } from '@core/screen/screen';
import { expect, it, vi } from 'vitest';
import { DocumentFailure, DocumentOperations } from '../../forms/contract';
import { Unsettled } from './unsettled';

const backend = fakeBackend();

it('says that a document is still in process only until it is withdrawn', async () => {
  const { screen, unsettled } = backend.create(() => {
    const screen = injectScreen();
    return { screen, unsettled: new Unsettled(screen) };
  });
  // The first answer refuses the withdrawal. The second is null, which means that it succeeded.
  const outcomes = [{ success: false, type: 'service', res: { errors: [{ message: 'Not now.' }] } }, null];
  const giveUp = async () => outcomes.shift() as DocumentFailure | null;
  unsettled.note({ stored: { giveUp, taken: () => undefined } } as unknown as DocumentOperations, null);
  unsettled.giveUp();
  await vi.waitFor(() => expect(screen.errors()).toContainEqual({ message: 'Not now.' }));
  unsettled.giveUp();
  // Waits for the end of the second attempt; the check for missing errors could otherwise run too
  // early.
  await vi.waitFor(() => expect([outcomes, screen.loading()]).toEqual([[], false]));
  expect(screen.errors()).toBeNull();
});
