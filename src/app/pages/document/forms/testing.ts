import { Injector, runInInjectionContext, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, vi } from 'vitest';
import { fakeBackend } from '@core/backend/testing-backend';
import { local } from '@core/storage/storage';
import { findFaults, focusOf } from '@forms/faults';
import { RequestFormData, Transaction } from './contract';
import { DocumentDefinition } from './document-definition';
import { DocumentContext, DocumentForm } from './document-form';
import { EmbeddedDocument } from './embedded-document';

export const request: RequestFormData = {
  description: 'Why',
  attachments: [],
  tableID: 70,
  group: 1,
  requestType: 2,
  priority: '5',
};

/** A day in January 2024. In the tests it is Wednesday the 10th, nine o'clock. */
export const january = (day: number, hours = 0, minutes = 0): Date => new Date(2024, 0, day, hours, minutes);

/** For unit tests: opens a document's form as user 7. The fake backend answers with the values in a table. */
export function documentTester() {
  const backend = fakeBackend();
  beforeEach(() => {
    vi.useFakeTimers({ toFake: ['Date'], now: january(10, 9) });
    local.set('user_id', 7);
    local.set('userName', 'Ada');
  });
  afterEach(() => vi.useRealTimers());

  async function open<V extends object, D extends DocumentDefinition<V>>(
    define: (document: DocumentContext<V>) => D & DocumentDefinition<V>,
    values: Record<string, unknown> = {},
    transaction: Transaction = 'create',
  ) {
    const inputs = { transaction: signal(transaction), record: signal(5), inRequest: signal(true) };
    const useValue = backend.create(() => Object.assign(new EmbeddedDocument(), inputs));
    const injector = Injector.create({
      providers: [{ provide: EmbeddedDocument, useValue }],
      parent: TestBed.inject(Injector),
    });
    const document = runInInjectionContext(injector, () => new DocumentForm<V, D>(define));
    /** Answers requests until there are no more, and returns them: "GET Trip?…", or "POST Trip" with its body. */
    const answerAll = async () => {
      const calls: { call: string; body: Record<string, unknown> }[] = [];
      await new Promise((resolve) => setTimeout(resolve));
      for (let [entity] = backend.waiting(); entity; [entity] = backend.waiting()) {
        const { method, url, body } = await backend.answer(entity, { value: values[entity] ?? [] });
        calls.push({ call: `${method} ${decodeURIComponent(url.replace(/^.*?\/v1\//, ''))}`, body: JSON.parse(body) });
      }
      return calls;
    };
    TestBed.tick();
    const asked = (await answerAll()).map(({ call }) => call);
    const { form } = document;
    return {
      document,
      form,
      asked,
      answerAll,
      /** Reads a stored document again. Tells whether it is still as the user sees it. */
      async reread() {
        const isSeen = useValue.reread()!();
        await answerAll();
        return isSeen;
      },
      leave: () => injector.destroy(),
      /** Saves the document and returns the requests; of changes to a stored one only those that write. */
      async save() {
        if (transaction === 'create') document.prepare(true, request);
        else document.update(5, 'DR', request);
        const calls = await answerAll();
        return transaction === 'create' ? calls : calls.filter(({ call }) => !call.startsWith('GET'));
      },
      /**
       * Checks the form with these entries. Returns the errors as "value: last word of the message", and the value that gets
       * the focus.
       */
      judge(entries: Partial<V>) {
        const all = { ...form.values(), ...entries };
        const faults = findFaults(form.definition, all);
        const told = faults.map(
          ({ at, message }) => `${at}: ${typeof message === 'string' ? message.split('.').at(-1) : ''}`,
        );
        return { faults: told, focus: faults.length ? focusOf(form.definition, all, faults) : undefined };
      },
    };
  }
  return { backend, open };
}
