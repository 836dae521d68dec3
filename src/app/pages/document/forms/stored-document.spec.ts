import { defer, Observable, of, throwError } from 'rxjs';
import { expect, it } from 'vitest';
import { Answer } from '@core/backend/answer';
import { AppService } from '@core/backend/app.service';
import { HttpClientService } from '@core/backend/http-client.service';
import { DocumentEntity } from './form-spec';
import { StoredDocument } from './stored-document';

interface Trip {
  to: string;
  days: string[];
}

const trips: DocumentEntity<Trip, { Trip_ID: number }> = {
  entity: 'Trip',
  key: 'Trip_ID',
  workflow: true,
  body: ({ to }, description) => ({ to, description }),
  rows: ({ days }) => days.map((day) => ({ entity: 'TripDay', body: { day } })),
  fill: () => ({ to: '', days: [] }),
};
const file = { File_Name: 'a.txt', File_Content: 'QQ==' };
const data = { description: 'Visit', attachments: [file], tableID: 7 };
const trip = { to: 'Lima', days: ['Monday', 'Tuesday'] };

/** A backend that writes down what it is asked, and refuses or loses the calls that begin with `fails`. */
function backend() {
  const calls: string[] = [];
  const state = { fails: '-', trips: 0 };
  const call = (text: string): Observable<Answer> =>
    defer(() => {
      calls.push(text);
      const isTrip = text.startsWith('POST Trip ');
      if (!text.startsWith(state.fails)) return of({ value: isTrip ? { Trip_ID: ++state.trips } : null });
      return isTrip ? throwError(() => 'TimeoutError#Trip') : of({ value: null, errors: [{ message: 'No' }] });
    });
  const http = {
    odataPost: (entity: string, body: object) => call(`POST ${entity} ${JSON.stringify(body)}`),
    put: (entity: string, body: object) => call(`PUT ${entity} ${JSON.stringify(body)}`),
  };
  const app = { sendFiles: (table: number, id: number) => call(`FILE ${table} ${id}`) };
  const document = new StoredDocument(http as unknown as HttpClientService, app as unknown as AppService, trips);
  return { calls, state, document };
}

const whole = (id: number, to = 'Lima') => [
  `POST Trip {"to":"${to}","description":"Visit","DocStatus":"DR"}`,
  `FILE 7 ${id}`,
  `POST TripDay {"day":"Monday","Trip_ID":${id}}`,
  `POST TripDay {"day":"Tuesday","Trip_ID":${id}}`,
  `PUT Trip(${id}) {"DocStatus":"IP"}`,
];

it.each(['POST Trip ', 'FILE', 'POST TripDay {"day":"Tuesday"', 'PUT'])(
  'goes on where "%s" has stopped it, and stores nothing twice',
  async (fails) => {
    const { calls, state, document } = backend();
    state.fails = fails;
    expect(await document.save(trip, data)).toMatchObject({ success: false, type: 'service' });
    const done = calls.length - 1;
    state.fails = '-';
    expect(await document.save(trip, data)).toMatchObject({ success: true, record: 1 });
    expect([...calls.slice(0, done), ...calls.slice(done + 1)]).toEqual(whole(1));
    // The request after it was refused.
    await document.save({ ...trip }, data);
    expect(calls).toHaveLength(whole(1).length + 1);
  },
);

it('takes a stored document out of use when its entries have changed', async () => {
  const { calls, document } = backend();
  await document.save(trip, data);
  calls.length = 0;
  expect(await document.save({ ...trip, to: 'Cali' }, data)).toMatchObject({ success: true });
  expect(calls[0]).toBe('PUT Trip(1) {"IsActive":false}');
  expect(calls[1]).toContain('"to":"Cali"');
});
