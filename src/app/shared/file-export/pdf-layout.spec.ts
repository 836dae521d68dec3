/*
 * Checks placePart for pages 600 high: 100 + 1450 reaches past the edge, so it is redrawn at -500
 * and -1100.
 */
import { expect, it } from 'vitest';
import { placePart } from './pdf-layout';

it.each([
  ['fits', 10, 200, [10], 210],
  ['goes on over two more pages', 100, 1450, [100, -500, -1100], 350],
])('a part that %s', (_, top, height, tops, end) => expect(placePart(top, height, 600)).toEqual({ tops, end }));
