/*
 * Checks which angle brackets and ampersands `keepFalseTags` turns into entities, and that real
 * markup comes through unchanged.
 */
import { expect, it } from 'vitest';
import { keepFalseTags } from './server-text.directive';

// Most elements count as markup only if their end tag occurs in the text, in upper or lower case:
// a DIV passes with it, but is escaped without.
it.each([
  ['Set <thing> to </thing>', 'Set &lt;thing> to &lt;/thing>'],
  ['Ana <a.lima@example.com>', 'Ana &lt;a.lima@example.com>'],
  ['<b>Now</b><br/><a href="x">there</a> <o:p></o:p>', '<b>Now</b><br/><a href="x">there</a> <o:p></o:p>'],
  ['select * from <table> in a <DIV>', 'select * from &lt;table> in a &lt;DIV>'],
  ['<DIV>One</div>', '<DIV>One</div>'],
  ['1 < 2 <3', '1 < 2 <3'],
  ['a<b and c>d', 'a&lt;b and c>d'],
  ['<address> <https://example.com/a>', '&lt;address> &lt;https://example.com/a>'],
  ['One<br>Two<p>Three<LI>Four', 'One<br>Two<p>Three<LI>Four'],
  ['?lang=pt&region=BR&copy=2 &lt;&nbsp;&#39;', '?lang=pt&amp;region=BR&amp;copy=2 &lt;&nbsp;&#39;'],
])('markup keeps what is none: %s', (text, shown) => expect(keepFalseTags(text)).toBe(shown));
