/*
 * Checks that overlapping navigations in `UnsentForms` share one `asking` flag correctly.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { UnsentForms } from './unsent';

it('the screen stays visible until the last question is answered, also when a second navigation asks again', async () => {
  const forms = TestBed.inject(UnsentForms);
  let answer: (agreed: boolean) => void = () => undefined;
  forms.add({
    holdsUnsent: () => true,
    ask: () => {
      answer(false);
      return new Promise((resolve) => (answer = resolve));
    },
  });
  const navigations = [forms.mayNavigate(), forms.mayNavigate()];
  expect(await navigations[0]).toBe(false);
  // The first question has ended, but its number 1 is no longer the latest, 2, so it leaves the
  // flag set.
  expect(forms.asking()).toBe(true);
  answer(true);
  expect([await navigations[1], forms.asking()]).toEqual([true, false]);
});
