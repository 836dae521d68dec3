/*
 * Clicks down a list whose buttons vanish one by one and counts how many are left. One left means
 * that one click was held: the second finds another button than the first did, while the third and
 * later ones count as meant. The listeners keep their state from case to case, so all cases share
 * one clock that only goes forward.
 */
import { expect, it } from 'vitest';
import { holdSecondClicks } from './second-click';

holdSecondClicks();
let now = 0;

it.each([
  { how: 'clicks, which browsers count to three', counts: [1, 2, 3, 1, 2, 3, 1], pointerType: 'mouse', left: 1 },
  {
    how: 'clicks with a turn of the wheel between them',
    counts: [1, 2, 3, 1],
    pointerType: 'mouse',
    wheel: true,
    left: 0,
  },
  { how: 'taps, which phones do not count', counts: [1, 1, 1, 1, 1, 1, 1], pointerType: 'touch', left: 1 },
  { how: 'slow taps', counts: [1, 1, 1, 1, 1, 1, 1], pointerType: 'touch', pause: 600, left: 0 },
])(
  'down a list that grows shorter, only the second is lost: $how',
  ({ counts, pointerType, pause = 200, wheel, left }) => {
    // Longer than the 500 milliseconds that join clicks, so no case continues the series of the
    // one before.
    now += 1000;
    document.body.innerHTML = counts.map(() => '<button>×</button>').join('');
    document.body.onclick = ({ target }) => (target as Element).remove();
    const next = () => document.querySelector('button')!;
    document.elementFromPoint = next;
    for (const detail of counts) {
      now += pause;
      const target = next();
      if (wheel) target.dispatchEvent(new Event('wheel', { bubbles: true }));
      // Comes before the mousedown, which is counted differently after a touch.
      target.dispatchEvent(Object.assign(new Event('pointerdown', { bubbles: true }), { pointerType }));
      for (const type of ['mousedown', 'mouseup', 'click']) {
        const event = new MouseEvent(type, { bubbles: true, detail });
        target.dispatchEvent(Object.defineProperty(event, 'timeStamp', { value: now }));
      }
    }
    expect(document.querySelectorAll('button')).toHaveLength(left);
  },
);
