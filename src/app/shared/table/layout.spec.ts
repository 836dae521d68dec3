import { expect, it } from 'vitest';
import { ColumnMeasure, tableLayout } from './layout';

const text: ColumnMeasure = {
  words: 50,
  threeLines: 80,
  twoLines: 120,
  oneLine: 200,
  width: 300,
  figure: false,
  measured: true,
};
const buttons: ColumnMeasure = { ...text, width: 100, measured: false };

it.each([
  ['has the widths that it asks for', 700, 700],
  ['takes a second line before it scrolls', 699, 340],
  ['then a third', 339, 260],
  ['also where that is nearly enough', 240, 260],
  ['has one line where it scrolls anyway', 200, 500],
])('a table %s', (_, room, width) => expect(tableLayout([text, text, buttons], {}, room).width).toBe(width));
