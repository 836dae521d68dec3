/*
 * Supplies vacation requests whose samples begin on a Monday, and refuses a vacation that begins
 * on a Thursday or Friday.
 */
import { type Area, breaksRule, t, weekday } from '../../../area';
import { summaryOf } from '../samples';
import { documentEntity, underThreeNames } from './document';

const barred = t(
  'A vacation cannot begin on a Thursday or Friday.',
  'As férias não podem começar numa quinta ou sexta-feira.',
  'Las vacaciones no pueden empezar un jueves o un viernes.',
);

const vacations = documentEntity({
  table: 'ZVX_Vacation',
  workflow: true,
  sample: (sample, { daysAgo }) => {
    // Goes back from the day 35 days after the request to the Monday of its week. With an age of
    // 40 that day is 5 days ago; if it is a Wednesday, 40 - 36 + 3 gives 7 days ago.
    const monday = sample.age - 36 + weekday(daysAgo(sample.age - 35));
    // The final date counts the first day too, hence the + 1 below: 20 days from 7 days ago end 12
    // days ahead.
    const Qty = [20, 10, 30][sample.nth % 3];
    return {
      Description: summaryOf(sample),
      ZVX_AntecipateThirteenth: sample.nth === 0,
      ZVX_PecuniaryAllowance: sample.nth === 1,
      ZVX_InitialDate: daysAgo(monday),
      ZVX_FinalDate: daysAgo(monday - Qty + 1),
      Qty,
    };
  },
  required: ['ZVX_InitialDate', 'ZVX_FinalDate', 'Qty', 'DocStatus'],
  check: ({ ZVX_InitialDate }) => {
    if ([4, 5].includes(weekday(ZVX_InitialDate))) throw breaksRule(barred);
  },
});

export const area: Area = { zv: underThreeNames('ZVX_Vacation', vacations) };
