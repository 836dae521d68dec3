/*
 * Compares the painting of 1,000 consumed tickets with that of 1,000 rows of another report. Both
 * go through timeToPaint, which takes a description of the screen with its address, its filters
 * and a way to enlarge an answer. The two take turns within each round, so that a slow spell of
 * the machine affects both.
 */
import { ADDRESS } from '../src/app/core/addresses';
import { MONTHS, periodsSoFar } from '../stand-in/firm';
import { ticketsStatus } from './lists';
import { compareTimes, type Comparison, type Report, timeToPaint, type Tools } from './tools';

export const name = 'The consumption of 1,000 tickets, compared with 1,000 rows of the tickets status report';

const consumption: Report<{ It_Month_Hour: object[]; It_Pc_Hour: object[] }[]> = {
  entity: 'ReportHourV2',
  address: ADDRESS.hoursConsumption,
  // Repeats the tickets of the first month and numbers the copies. With three tickets, the copy at
  // index 4 has the content of ticket 1 and the number "4".
  valueWith: (count, [month]) => {
    const ticket = (i: number) => ({ ...month.It_Month_Hour[i % month.It_Month_Hour.length], Call_Number: String(i) });
    return [{ ...month, It_Month_Hour: Array.from({ length: count }, (_, i) => ticket(i)), It_Pc_Hour: [] }];
  },
  async fill(page) {
    // Takes the last period but one, so the list needs at least two.
    const { year, id } = periodsSoFar(MONTHS, new Date()).at(-2)!;
    await page.locator('select#year').selectOption(String(year));
    await page.locator('select#period').selectOption(String(id));
    await page.locator('select#select-contract').selectOption('Application support 8x5');
  },
};

export async function measure({ portal, fresh }: Tools): Promise<Comparison[]> {
  const ours: number[] = [];
  const others: number[] = [];
  for (let round = 0; round < 5; round++) {
    ours.push(await fresh((page) => timeToPaint(page, portal, consumption, 1000)));
    others.push(await fresh((page) => timeToPaint(page, portal, ticketsStatus, 1000)));
  }
  return [compareTimes('from the answer to the filled table', ours, others, 1.5)];
}
