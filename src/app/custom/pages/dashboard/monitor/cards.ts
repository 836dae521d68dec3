import { Colour, MetResult, Process, Query, QueryResult, Return } from './monitor-reads';

type Time = string | null | undefined;

export interface QueryCard {
  query: Query;
  run: Return | null;
  /** Those that the run met. */
  results: QueryResult[];
  /** Its own, or that of a more urgent result. */
  colour: Colour | null;
  error: boolean;
}

export interface ProcessCard {
  process: Process;
  icon: string;
  queries: QueryCard[];
  /** Runs whose outcome was not satisfactory. */
  alerts: number;
  error: boolean;
  /** The earliest start and the earliest end, and the latest of each: they may be those of different runs. */
  first: { start: Time; end: Time };
  last: { start: Time; end: Time };
  ownColour: Colour | null;
  /** That of the most urgent result, or else its own. */
  colour: Colour | null;
}

/** What a process's own colour counts as against its results, whatever priority is stored for it. */
const OWN_PRIORITY = 1000;

/** Of equally urgent colours the first stays. */
function mostUrgent(own: Colour | null, priority: number, results: readonly QueryResult[]): Colour | null {
  let winner = own;
  for (const { ZV_MonWStoreQueryColor_ID_Ex: colour } of results) {
    if (colour && colour.ZV_Priority < priority) [winner, priority] = [colour, colour.ZV_Priority];
  }
  return winner;
}

const instant = (time: Time) => Date.parse(time ?? '');

/** A time that is missing replaces none, and as the first one is never replaced. */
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

/** A card for each process, in their order. A query without a process has no place on them. */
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

/** Steps are in alert, a run has failed, and the last start is far from now. The backend's clock times are local ones. */
export const flashes = ({ alerts, error, last }: ProcessCard, now: number): boolean =>
  alerts > 0 && error && Math.abs(now - instant(last.start?.slice(0, 16))) >= HALF_AN_HOUR;
