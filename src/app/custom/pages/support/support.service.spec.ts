/*
 * Checks the filter conditions of two requests against a fake backend. Each case names the entity
 * to answer, the call that asks for it and the conditions expected in the URL.
 */
import { inject, Injector } from '@angular/core';
import { Observable } from 'rxjs';
import { expect, it } from 'vitest';
import { HttpClientService } from '@core/backend/http-client.service';
import { send } from '@core/backend/read';
import { fakeBackend } from '@core/backend/testing-backend';
import { local } from '@core/storage/storage';
import { TICKET_DESK } from './desk';
import { genericDesk } from './generic-desk';
import { getStandardTexts, SupportService } from './support.service';

const backend = fakeBackend();

it.each<[string, string, (desk: SupportService) => Observable<unknown>, string]>([
  [
    'an approved estimate',
    'PCAdmin',
    (desk) => desk.approvePC('4711', 2),
    'Filter_Ticket_Number eq 4711 and Filter_Tipo_OP eq 2',
  ],
  [
    'the texts of all and the own ones',
    'ZVX_StandardTexts',
    () => backend.create(() => send(inject(HttpClientService), getStandardTexts())),
    'CreatedBy eq 100 or CreatedBy eq 7',
  ],
])('asks for %s', async (_, entity, ask, conditions) => {
  // The standard texts are filtered by the current user's id, so it must be stored before the
  // request is built.
  local.set('user_id', '7');
  const providers = [SupportService, { provide: TICKET_DESK, useValue: genericDesk }];
  // The service and its desk get a child injector, while the parent supplies the rest, such as the
  // HTTP service.
  const desk = Injector.create({ providers, parent: backend.create(() => inject(Injector)) }).get(SupportService);
  ask(desk).subscribe();
  const { url } = await backend.answer(entity, { value: [] });
  // The lazy match ends at the next `&$` or the end of the URL, which keeps options such as
  // `$orderby` out of the comparison.
  expect(/\$filter=(.*?)(&\$|$)/.exec(decodeURIComponent(url))?.[1]).toBe(conditions);
});
