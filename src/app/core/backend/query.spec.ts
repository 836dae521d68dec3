import { describe, expect, it } from 'vitest';
import { anyOf, bare, each, filter, given, text } from './query';

describe('query conditions', () => {
  it.each([
    [filter(text('Name', "O'Neil & Söhne #1")), ["$filter=Name eq 'O''Neil%20%26%20S%C3%B6hne%20%231'"]],
    [filter(text('Name', 'null'), text('City', '')), []],
    [filter(text('Name', 'null', given)), ["$filter=Name eq 'null'"]],
    [
      filter(bare('Id', 5), bare('From', '2024-01-31T00:00:00+05:30')),
      ['$filter=Id eq 5 and From eq 2024-01-31T00:00:00%2B05:30'],
    ],
    [filter(bare('Id', '5 or 1 eq 1')), ["$filter=Id eq '5%20or%201%20eq%201'"]],
    [filter(each(text, 'Unit', ['A', 'B']), null), ["$filter=Unit eq 'A' and Unit eq 'B'"]],
    [filter(anyOf('State', ['A', 'B'])), ["$filter=(State eq 'A' or State eq 'B')"]],
    [filter(anyOf('State', ['A']), anyOf('Type', [])), ["$filter=State eq 'A'"]],
  ])('%s', (built, expected) => expect(built).toEqual(expected));
});
