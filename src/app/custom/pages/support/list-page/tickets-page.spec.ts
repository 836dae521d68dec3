/*
 * Checks for two desks that a change to a ticket starts the desk's usual search again without
 * resetting the filter form. Each case searches by number first, then reports a change, and
 * answers both requests before comparing what was asked.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it } from 'vitest';
import { fakeBackend } from '@core/backend/testing-backend';
import { brisvaleDesk } from '../../support-brisvale/brisvale-desk';
import { PAGE_MODE, TICKET_DESK, TicketDesk } from '../desk';
import { genericDesk } from '../generic-desk';
import { TicketsPageComponent } from './tickets-page.component';

let desk: TicketDesk;
beforeEach(() => {
  // The factory reads `desk` only when the token is injected, so a case can still choose its desk
  // after this hook; `useValue` would capture it too early.
  const providers = [
    { provide: TICKET_DESK, useFactory: () => desk },
    { provide: PAGE_MODE, useValue: 'change' },
  ];
  TestBed.configureTestingModule({ providers });
});
const backend = fakeBackend();

it.each([genericDesk, brisvaleDesk])(
  'after a change to a ticket of $entity, the list shows its usual search, and the filter keeps what was typed',
  async (each) => {
    desk = each;
    const page = backend.create(() => new TicketsPageComponent());
    const { form, panel, found } = page['list'];
    form.enter('number', '8000123');
    panel.search();
    await backend.answer(desk.entity, { value: [{}] });
    expect(found()?.asked.number).toBe('8000123');

    page['changed']([]);
    await backend.answer(desk.entity, { value: [{}] });
    expect(found()?.asked.number).toBe('');
    expect(form.values().number).toBe('8000123');
  },
);
