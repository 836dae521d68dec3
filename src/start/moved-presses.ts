import { distance, isElsewhere, STILL } from './stray-clicks';

/**
 * Gives the click to what was pressed, also when that has moved away before the mouse button is released. Leaving a field makes a
 * message appear or go, and the page moves while the button is still down. Browsers then click whatever surrounds both the old
 * place and the new one, such as the whole form, and nothing happens.
 */
export function followMovedPresses(): void {
  let press: MouseEvent | null = null;

  /** Forgets the press when the pointer leaves its spot. Whoever drags something away and back doesn't mean to click it. */
  function leave(event: MouseEvent): void {
    if (press && distance(event, press) >= STILL) press = null;
  }

  function follow(click: MouseEvent): void {
    // The click of a key or a script has no count. It may come while the mouse button is down.
    if (!press || !click.detail) return;
    const [before, pressed] = [press, press.target as Element];
    // A click on a label is followed by one on its field, which is no other press.
    press = null;
    if (pressed.contains(click.target as Node) || !isElsewhere(pressed, before)) return;
    click.preventDefault();
    click.stopImmediatePropagation();
    give(click, pressed);
  }

  window.addEventListener('mousedown', (event) => (press = event), true);
  window.addEventListener('mousemove', leave, true);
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
