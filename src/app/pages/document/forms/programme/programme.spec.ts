/*
 * Tests the programme form against a fake backend: the check of points against the balance, the
 * focus after a failed check, and what is sent on saving. Most of it starts from openRescue, which
 * leaves a rescue with its customer, type, balance and rate loaded.
 */
import { expect, it } from 'vitest';
import { documentTester } from '../testing';
import { programme } from './programme';

const { open, backend } = documentTester();

/** The backend's answers: a customer with 20 points, and a type that costs 3 points a unit. */
const lists = {
  ZV_CRP_V: [{ ZV_CRP_ID: 42, Description: 'Mill' }],
  ZV_CRPActivityBalance_v: [{ Balance: 20 }],
  ZV_CRPActivityType: [{ ZV_CRPActivityType_ID: 4, Name: 'Discount', ZV_Points: 3 }],
  ZV_CRPActivity: { ZV_CRPActivity_ID: 5 },
};

/**
 * Later answers replace those of the same name in lists. Entering the movement asks for the types;
 * as there is just one, it is chosen by itself and its rate is loaded, which is why everything has
 * to be answered before a test goes on.
 */
async function openRescue(answers: object = {}) {
  const opened = await open(programme, { ...lists, ...answers });
  opened.form.enter('movement', 'R');
  await opened.answerAll();
  return opened;
}

// At 3 points a unit, 6 units cost 18 of the 20 points and pass, while 7 cost 21. Without a
// balance row 0 points are available, and without a rate the points can't be worked out, so the
// amount counts as missing.
it.each<[number, object, string[]]>([
  [6, {}, []],
  [7, {}, ['amount: POINTS_GREATER_BALANCE']],
  [0, {}, ['amount: FIELD_REQUIRED']],
  [1, { ZV_CRPActivityBalance_v: [] }, ['amount: POINTS_GREATER_BALANCE']],
  [1, { ZV_CRPActivityType: [{ ZV_CRPActivityType_ID: 4, ZV_Points: null }] }, ['amount: FIELD_REQUIRED']],
])('judges a rescue of %s with %o', async (amount, answers, faults) =>
  expect((await openRescue(answers)).judge({ amount }).faults).toEqual(faults),
);

it('puts the focus on the amount, or else on the first field with an error', async () => {
  const { judge } = await openRescue();
  expect([judge({ customer: null, amount: 0 }).focus, judge({ customer: null, amount: 6 }).focus]).toEqual([
    'amount',
    'customer',
  ]);
});

it('holds a rescue against the balance of the customer chosen last, and sends no amount with an incentive', async () => {
  const { form, save, answerAll } = await openRescue();
  form.enter('amount', 6);
  // Entering an amount asks the backend for nothing, as rate and balance are already there.
  expect(backend.waiting()).toEqual([]);
  form.enter('customer', { Id: 43, name: 'Dock' });
  const refused = save();
  // The 6 units cost 18 points, which the old balance of 20 would allow but the new one of 17
  // doesn't. The save has to wait for this answer.
  await backend.answer('ZV_CRPActivityBalance_v', { value: [{ Balance: 17 }] });
  expect(await refused).toEqual([]);

  form.enter('movement', 'I');
  await answerAll();
  const [activity, sent] = await save();
  expect(activity.body).toMatchObject({
    ZV_CRP_ID: 43,
    ZV_CRPActivityType_ID: 4,
    SalesRep_ID: 7,
    DetailInfo: 'Why',
    DocStatus: 'DR',
  });
  expect(activity.body).not.toHaveProperty('Qty');
  expect(sent).toEqual({ call: 'PUT ZV_CRPActivity(5)', body: { DocStatus: 'IP' } });
});
