import { Figure, TEXT } from './figures';

/**
 * The five types of tickets that the dashboards tell apart, in the order in which they are shown. `code` is the `icon` of a
 * ticket row, `member` the field in which a month's indicators hold the type.
 */
export const TICKET_TYPES = [
  { code: 6, member: 'Incidents', icon: 'fa-bug', title: `${TEXT}.INCIDENTS` },
  { code: 8, member: 'Problem', icon: 'fa-medkit', title: `${TEXT}.PROBLEM` },
  { code: 2, member: 'Service', icon: 'fa-ticket-alt', title: `${TEXT}.SERVICES` },
  { code: 3, member: 'Information', icon: 'fa-info', title: `${TEXT}.INFORMATIONS` },
  { code: 1, member: 'Improvements', icon: 'fa-tasks', title: `${TEXT}.IMPROVEMENTS` },
] as const;

export type TicketType = (typeof TICKET_TYPES)[number];

/** Per cent of the tickets that should be solved within the agreed time, unless a contract says otherwise. */
export const SLA_GOAL = 85;

/** How the tickets of one type did against a goal. */
export interface TypeResult {
  type: TicketType;
  tickets: number;
  reached: Figure;
  goal: number;
  /** What was reached, as a percentage of the goal. */
  performance: Figure;
}
