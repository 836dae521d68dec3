import { expect, it } from 'vitest';
import { CellTexts } from './cell-texts.service';
import { drawColumns } from './drawing';
import { ColumnMeasure, measureColumns, tableLayout } from './layout';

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

it.each([
  ['a text that is never broken is measured whole', 'text-nowrap', '', 15],
  ['the indent of cells below others counts', '', 'ps-4', 10 + 16 / 7],
])('%s', (_, columnClass, cellClass, characters) => {
  const texts = { caption: () => '' } as unknown as CellTexts;
  const columns = drawColumns([{ field: 'phone', class: columnClass }], new Map(), texts);
  const line = { row: {}, cells: ['(11) 95550-9544'], classes: [cellClass], css: '', opens: true };
  const [measure] = measureColumns({ columns, lines: [line], totals: [] }, [line], [line]);
  // In unit tests a character is 7 pixels wide, and the padding of a cell is 18.
  expect(measure.words).toBe(characters * 7 + 18);
});
