/*
 * Checks the queries of the tiles, the limits between the axis steps and the ranking of counts. No
 * backend is needed, because a read is a plain description that `textOf` writes out.
 */
import { expect, it } from 'vitest';
import { textOf } from '@core/backend/testing';
import { noDeskFilter } from '../ratings/desk-ratings';
import { getChamadosCli, getCountChamados, getDashTeamDev, getObrigacoes, tickSize, topTen } from './kpis';

// All four reads get the same processor, but only the first two may turn it into a condition.
it.each([
  [getDashTeamDev, 'DashTicketDevService?$filter=Filter_User eq S9 and '],
  [getCountChamados, 'DashCountChamadosService?$filter=Filter_User eq S9 and '],
  [getObrigacoes, 'DashObrigacaoService?$filter='],
  [getChamadosCli, 'DashChamadosCliService?$filter='],
])('only the tile of the types follows the processor: %#', (read, beginning) => {
  const processor = { PARTNER: '42', SUSER_RESPONSAVEL: 'S9' };
  // Months count from 0 in `Date`, so 3 and 4 are April and May.
  expect(textOf(read({ ...noDeskFilter, from: new Date(2024, 3, 15), to: new Date(2024, 4, 15), processor }))).toBe(
    `${beginning}Filter_Start eq 2024-04-15T00:00:00Z and Filter_End eq 2024-05-15T00:00:00Z [120 s]`,
  );
});

it('chooses the step of the axis', () => {
  // Pairs such as 49 and 50 lie on both sides of a limit, and the limit itself already takes the
  // wider step. NaN fails every comparison and so ends like -1.
  expect([0, 49, 50, 499, 500, 9999, 10_000, -1, NaN].map(tickSize)).toEqual([
    10,
    10,
    25,
    50,
    100,
    1000,
    2000,
    undefined,
    undefined,
  ]);
});

it('keeps the ten largest, compared as numbers, and equal ones in their order', () => {
  const entries = ['1', '9', '10', 9, '2', '3', '4', '5', '6', '7', '8', '0'].map((COUNT, at) => ({
    CAT: `#${at}`,
    COUNT,
  }));
  const rows = topTen(entries, 'CAT', ['red', 'blue']);
  expect(rows.map(({ data }) => data)).toEqual([10, 9, 9, 8, 7, 6, 5, 4, 3, 2]);
  // The "9" of entry #1 and the number 9 of entry #3 are equal, so #1 stays ahead. The colour
  // follows the rank after sorting, not the place in the input.
  expect(rows[1]).toEqual({ label: '#1', data: 9, colour: 'blue' });
});
