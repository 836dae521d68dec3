/*
 * Compares the query options that the builders return, character by character, with the text that
 * should go into the URL. Each row pairs built options with the expected list, and one shared test
 * body compares the two. An empty list means that the option is left out altogether, not sent
 * without a value.
 */
import { describe, expect, it } from 'vitest';
import { anyOf, bare, contains, containsAnyCase, each, filter, given, orderBy, text, top } from './query';

describe('query conditions', () => {
  // Quotes are doubled before the percent-encoding, which leaves them as they are: "O'Neil &"
  // becomes "O''Neil%20%26". "5 or 1 eq 1" contains blanks, so `plain` puts it in quotes and it
  // stays a single value.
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
    [filter(anyOf('Id', [1], { as: bare, brackets: 'always' })), ['$filter=(Id eq 1)']],
    [filter(anyOf('Id', [1, 2], { as: bare, brackets: 'never' })), ['$filter=Id eq 1 or Id eq 2']],
    [filter(anyOf('Id', [], { brackets: 'always' }), contains('Name', '  '), containsAnyCase('Name', null)), []],
    [
      filter(contains('Name', " 5% d'or"), contains('City', 'null')),
      ["$filter=contains(Name,'%205%20d''or') and contains(City,'null')"],
    ],
    [
      filter(containsAnyCase('Value', 'ab')),
      ["$filter=(contains(Value,'ab') or contains(toupper(Value),'ab') or contains(tolower(Value),'ab'))"],
    ],
    [
      [...orderBy(['CPF', 'CNPJ'], 'desc'), ...orderBy('Name'), ...orderBy('', 'asc')],
      ['$orderby=CPF desc,CNPJ desc', '$orderby=Name'],
    ],
    [[...top(10), ...top(null)], ['$top=10']],
  ])('%s', (built, expected) => expect(built).toEqual(expected));
});
