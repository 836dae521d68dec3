/*
 * Pins what counts as one whole address, such as a quoted mailbox, accented letters or an IPv4
 * domain.
 */
import { expect, it } from 'vitest';
import { isEmail } from './email';

it.each(['ana.lú+zv@mail.example-1.com', '"Ana Lima"@example.com', 'ana@[10.0.0.1]'])('%s is an address', (text) =>
  expect(isEmail(text)).toBe(true),
);

it.each(['ana@example', 'ana@example.c', 'ana..lima@example.com', ' ana@example.com', 'a@b.com,c@d.com'])(
  '"%s" is none',
  (text) => expect(isEmail(text)).toBe(false),
);
