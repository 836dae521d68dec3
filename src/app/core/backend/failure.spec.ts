/*
 * Tables each kind of failure against whether the request may still have been carried out. Plain
 * objects stand in for Angular's errors, since `mayHaveHappened` looks only at the type, the
 * status and the listed errors.
 */
import { expect, it } from 'vitest';
import { Answer, Failure } from './answer';
import { mayHaveHappened } from './failure';

const errors = [{ message: 'No' }];
const http = (status: number, error: object | null = null) => ({ status, name: '', message: '', error }) as Failure;

// The same `errors` body turns a 500 into a definite refusal but leaves a 504 undecided.
it.each<[string, Answer | Failure, boolean]>([
  ['a time-out', 'TimeoutError#Supports', true],
  ["an upload's time-out", new Error('TimeoutError'), true],
  ['a broken connection', http(0), true],
  ['a gateway that gave up', http(504), true],
  ['a gateway that tells why it gave up', http(504, { errors }), true],
  ['a refusal with status 500', http(500, { errors }), false],
  ['a refusal with status 403', http(403), false],
  ['a refused upload', { errors }, false],
  ['an answer with errors', { value: null, errors }, false],
])('after %s, what was sent may have been done: %o %s', (_, reason, expected) =>
  expect(mayHaveHappened(reason)).toBe(expected),
);
