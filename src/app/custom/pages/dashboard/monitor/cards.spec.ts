/*
 * Checks how queries, their latest runs and the results they met become process cards, and when
 * such a card flashes. Two factories build the smallest valid input, and the tables of cases vary
 * one aspect at a time.
 */
import { expect, it } from 'vitest';
import { flashes, toCards } from './cards';
import { Colour, MetResult, Query, Return } from './monitor-reads';

const colour = (ZV_Priority: number | null, name = String(ZV_Priority)): Colour | null =>
  ZV_Priority === null ? null : { ZV_Priority, ZV_ColorHexa: name, ZV_ColorHexaFont: '' };

/**
 * All runs share the id 1, and the process id is derived from the sequence number, so queries with
 * the same number land on one card. The process colour has the stored priority 1, which must not
 * count.
 */
const query = (run: Partial<Return> | null, SeqNo: number | string = 1, own: number | null = 5): Query => ({
  Name: '',
  ZV_MonWStoreQueryColor_ID_Ex: colour(own, 'query'),
  ZV_MonWStoreRet_ID_Ex: run && {
    ZV_MonWStoreRet_ID: 1,
    DocStatus: 'CO',
    ZV_IsSatisfiedReturn: true,
    ZV_TotalRecord: 0,
    ...run,
  },
  ZV_MonWStoreQueryProcess_ID_Ex: {
    ZV_MonWStoreQueryProcess_ID: Number(SeqNo),
    Name: '',
    SeqNo,
    ZV_Icon: 'time',
    ZV_MonWStoreQueryColor_ID_Ex: colour(1, 'process'),
  },
});

// Numbers that arrive as strings must sort by value: as text, "10" would come before "9".
it('groups queries by process, in the order of their numbers, and counts alerts and errors', () => {
  const queries = [
    query(null, 2),
    query({ DocStatus: 'E' }, '10'),
    query({}, '9'),
    query({ ZV_IsSatisfiedReturn: false }, 2),
    { Name: 'orphan' },
  ];
  expect(
    toCards(queries, []).map((card) => [card.process.SeqNo, card.queries.length, card.alerts, card.error, card.icon]),
  ).toEqual([
    [2, 2, 1, false, 'clock'],
    ['9', 1, 0, false, 'clock'],
    ['10', 1, 0, true, 'clock'],
  ]);
});

// Start and end are chosen independently, so the last pair can read 09:30-09:20. In the second
// case the first run has no end; comparing with it gives NaN, so the gap stays in both pairs.
it.each([
  [['08:00-08:10', '09:30-', '09:00-09:20'], '08:00-08:10', '09:30-09:20'],
  [['09:30-', '08:00-08:10'], '08:00-', '09:30-'],
  [[], '-', '-'],
])('the runs %j were first at %s and last at %s', (runs, first, last) => {
  const times = runs.map((run) => run.split('-').map((time) => (time ? `2024-05-01T${time}:00Z` : null)));
  const [card] = toCards([query(null), ...times.map(([StartTime, EndTime]) => query({ StartTime, EndTime }))], []);
  const lines = [card.first, card.last].map(({ start, end }) =>
    [start, end].map((time) => time?.slice(11, 16)).join('-'),
  );
  expect(lines).toEqual([first, last]);
});

// A result wins only with a strictly lower priority. The query starts from its own priority, or
// Infinity without a colour, and the process from 1000: 999 beats the process but not a query of
// 5, while 1000 beats neither.
it.each([
  [5, [999], 'query', 'result 0'],
  [5, [1000, 1500], 'query', 'process'],
  [5, [5, 5], 'query', 'result 0'],
  [5, [7, 4, 4], 'result 1', 'result 1'],
  [5, [null], 'query', 'process'],
  [null, [1500], 'result 0', 'process'],
])('a query of priority %s that met %j is drawn as %s, the alerts as %s', (own, priorities, heading, alerts) => {
  const met = (ZV_MonWStoreRet_ID: number, its: Colour | null): MetResult => ({
    ZV_MonWStoreRet_ID,
    ZV_MonWStoreQueryResult_ID_Ex: { Name: '', Operation: '>', ZV_Value: 0, ZV_MonWStoreQueryColor_ID_Ex: its },
  });
  // Priority 0 would win everywhere if results of other runs were not filtered out.
  const links = [
    met(2, colour(0, 'of another run')),
    ...priorities.map((each, at) => met(1, colour(each, `result ${at}`))),
  ];
  const [card] = toCards([query({}, 1, own)], links);
  expect([card.queries[0].colour, card.colour, card.ownColour].map((each) => each?.ZV_ColorHexa)).toEqual([
    heading,
    alerts,
    'process',
  ]);
});

// The start is cut to 12:00 local time. With its 59 seconds kept, minute 30 would fall short of
// the half hour. A missing start gives NaN, which never reaches the limit.
it.each([
  [29, {}, false],
  [30, {}, true],
  [-120, {}, true],
  [90, { DocStatus: 'CO' }, false],
  [90, { ZV_IsSatisfiedReturn: true }, false],
  [90, { StartTime: null }, false],
])('%d minutes after a start, with %o, flashes: %s', (minutes, run, expected) => {
  const [card] = toCards(
    [query({ StartTime: '2024-05-01T12:00:59+05:45', DocStatus: 'E', ZV_IsSatisfiedReturn: false, ...run })],
    [],
  );
  expect(flashes(card, new Date(2024, 4, 1, 12, minutes).getTime())).toBe(expected);
});
