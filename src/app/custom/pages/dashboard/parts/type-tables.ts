/*
 * Builds the column settings for tables with one row per ticket type: its count, the figure
 * reached, the goal and a bar for the performance. Both exported tables share one column layout
 * and differ in the captions of two columns and in how the reached figure is written. Rows arrive
 * already calculated, so nothing is worked out here but their text.
 */
import type { TextKey } from '@core/texts/dictionaries';
import { Translate } from '@core/texts/texts.service';
import { formatGrouped } from '@shared/format/numbers';
import { Place } from '@shared/table/table-column';
import { FigureSettings } from '@shared/table/table-settings';
import { BAR_WIDTH, verdictBar } from './columns';
import { Figure, PERFORMANCE_LIMITS, TEXT } from './figures';
import { TypeResult } from './ticket-types';

/** A table with one row for each type of ticket. */
const byType = (
  t: Translate,
  [reached, goal]: [TextKey, TextKey],
  written: (value: Figure, place: Place) => string,
): FigureSettings<TypeResult> => ({
  columns: [
    { text: ({ type }) => ({ icon: `fas fa-fw ${type.icon}`, text: t(type.title) }) },
    { caption: `${TEXT}.TICKET_TOTAL`, type: 'number', text: ({ tickets }) => formatGrouped(tickets) },
    { caption: reached, type: 'number', text: (row, place) => written(row.reached, place) },
    { caption: goal, type: 'number', text: (row) => formatGrouped(row.goal, { most: 0 }) },
    {
      caption: `${TEXT}.PERFORMANCE`,
      width: BAR_WIDTH,
      text: ({ performance }) => verdictBar(performance, PERFORMANCE_LIMITS, 0),
    },
  ],
});

export const slaTable = (t: Translate) =>
  byType(t, [`${TEXT}.TICKET_INSIDE_SLA`, `${TEXT}.SLA_GOAL`], (value) => formatGrouped(value, { most: 1 }));

/**
 * The figure keeps at least one decimal. A card stops there for want of room, while other places
 * show up to three.
 */
export const productivityTable = (t: Translate) =>
  byType(t, [`${TEXT}.PRODUCTIVITY`, `${TEXT}.PROD_GOAL`], (value, place) =>
    formatGrouped(value, { least: 1, most: place === 'card' ? 1 : 3 }),
  );
