/*
 * Checks how failures turn into notices: ofFailure serves ordinary requests, ofSignIn token
 * requests and ofErrors the errors within an answer, while withoutError takes one away again. The
 * functions get the link and the text lookup as arguments, so the tests need neither a component
 * nor an injector.
 */
import { describe, expect, it } from 'vitest';
import { Failure, ServiceError } from '@core/backend/answer';
import { ofErrors, ofFailure, ofSignIn, withoutError } from './notices';

const link = 'https://example.com/help';
/**
 * Returns the key itself, so the tests compare text keys and don't depend on a translation.
 */
const look = (key: string) => key;
/**
 * The given fields are spread last and replace the defaults, so http({ status: 413 }) differs from
 * http({}) in its status alone.
 */
const http = (more: object): Failure => ({
  status: 500,
  name: 'HttpFailure',
  message: 'Reports',
  error: null,
  ...more,
});
const said = (message: string, more: Partial<ServiceError> = {}): ServiceError => ({ message, ...more });

describe('what is told of a failed request', () => {
  // Each row holds a name, the failure, and the text key and code expected. The list must have
  // exactly one notice, and its error must carry the general link.
  it.each<[string, Failure, string, string]>([
    ['a time-out', 'TimeoutError#AppMenus', 'APP.MESSAGES.SERVICE_TIMEOUT_MSG', '003'],
    ["an upload's time-out", new Error('TimeoutError'), 'APP.MESSAGES.SERVICE_TIMEOUT_MSG', '003'],
    ['a lost connection', http({ status: 0, name: 'ConnectionProblem' }), 'APP.MESSAGES.NO_CONNECTION', '005'],
    ['a body that the web server finds too large', http({ status: 413 }), 'APP.MESSAGES.FILES_TOO_LARGE', '004'],
    ['no body', http({}), 'APP.MESSAGES.HTTP_COMUNICATION_ERROR', '004'],
    ['an empty error list', http({ error: { errors: [] } }), 'APP.MESSAGES.HTTP_COMUNICATION_ERROR', '004'],
    ['errors without text', http({ error: { errors: [null, {}] } }), 'APP.MESSAGES.HTTP_COMUNICATION_ERROR', '004'],
  ])('%s gives a general text', (_, failure, message, code) =>
    expect(ofFailure(failure, link, look).map(({ error }) => error)).toEqual([
      { message, code, type: 'com.zv.tessera.app', moreInfo: link },
    ]),
  );

  it("gives the server's errors, each with a link, and leaves the others when one is closed", () => {
    const errors = [said('One', { moreInfo: 'Call us' }), said('Two')];
    const failure = http({ error: { errors } });
    const told = ofFailure(failure, link, look);
    expect(told.map(({ error }) => [error.message, error.moreInfo])).toEqual([
      ['One', 'Call us'],
      ['Two', link],
    ]);
    // withoutError compares by identity, so it needs the source. The notice's error is a copy with
    // a link filled in; passing that would match nothing and return the failure unchanged.
    const rest = withoutError(failure, told[0].source);
    // What is left is a plain { errors } object without a status, which ofFailure has to accept as
    // well.
    expect(ofFailure(rest, link, look).map(({ source }) => source)).toEqual([errors[1]]);
    expect(withoutError(rest, errors[1])).toBeNull();
  });
});

it('gives details to those errors of an answer that explain themselves, and hides no answer without a text', () => {
  // An empty string still counts as more information, as only the type is tested. "Three" has no
  // such field and can't be opened.
  const told = ofErrors([said('One', { moreInfo: 'Call us' }), said('Two', { moreInfo: '' }), said('Three')], look);
  expect(told.map(({ expandable }) => expandable)).toEqual([true, true, false]);
  // The fallback to a general text needs a list with at least one entry; an empty list, as below,
  // gives no notice.
  expect(ofErrors([said('')], look)).toHaveLength(1);
  expect(ofErrors([], look)).toEqual([]);
});

// The first row would match the rule for "unauthorized_client" too, but the rules on the
// description come first in the list. A null body is treated as an empty object, matches no rule
// and gets the general text.
it.each([
  [{ error: 'unauthorized_client', error_description: 'invalid_credentials' }, 'LOGIN.BAD_CREDENTIALS'],
  [{ error_description: 'user_without_role' }, 'LOGIN.USER_WITHOUT_ROLE'],
  [{ error: 'unauthorized_client' }, 'LOGIN.INVALID_CREDENTIALS'],
  [null, 'APP.MESSAGES.HTTP_ERROR'],
])('a sign-in refused with %o tells %s', (error, message) => {
  const [told] = ofSignIn({ status: 400, name: 'HttpFailure', message: '', error }, '', link, look);
  expect(told.error.message).toBe(message);
});
