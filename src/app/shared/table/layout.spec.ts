import { expect, it } from 'vitest';
import { CellTexts } from './cell-texts.service';
import { drawColumns } from './drawing';
import { ColumnMeasure, measureColumns, tableLayout } from './layout';

const text: ColumnMeasure = {
  words: 50,
  threeLines: 120,
  twoLines: 200,
  oneLine: 300,
  width: 400,
  figure: false,
  measured: true,
};
const name: ColumnMeasure = { ...text, threeLines: 80, twoLines: 100, oneLine: 150, width: undefined };
const buttons: ColumnMeasure = { ...text, width: 100, measured: false };

it.each([
  ['has the widths that it asks for', 600, [400, 100]],
  ['gives them up before it scrolls', 599, [200, 100]],
  ['then takes a third line for long texts', 399, [180, 100]],
  ['and in the end for names', 319, [120, 80]],
  ['keeps to two lines where three are not enough', 299, [300, 100]],
])('a table %s', (_, room, widths) => {
  const { style } = tableLayout([text, name, buttons], {}, room);
  const tracks = [...style['--tracks'].matchAll(/minmax\((\d+)px/g)].map(([, least]) => Number(least));
  expect(tracks).toEqual([...widths, 100]);
});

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

it('a name of three words gets the width at which it fits on two lines', () => {
  const columns = drawColumns([{ field: 'name' }], new Map(), { caption: () => '' } as unknown as CellTexts);
  const line = { row: {}, cells: ['Natália Sampaio Zanetti'], classes: [''], css: '', opens: true };
  const [{ words, twoLines }] = measureColumns({ columns, lines: [line], totals: [] }, [line], [line]);
  expect([words, twoLines]).toEqual(['Natália'.length * 7 + 18, 'Natália Sampaio'.length * 7 + 18]);
});
