import { inject } from '@angular/core';
import { expect, it } from 'vitest';
import { HttpClientService } from '@core/backend/http-client.service';
import { fakeBackend } from '@core/backend/testing-backend';
import { injectSaveChanges } from '@core/screen/save-changes';
import { editPeriod, emptyPeriod, Period } from './periods';

const backend = fakeBackend();

it.each([
  ['Active', 'Active'],
  ['OpenManagers', 'IsPeriodOpenToManagers'],
  ['OpenRM', 'IsOpenRM'],
  ['ClosureBH', 'ClosureBH'],
])('the flag %s is stored as %s alone', async (flag, name) => {
  const [http, saveChanges] = backend.create(() => [inject(HttpClientService), injectSaveChanges()] as const);
  const known = { ...emptyPeriod, IdPeriod: 7 } as Partial<Period> as Period;
  editPeriod(http, saveChanges, known, { ...emptyPeriod, [flag]: true }, { system: 1 }).subscribe();
  await backend.answer('PeriodReportService', { value: [{ Periods: [known] }] }, 'GET');
  const { body } = await backend.answer('PeriodReportService(7)', {}, 'PUT');
  expect(Object.entries(JSON.parse(body)).flatMap(([field, value]) => (value === true ? [field] : []))).toEqual([name]);
});
