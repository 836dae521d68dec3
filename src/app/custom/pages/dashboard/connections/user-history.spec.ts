/*
 * Checks the query for connections, the wording of accuracies, and the way from the backend's
 * users to rows and markers.
 */
import { expect, it } from 'vitest';
import { UserHistoryPosition } from '@core/backend/connection-history.service';
import { textOf } from '@core/backend/testing';
import { formatAccuracy, getConnections, marked, start, toRows } from './user-history';

/**
 * Months count from 0, so this is 31 January, which the queries show as 2024-01-31.
 */
const day = new Date(2024, 0, 31);
/**
 * The apostrophe in the login has to be doubled in the query, or it would end the quoted text.
 */
const manager = { Id: 7, Name: 'Ana', Login: "o'ana" };

it.each([
  [{}, ''],
  [{ to: day }, '$filter=Created_To eq 2024-01-31T23:59:59Z'],
  [
    { from: day, deviceType: 'S', isApp: 'N', manager, subordinate: { ...manager, Login: 'bo' } },
    "$filter=Created_From eq 2024-01-31T00:00:00Z and ZVX_DeviceType eq 'S' and ZVX_IsApp eq 'N' and Manager eq 'o''ana' and Subordinate eq 'bo'",
  ],
])('connections for %o', (chosen, query) =>
  expect(textOf(getConnections({ ...start, ...chosen }))).toBe(`UserHistoricService?${query} [ZV, 120 s]`),
);

it('writes accuracies', () => {
  expect([0, null, 35, 999.4, 999.6, 1049, 1949, 12_345].map(formatAccuracy).join('|')).toBe(
    '||35 m|999 m|1 km|1 km|1.9 km|12.3 km',
  );
});

// Zoe's two positions give two rows but one marker. The user without a name and the one without
// positions give none, and Al has a row but no coordinates.
it('gives a row for each position of a named user, and a marker for his first where it has coordinates', () => {
  const at = (ZVX_Latitude: string) => ({ ZVX_Latitude, ZVX_Longitude: '0' }) as UserHistoryPosition;
  const Users = [
    { Name: 'Zoe', Positions: [at('3'), at('1')] },
    { Name: '', Positions: [at('4')] },
    { Name: 'Bo', Positions: null },
    { Name: 'Al', Positions: [at('')] },
  ];
  const rows = toRows([{ Users }]);
  expect(rows.map(({ name, ZVX_Latitude }) => name + ZVX_Latitude)).toEqual(['Al', 'Zoe3', 'Zoe1']);
  // Sorting puts Al first, so Zoe's first position is at index 1. Her longitude of 0 is a valid
  // coordinate.
  expect(marked(rows)).toEqual([{ row: rows[1], lat: 3, lng: 0 }]);
});
