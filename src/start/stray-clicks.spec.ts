/*
 * Checks both reasons for holding a click: it is the second of a quick series, or a message has
 * pushed the pressed button away from under a resting pointer. Cases of the second kind press
 * "Save", bring a message, give "Save" a new place and press the same spot again. Places and times
 * are set by hand, and the listeners on the window keep their state between cases, so each case
 * first has to shake off the last one.
 */
import { expect, it } from 'vitest';
import { holdStrayClicks } from './stray-clicks';

holdStrayClicks();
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
    now += 1000;
    document.body.innerHTML = counts.map(() => '<button>×</button>').join('');
    document.body.onclick = ({ target }) => (target as Element).remove();
    const next = () => document.querySelector('button')!;
    // Looks the button up at each call, so once the first is removed, the place of the last click
    // shows its successor.
    document.elementFromPoint = next;
    for (const detail of counts) {
      now += pause;
      const target = next();
      if (wheel) target.dispatchEvent(new Event('wheel', { bubbles: true }));
      target.dispatchEvent(Object.assign(new Event('pointerdown', { bubbles: true }), { pointerType }));
      for (const type of ['mousedown', 'mouseup', 'click']) {
        const event = new MouseEvent(type, { bubbles: true, detail });
        // The time of an event can't be assigned, so it is defined anew. With a pause of 200 the
        // taps form one series; with 600 each starts its own, and none is lost.
        target.dispatchEvent(Object.defineProperty(event, 'timeStamp', { value: now }));
      }
    }
    expect(document.querySelectorAll('button')).toHaveLength(left);
  },
);

// The last value says whether "Sell" hears the click. Only a pointer that stays within 5 pixels, a
// "Save" that is still shown elsewhere, the same address and a changed message together hold it
// back.
it.each<[string, (save: HTMLElement) => void, boolean]>([
  ['nothing else happens', () => {}, false],
  ['the hand trembles', () => move(12), false],
  ['the pointer goes to the other button', () => move(30), true],
  ['the wheel turns', () => window.dispatchEvent(new Event('wheel')), true],
  ['Save is gone', (save) => (save.getBoundingClientRect = () => new DOMRect()), true],
  ['Save is hidden', (save) => (save.style.visibility = 'hidden'), true],
  ['another screen has opened', () => history.pushState(null, '', `#/${now}`), true],
  ['no message has come, because Save was meant to make room', () => document.querySelector('.alert')!.remove(), true],
])('Save was pushed away, and the same spot is pressed again, while %s', (_, meanwhile, counts) => {
  document.body.innerHTML = '<button>Save</button><button>Sell</button>';
  const [save, sell] = document.querySelectorAll('button');
  let chosen = false;
  sell.onclick = () => (chosen = true);
  // At 0 the place covers the pointer's height of 10; at 48 it reaches from 48 to 68 and no longer
  // does.
  const place = (top: number) => (save.getBoundingClientRect = () => new DOMRect(0, top, 60, 20));
  place(0);
  // Makes the listeners forget the button of the case before, which was pressed at the very same
  // spot.
  move(500);
  press(save);
  document.body.insertAdjacentHTML('afterbegin', '<div class="alert">Not today.</div>');
  place(48);
  meanwhile(save);
  press(sell);
  // Pressed twice, because a held press must not put "Sell" in the place of the remembered "Save".
  // Otherwise the second press would get through.
  press(sell);
  expect(chosen).toBe(counts);
});

it.each([
  ['<input type="text">', true],
  ['<select></select>', true],
  ['<textarea></textarea>', true],
  ['<div class="ng-select-container"><div class="ng-input"></div></div>', true],
  ['<div class="ng-select-container"><span class="ng-clear-wrapper"></span></div>', false],
  ['<input type="checkbox">', false],
  ['<button>Sell</button>', false],
])('a message has brought %s under the resting mouse; pressed there, it reacts: %s', (markup, reacts) => {
  const element = bringUnderMouse(markup);
  let clicks = 0;
  element.onclick = () => clicks++;
  // In the list component, what lies inside the container counts as a field, not the container
  // itself. So the inner element is pressed, and the outer one hears the click as it bubbles.
  press(element.firstElementChild ?? element);
  expect(clicks).toBe(reacts ? 1 : 0);
});

it('a key ends a held click, because Firefox counts the click of Enter on a link too', () => {
  const link = bringUnderMouse('<a href="#">Help</a>');
  let clicks = 0;
  link.onclick = () => clicks++;
  press(link);
  expect(clicks).toBe(0);
  link.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
  // No mousedown comes before it, so nothing is judged anew. Without the key, the verdict on the
  // held press would stop this click too.
  link.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1 }));
  expect(clicks).toBe(1);
});

/** Presses "Save", which brings a message. That pushes "Save" away, and the element to where it was pressed. */
function bringUnderMouse(markup: string): HTMLElement {
  document.body.innerHTML = `<button>Save</button>${markup}`;
  const [save, element] = document.body.children as unknown as HTMLElement[];
  save.getBoundingClientRect = () => new DOMRect(0, 0, 60, 20);
  move(500);
  press(save);
  document.body.insertAdjacentHTML('afterbegin', '<div class="alert">Not today.</div>');
  // Only now is the spot of the press free of "Save". The texts of the messages were noted during
  // the press, so the alert counts as new.
  save.getBoundingClientRect = () => new DOMRect(0, 48, 60, 20);
  return element;
}

function move(clientX: number): void {
  // At the height of the presses, so only the width counts: 12 is 2 pixels from a press at 10 and
  // still rest, 30 is 20 away.
  window.dispatchEvent(new MouseEvent('pointermove', { clientX, clientY: 10 }));
}

/** Presses the mouse at one spot, long after the last time. */
function press(target: Element): void {
  // Far beyond the 500 milliseconds of a series, so no press here can be held as a second click.
  now += 5000;
  for (const type of ['mousedown', 'mouseup', 'click']) {
    const event = new MouseEvent(type, { bubbles: true, detail: 1, clientX: 10, clientY: 10 });
    target.dispatchEvent(Object.defineProperty(event, 'timeStamp', { value: now }));
  }
}
