/*
 * Checks that a press on a list only focuses it and that the click then opens it. Opening is seen
 * through a replaced `showPicker`, which notes the id of the list. The listeners for moved presses
 * run too, because they bring a click that missed the list back to it.
 */
import { beforeEach, expect, it } from 'vitest';
import { followMovedPresses } from './moved-presses';
import { openListsByClick } from './pressed-lists';

const opened: string[] = [];
// The simulated browser has no native lists.
HTMLSelectElement.prototype.showPicker = function () {
  opened.push(this.id);
};
followMovedPresses();
// Has to come after `showPicker` is defined, since it adds no listeners where that is missing.
openListsByClick();

let list: HTMLSelectElement;
beforeEach(() => {
  opened.length = 0;
  document.body.innerHTML = '<form><label>Show <select id="list"></select></label></form>';
  list = document.querySelector('select')!;
});

/** Returns whether the browser goes on with what it does by itself. */
const act = (type: string, on: Element = list, button = 0) =>
  on.dispatchEvent(new MouseEvent(type, { bubbles: true, cancelable: true, detail: 1, button }));

it('a list opens with the click, not as soon as the mouse button goes down', () => {
  expect(act('mousedown')).toBe(false);
  expect([document.activeElement, ...opened]).toEqual([list]);
  act('click');
  expect(opened).toEqual(['list']);
});

it('a list that a message has moved meanwhile opens all the same', () => {
  act('mousedown');
  // The place differs from the one at the press, so the click on the form is handed to the list.
  list.getBoundingClientRect = () => new DOMRect(0, -20, 60, 20);
  act('click', document.forms[0]);
  expect(opened).toEqual(['list']);
});

it.each<[string, () => void, boolean]>([
  ['that still loads', () => list.addEventListener('mousedown', (event) => event.preventDefault()), false],
  ['that is open', () => [act('mousedown'), act('click'), opened.pop()], true],
])('a list %s is left alone', (_, prepare, goesOn) => {
  // Makes the list look open for as long as it is asked, so the second press finds it still
  // remembered as open.
  list.matches = () => true;
  prepare();
  expect(act('mousedown')).toBe(goesOn);
  act('click');
  expect(opened).toEqual([]);
});

it('only a press on the list itself opens it', () => {
  act('mousedown', list, 2);
  act('click');
  // A label is no list, so the click that follows on the list finds no press to complete.
  act('mousedown', list.labels[0]);
  act('click');
  act('mousedown');
  act('click', document.body);
  expect(opened).toEqual([]);
});
