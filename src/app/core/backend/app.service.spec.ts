import { inject } from '@angular/core';
import { expect, it } from 'vitest';
import { AppService } from './app.service';
import { fakeBackend } from './testing-backend';

const backend = fakeBackend();

it('files go to the record of their table, one after the other', async () => {
  const files = ['a', 'b'].map((name) => ({ name, data: `${name}'s` }));
  const app = backend.create(() => inject(AppService));
  app.sendFiles(70, 5, files, 'name', 'data').subscribe();
  for (const name of ['a', 'b']) {
    expect(backend.waiting()).toEqual(['Attachments']);
    const { body } = await backend.answer('Attachments', {});
    expect(JSON.parse(body)).toEqual({
      Attachment_Name: name,
      Attachment_Data: `${name}'s`,
      AD_Table_ID: 70,
      Record_ID: 5,
    });
  }
  expect(backend.waiting()).toEqual([]);
});

it('a favourite that another tab has removed counts as removed, but not one whose removal failed', async () => {
  const outcomes: unknown[] = [];
  const app = backend.create(() => inject(AppService));
  for (const status of [404, 500]) {
    app.deleteUserFavourite(7).subscribe({
      next: ({ value }) => outcomes.push(value),
      error: (reason) => outcomes.push(reason.status),
    });
    await backend.fail('AppUserFavourites(7)', status, 'DELETE');
  }
  expect(outcomes).toEqual([null, 500]);
});
