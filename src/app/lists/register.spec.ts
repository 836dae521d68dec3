import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { beforeEach, expect, it } from 'vitest';
import { AppEnvService } from '@core/environment/app-env.service';
import { Register } from './register';

interface Colour {
  id: number;
  name: string;
}

let backend: HttpTestingController;
let colours: Register<object, Colour, Colour>;

beforeEach(() => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting(), provideRouter([])] });
  TestBed.inject(AppEnvService).setConfiguration({ api_url: 'https://backend.example.com' });
  backend = TestBed.inject(HttpTestingController);
  const define = () =>
    new Register<object, Colour, Colour>(
      () => ({
        panel: 'collapsed',
        start: {},
        fields: [],
        runs: 'on open',
        request: () => ({ entity: 'Colours' }),
        columns: [{ caption: 'CRUD.NAME', field: 'name' }],
        sort: { field: 'name', order: 'asc' },
      }),
      {
        entity: 'Colours',
        key: 'id',
        code: 'name',
        caption: 'CRUD.NAME',
        fresh: { id: 0, name: '' },
        required: ['name'],
        created: (colour) => colour,
        changed: (colour) => colour,
      },
    );
  colours = TestBed.runInInjectionContext(define);
  list([{ id: 1, name: 'Red' }]);
});

const request = (method: string, path: string) =>
  backend.expectOne((sent) => sent.method === method && sent.url.includes(path));
const list = (value: Colour[]) => request('GET', '/Colours?').flush({ value });
const typed = () => [colours.form(), colours.record().name];

it('leaves a new record alone when the one that was opened before arrives late', () => {
  colours.list.open(colours.list.found()!.rows[0]);
  const late = request('GET', '/Colours(1)');
  colours.back();
  colours.create();
  colours.edit({ name: 'Green' });
  expect(late.cancelled).toBe(true);
  expect([colours.reading(), ...typed()]).toEqual([false, 'create', 'Green']);
});

it('closes the form that is saved, not one that was opened meanwhile', () => {
  colours.create();
  colours.edit({ name: 'Green' });
  colours.save();
  const first = request('POST', '/Colours');
  colours.back();
  colours.create();
  colours.edit({ name: 'Blue' });
  first.flush({ value: null });
  list([]);
  expect(typed()).toEqual(['create', 'Blue']);

  colours.save();
  request('POST', '/Colours').flush({ value: null, errors: [{ message: 'There is one' }] });
  expect(typed()).toEqual(['create', 'Blue']);
  colours.save();
  request('POST', '/Colours').flush({ value: null });
  expect(colours.form()).toBeNull();
});
