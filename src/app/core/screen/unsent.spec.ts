/*
 * Drives the question about unsent entries without any component: a form is registered, something
 * tries to leave, and the open question is then read or answered.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { holdUnsent, UnsentForms } from './unsent';

it('asks exactly while a form holds something, and not while it is being saved', async () => {
  const [saving, text] = [signal(false), signal('')];
  TestBed.runInInjectionContext(() => holdUnsent(() => !saving() && !!text()));
  const forms = TestBed.inject(UnsentForms);
  let left = 0;
  const leave = () => forms.leave(() => left++);
  leave();
  text.set('Broken printer');
  leave();
  // The 1 comes from the first call, made while the text was empty. The second call only opened
  // the question, so its callback hasn't run.
  expect([left, forms.question()?.losses()]).toEqual([1, ['APP.UNSENT']]);
  // The question then answers itself.
  saving.set(true);
  expect(forms.question()!.losses()).toEqual([]);
});

it('the screen stays visible until the last question is answered, also when a second navigation asks again', async () => {
  const forms = TestBed.inject(UnsentForms);
  forms.add(() => true);
  const navigations = [forms.agrees(), forms.agrees()];
  // The second call refuses the first question before it sets its own, so this promise is already
  // settled while a question is still open.
  expect(await navigations[0]).toBe(false);
  expect(forms.question()).not.toBeNull();
  forms.question()!.answer(true);
  expect([await navigations[1], forms.question()]).toEqual([true, null]);
});
