import { distance, isShown, isWithin, STILL } from './stray-clicks';

/** What is pressed as a whole, also by a hand that glides on it. What can be dragged is only meant by a hand that rests. */
const BUTTONS = 'button:not(.cdk-drag *), label, select';

/**
 * Gives the click to what was pressed, also when that has moved away before the mouse button is released. Leaving a field makes a
 * message appear or go, and the page moves while the button is still down. Browsers then click whatever surrounds both the old
 * place and the new one, such as the whole form, and nothing happens.
 */
export function followMovedPresses(): void {
  /** The last press, with the places where the pressed element and its button were. */
  let press: { event: MouseEvent; pressed: Element; place: DOMRect; button?: DOMRect } | null = null;

  /** Forgets the press when the pointer leaves its place. Whoever drags something away and back doesn't mean to click it. */
  function leave(event: MouseEvent): void {
    if (!press || distance(event, press.event) < STILL) return;
    if (!press.button || !isWithin(press.button, event)) press = null;
  }

  function follow(click: MouseEvent): void {
    // The click of a script has no count. It may come while the mouse button is down.
    if (!press || !click.detail) return;
    const { pressed, place } = press;
    // A click on a label is followed by one on its field, which is no other press.
    press = null;
    const { left, top } = pressed.getBoundingClientRect();
    const hasMoved = isShown(pressed) && (left !== place.left || top !== place.top);
    if (pressed.contains(click.target as Node) || !hasMoved) return;
    click.preventDefault();
    click.stopImmediatePropagation();
    give(click, pressed);
  }

  function begin(event: MouseEvent): void {
    const pressed = event.target as Element;
    const button = pressed.closest(BUTTONS)?.getBoundingClientRect();
    // Only the first mouse button is followed by a click, which ends the press.
    press = event.button ? null : { event, pressed, place: pressed.getBoundingClientRect(), button };
  }

  window.addEventListener('mousedown', begin, true);
  window.addEventListener('mousemove', leave, true);
  window.addEventListener('keydown', () => (press = null), true);
  window.addEventListener('click', follow, true);
}

function give(click: MouseEvent, pressed: Element): void {
  // Firefox takes a click that it hasn't made itself for the end of a selection in the label's text, and doesn't pass it on.
  const field = pressed.closest('label')?.control;
  field?.focus();
  const target = field ?? pressed;
  // Browsers would let a disabled button hear such a click.
  if (!target.closest(':disabled')) target.dispatchEvent(new MouseEvent('click', click));
}
