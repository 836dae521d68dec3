/*
 * Tests which entries a dismissal requires and what is sent when it is saved. `sound` is a
 * complete set of values, in which the cases replace only what they are about.
 */
import { expect, it } from 'vitest';
import { documentTester, january } from '../testing';
import { dismissal } from './dismissal';

const { open } = documentTester();

/**
 * Type 1 needs a prior notice; type 2, with the initiative "T", doesn't. The id 5 returns in the
 * bodies of the reasons.
 */
const lists = {
  ZVX_DismissalType: [
    { ZVX_DismissalType_ID: 1, ZVX_DismissalInitiative: 'C' },
    { ZVX_DismissalType_ID: 2, ZVX_DismissalInitiative: 'T' },
  ],
  ZVX_DismissalRequest: { ZVX_DismissalRequest_ID: 5 },
};
const sound = {
  employee: { id: 8, name: 'Bo' },
  date: january(31),
  type: 2,
  reasons: ['3', '4'],
  comment: 'Talked over',
};

it.each<[object, string[], string?]>([
  [{}, []],
  [{ type: 1 }, ['notice: FIELD_REQUIRED'], 'notice'],
  [{ type: 1, notice: 'I' }, []],
  [{ type: 1, notice: 'P' }, ['noticeEnd: FIELD_REQUIRED'], 'noticeEnd'],
  [{ employee: null, reasons: [] }, ['employee: FIELD_REQUIRED', 'reasons: FIELD_REQUIRED'], 'reasons'],
])('judges %o', async (entries, faults, focus) =>
  expect((await open(dismissal, lists)).judge({ ...sound, ...entries })).toEqual({ faults, focus }),
);

it('stores no notice of an earlier type, then the reasons, and reads nothing back', async () => {
  const { form, save } = await open(dismissal, lists);
  form.set({ ...sound, type: 1, notice: 'P', noticeEnd: january(60) });
  // The change of type has to clear both "P" and its end date.
  form.enter('type', 2);
  const [record, ...reasons] = await save();
  expect(record.body).toMatchObject({
    AD_User_ID: 8,
    ZVX_DismissalType_ID: 2,
    ZVX_PriorNoticeType: null,
    ZVX_FinalNoticeDate: null,
    Comments: 'Talked over',
  });
  expect(record.body).not.toHaveProperty('DocStatus');
  // The comparison covers all remaining calls, so one more after the two reasons would fail.
  expect(reasons).toEqual(
    [3, 4].map((id) => ({
      call: 'POST ZVX_DismissalRequestReason',
      body: { ZVX_DismissalReason_ID: id, ZVX_DismissalRequest_ID: 5 },
    })),
  );
});
