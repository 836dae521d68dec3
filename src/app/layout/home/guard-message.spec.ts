/*
 * Runs guardMessage on stored texts with a lookup that returns the key itself, so each row names
 * the expected key or backend message.
 */
import { expect, it } from 'vitest';
import { guardMessage } from './guard-message';

it.each([
  ['timeout', 'APP.MESSAGES.SERVICE_TIMEOUT_MSG'],
  ['{"errors":[{"message":"No such app"}]}', 'No such app'],
  ['{"errors":[]}', 'APP.MESSAGES.HTTP_COMUNICATION_ERROR'],
  ['null', 'APP.MESSAGES.HTTP_COMUNICATION_ERROR'],
  ['<html>', 'APP.MESSAGES.HTTP_COMUNICATION_ERROR'],
])('a guard that left %s tells %s', (left, text) => expect(guardMessage(left, (key) => key)).toBe(text));
