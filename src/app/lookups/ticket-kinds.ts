/*
 * Maps the kind numbers 1 to 10 of ticket rows to an icon and the key of a text in the
 * dictionaries.
 */
import type { TextKey } from '@core/texts/dictionaries';

const KIND = 'REPORT.OUTSOURCING.AGING.TICKET_DESC';

/** The kinds of tickets, by the number in the backend's rows. */
const kinds: Record<number, { icon: string; text: TextKey }> = {
  1: { icon: 'fa-lightbulb', text: `${KIND}.IMP_REQUEST` },
  2: { icon: 'fa-wrench', text: `${KIND}.SERV_REQUEST` },
  3: { icon: 'fa-info', text: `${KIND}.INFO_REQUEST` },
  4: { icon: 'fa-tasks', text: `${KIND}.REQUEST` },
  5: { icon: 'fa-life-ring', text: `${KIND}.ENT_SUPPORT` },
  6: { icon: 'fa-bug', text: `${KIND}.INCIDENTS` },
  7: { icon: 'fa-umbrella', text: `${KIND}.GUARANTEE` },
  8: { icon: 'fa-medkit', text: `${KIND}.PROBLEM` },
  9: { icon: 'fa-building', text: `${KIND}.PROJECT` },
  10: { icon: 'fa-paw', text: `${KIND}.QXR` },
};

/**
 * Gives undefined for a number without an entry: 6 yields "fa-bug", but 11 yields nothing, so
 * `kindCell` then has no icon and returns null.
 */
export const ticketKind = (number: number): { icon: string; text: TextKey } | undefined => kinds[number];
