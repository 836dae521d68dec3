import { inject } from '@angular/core';
import { expect, it } from 'vitest';
import { HttpClientService } from '@core/backend/http-client.service';
import { fakeBackend } from '@core/backend/testing-backend';
import { editPeriod, emptyPeriod, Period } from './periods';

const backend = fakeBackend();

it.each([
  ['Active', 'Active'],
  ['OpenManagers', 'IsPeriodOpenToManagers'],
  ['OpenRM', 'IsOpenRM'],
  ['ClosureBH', 'ClosureBH'],
])('the flag %s is stored as %s alone', async (flag, name) => {
  const http = backend.create(() => inject(HttpClientService));
  editPeriod(http, { IdPeriod: 7 } as Period, { ...emptyPeriod, [flag]: true }, 1).subscribe();
  const { body } = await backend.answer('PeriodReportService(7)', {}, 'PUT');
  expect(Object.entries(JSON.parse(body)).flatMap(([field, value]) => (value === true ? [field] : []))).toEqual([name]);
});
