/*
 * Checks that a click landing on the form still reaches what was pressed before the page moved.
 * The listeners go on the window once and serve every case. A case presses the element with the id
 * "yes", moves the page or the pointer, then clicks the form as a browser would. The ids that the
 * form hears tell where the click went, "page" being the form itself.
 */
import { expect, it } from 'vitest';
import { followMovedPresses } from './moved-presses';

followMovedPresses();

const BUTTON = '<button id="yes"></button>';

interface Meanwhile {
  /** How far the page moves while the mouse button is down, and how far the hand does before it comes back. */
  page?: number;
  /**
   * Added to the height of the press, which is 10 on a button from 0 to 20: 3 counts as rest, 9
   * ends at 19 and is still on it, 12 ends at 22 and has left it.
   */
  hand?: number;
  which?: number;
  happens?: (pressed: Element) => void;
}

it.each<[string, string, Meanwhile, string[]]>([
  ['a button', BUTTON, {}, ['yes']],
  ['an icon in a button', '<button><i id="yes"></i></button>', {}, ['yes']],
  [
    'a label, whose tick box changes once',
    '<label id="yes" for="box"></label><input type="checkbox" id="box">',
    {},
    ['box'],
  ],
  ['a label around its tick box', '<label><b id="yes"></b><input type="checkbox" id="box"></label>', {}, ['box']],
  ['a button, and the pointer comes to lie on its edge', BUTTON, { page: -10 }, ['yes']],
  ['a button, and the hand trembles', BUTTON, { hand: 3 }, ['yes']],
  ['a button, and the hand glides on it', BUTTON, { hand: 9 }, ['yes']],
  ['a list, and the hand glides on it', '<select id="yes"></select>', { hand: 9 }, ['yes']],
  ['a button that is dragged away and back', BUTTON, { hand: 12 }, ['page']],
  ['a button that can be dragged', `<div class="cdk-drag">${BUTTON}</div>`, { hand: 9 }, ['page']],
  ['a button with the right mouse button', BUTTON, { which: 2 }, ['page']],
  ['a button, and a key is pressed', BUTTON, { happens: () => window.dispatchEvent(new Event('keydown')) }, ['page']],
  ['a button that stays, while the hand ends beside it', BUTTON, { page: 0 }, ['page']],
  ['a button that goes', BUTTON, { happens: (pressed) => pressed.remove() }, ['page']],
  ['a button that is disabled', BUTTON, { happens: (pressed) => pressed.toggleAttribute('disabled', true) }, []],
])(
  'the page moves while the mouse button is down on %s',
  (_, markup, { page = 30, hand = 0, which = 0, happens }, expected) => {
    document.body.innerHTML = `<form id="page">${markup}</form>`;
    const [form, pressed] = [document.querySelector('form')!, document.querySelector('#yes')!];
    const clicked: string[] = [];
    // A click that is passed on has been stopped at the window, so the form hears only its
    // replacement. The disabled button gets no replacement, hence the empty list.
    form.onclick = ({ target }) => clicked.push((target as Element).id);
    form.onsubmit = (event) => event.preventDefault();
    let top = 0;
    // Reads `top` at each call, so changing it after the press moves the element.
    pressed.getBoundingClientRect = () => (pressed.isConnected ? new DOMRect(0, top, 60, 20) : new DOMRect());
    // The count in `detail` must not be 0, or the click would pass for one of a script and be
    // ignored.
    const act = (type: string, on: Element, clientY: number, button = 0) =>
      on.dispatchEvent(
        new MouseEvent(type, { bubbles: true, cancelable: true, detail: 1, clientX: 10, clientY, button }),
      );
    act('mousedown', pressed, 10, which);
    top = page;
    happens?.(pressed);
    act('mousemove', form, 10 + hand);
    // Browsers click what surrounds both places.
    act('click', form, 10);
    expect(clicked).toEqual(expected);
    const box = document.querySelector<HTMLInputElement>('#box');
    // A second click would have cleared the tick again.
    if (box) expect(box.checked).toBe(true);
  },
);
