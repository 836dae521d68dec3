/*
 * Checks what the list of requests does after a post: it searches with the default values,
 * although other ones were typed.
 */
import { expect, it } from 'vitest';
import { fakeBackend } from '@core/backend/testing-backend';
import { RequestListComponent } from './request-list.component';

const backend = fakeBackend();

it('after a post to a request, the list shows its usual search, and the filter keeps what was typed', async () => {
  const page = backend.create(() => new RequestListComponent());
  const { form, found } = page['list'];
  // The list of priorities fails to load, so there is something to retry.
  await backend.fail('CReferenceLists', 500);
  form.enter('hits', '500');
  page['refresh']([]);
  // The message about a list of options goes, so the list is loaded again.
  await backend.answer('CReferenceLists', { value: [] });
  await backend.answer('Request', { value: [] });
  // The search used the default of 100 hits, not the 500 typed above.
  expect(found()?.asked.hits).toBe('100');
  expect(form.values().hits).toBe('500');
});
