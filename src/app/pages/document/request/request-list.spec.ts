import { expect, it } from 'vitest';
import { fakeBackend } from '@core/backend/testing-backend';
import { RequestListComponent } from './request-list.component';

const backend = fakeBackend();

it('after a post to a request, the filter shows what the list was searched for', async () => {
  const page = backend.create(() => new RequestListComponent());
  const { form } = page['list'];
  form.enter('hits', '500');
  page['refresh']([]);
  expect(form.values().hits).toBe('100');
});
