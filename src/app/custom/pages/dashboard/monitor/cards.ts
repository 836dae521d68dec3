import { Colour, MetResult, Process, Query, QueryResult, Return } from './monitor-reads';

type Time = string | null | undefined;

export interface QueryCard {
  query: Query;
  run: Return | null;
  /** The defined results that the run met. */
  results: QueryResult[];
  /** The query's own colour, or that of a more urgent result. */
  colour: Colour | null;
  error: boolean;
}

export interface ProcessCard {
  process: Process;
  icon: string;
  queries: QueryCard[];
  /** Number of runs with an unsatisfactory outcome. */
  alerts: number;
  error: boolean;
  /** The earliest start and the earliest end, which may belong to different runs. `last` holds the latest of each. */
  first: { start: Time; end: Time };
  last: { start: Time; end: Time };
  ownColour: Colour | null;
  /** Colour of the most urgent result, or else the process's own. */
  colour: Colour | null;
}

/** Priority of a process's own colour when it competes with those of the results, whatever priority is stored for it. */
const OWN_PRIORITY = 1000;

/** Chooses the most urgent colour; among equally urgent ones the first wins. */
function mostUrgent(own: Colour | null, priority: number, results: readonly QueryResult[]): Colour | null {
  let winner = own;
  for (const { ZV_MonWStoreQueryColor_ID_Ex: colour } of results) {
    if (colour && colour.ZV_Priority < priority) [winner, priority] = [colour, colour.ZV_Priority];
  }
  return winner;
}

const instant = (time: Time) => Date.parse(time ?? '');

/** The latest time, or the earliest for direction -1. Missing times are skipped, but a missing first time stays. */
const extreme = (times: readonly Time[], direction: 1 | -1): Time =>
  times.reduce((kept, time) => (direction * (instant(time) - instant(kept)) > 0 ? time : kept), times[0]);

function queryCard(query: Query, met: readonly MetResult[]): QueryCard {
  const [run, own] = [query.ZV_MonWStoreRet_ID_Ex ?? null, query.ZV_MonWStoreQueryColor_ID_Ex ?? null];
  const results = met
    .filter(({ ZV_MonWStoreRet_ID }) => ZV_MonWStoreRet_ID === run?.ZV_MonWStoreRet_ID)
    .flatMap((link) => link.ZV_MonWStoreQueryResult_ID_Ex ?? []);
  return {
    query,
    run,
    results,
    colour: mostUrgent(own, own?.ZV_Priority ?? Infinity, results),
    error: run?.DocStatus === 'E',
  };
}

function processCard(process: Process, queries: QueryCard[]): ProcessCard {
  const runs = queries.flatMap(({ run }) => run ?? []);
  const [starts, ends] = [runs.map(({ StartTime }) => StartTime), runs.map(({ EndTime }) => EndTime)];
  const ownColour = process.ZV_MonWStoreQueryColor_ID_Ex ?? null;
  return {
    process,
    icon: process.ZV_Icon === 'time' ? 'clock' : (process.ZV_Icon ?? ''),
    queries,
    alerts: runs.filter(({ ZV_IsSatisfiedReturn }) => ZV_IsSatisfiedReturn === false).length,
    error: queries.some(({ error }) => error),
    first: { start: extreme(starts, -1), end: extreme(ends, -1) },
    last: { start: extreme(starts, 1), end: extreme(ends, 1) },
    ownColour,
    colour: mostUrgent(
      ownColour,
      OWN_PRIORITY,
      queries.flatMap(({ results }) => results),
    ),
  };
}

/** One card for each process, sorted by its sequence number. Queries without a process are left out. */
export function toCards(queries: readonly Query[], met: readonly MetResult[]): ProcessCard[] {
  const groups = new Map<number, { process: Process; cards: QueryCard[] }>();
  for (const query of queries) {
    const process = query.ZV_MonWStoreQueryProcess_ID_Ex;
    if (!process) continue;
    const group = groups.get(process.ZV_MonWStoreQueryProcess_ID) ?? { process, cards: [] };
    group.cards.push(queryCard(query, met));
    groups.set(process.ZV_MonWStoreQueryProcess_ID, group);
  }
  return [...groups.values()]
    .map(({ process, cards }) => processCard(process, cards))
    .sort((one, other) => Number(one.process.SeqNo) - Number(other.process.SeqNo));
}

const HALF_AN_HOUR = 30 * 60_000;

/**
 * A card flashes if a run had an unsatisfactory outcome, one ended in error, and the last start is at least half an hour from
 * now. The time zone is cut off because the backend's clock times are local.
 */
export const flashes = ({ alerts, error, last }: ProcessCard, now: number): boolean =>
  alerts > 0 && error && Math.abs(now - instant(last.start?.slice(0, 16))) >= HALF_AN_HOUR;
