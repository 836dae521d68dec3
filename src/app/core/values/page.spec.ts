/*
 * Checks which addresses sign in, where the focus goes and which message is scrolled to. The DOM
 * methods for scrolling and layout are replaced, so the results don't depend on real drawing.
 */
import { expect, it, vi } from 'vitest';
import { focusField, safeLink, showFirstFault, signsIn } from './page';

// The browser's parser drops line breaks and tabs, so the fourth address reads as "Transaction".
// In the fifth, the invalid %zz doesn't keep %54 from being read as "T".
it.each([
  ['#/login?Transaction=VG9rZW4=', true],
  ['https://portal.example.com/#/login?type=A&Transaction=VG9rZW4=', true],
  ['/#/?%54ransaction=VG9rZW4=', true],
  ['/#/(primary:login)?\nTrans\taction', true],
  ['/#/login(a%zz:)?%54ransaction=VG9rZW4=', true],
  ['/#/app/6e1962e3?Mode=Transaction', false],
  ['https://bank.example.com/?Transaction=7', false],
  ['https://[', false],
])('%s signs in whoever opens it: %s', (address, entry) => {
  expect(signsIn(address)).toBe(entry);
  expect(!!safeLink(address)).toBe(!entry && address.startsWith('https://'));
});

// The hidden input is passed over, so the group itself takes the focus.
it.each([
  ['<fieldset id="files"><input type="file" hidden /></fieldset>', 'FIELDSET'],
  ['<div id="files"><input /><input /></div>', 'INPUT'],
  ['<output id="files"></output>', 'OUTPUT'],
])('%s gets the focus somewhere', (html, focused) => {
  Element.prototype.scrollIntoView = vi.fn();
  document.body.innerHTML = html;
  focusField('files');
  expect(document.activeElement!.tagName).toBe(focused);
});

it('scrolls to the first message that is in sight, also in browsers without `checkVisibility`', async () => {
  const shown = vi.fn();
  Element.prototype.scrollIntoView = function () {
    shown(this.textContent);
  };
  document.body.innerHTML = ['hidden', 'first', 'second'].map((text) => `<p class="field-error">${text}</p>`).join('');
  for (const fault of document.querySelectorAll('p'))
    fault.getClientRects = () => (fault.textContent === 'hidden' ? [] : [{}]) as unknown as DOMRectList;
  showFirstFault();
  // The scrolling happens in a timeout, hence the wait. Comparing all calls also shows that
  // "second" was left alone.
  await vi.waitFor(() => expect(shown.mock.calls).toEqual([['first']]));
});
