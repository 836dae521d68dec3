/*
 * Checks the unread total in the window title, including the limit: 99 + 1 = 100 gives "(99+)",
 * and zero gives no prefix.
 */
import { TestBed } from '@angular/core/testing';
import { Title } from '@angular/platform-browser';
import { provideRouter } from '@angular/router';
import { expect, it } from 'vitest';
import { AppEnvService } from '../environment/app-env.service';
import { UserProfileService } from './user-profile.service';

it.each([
  [2, 3, '(5) Portal'],
  [99, 1, '(99+) Portal'],
  [0, 0, 'Portal'],
])('with %i unread notes and %i open activities the window is called "%s"', (notes, activities, title) => {
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  TestBed.inject(AppEnvService).setConfiguration({ title: 'Portal' });
  // The 7 of the other table must not be counted.
  const Counts = Object.entries({ AD_Note: notes, AD_WF_Activity: activities, Other: 7 });
  TestBed.inject(UserProfileService).setNotificationCounts({
    value: { Counts: Counts.map(([Table_Name, Count]) => ({ Table_Name, Count })) },
  });
  // Runs the effect that sets the title.
  TestBed.tick();
  expect(TestBed.inject(Title).getTitle()).toBe(title);
});
