/*
 * Makes the tickets that the gallery's lists show, together with the columns for them. Every value
 * is computed from the ticket's index, without chance or today's date, so a page shows the same
 * rows each time. The columns name the fields of a ticket and take their fixed captions from
 * said().
 */
import { CellPart } from '@shared/table/cell';
import { Column } from '@shared/table/table-column';

/** Made-up tickets for the pages of the lists. */
export interface Ticket {
  Number: number;
  Subject: string;
  Customer: string;
  Status: string;
  State: readonly CellPart[];
  Opened: string;
  Hours: number | null;
  Cost: number;
  Consultant: string;
}

const subjects = [
  'Invoice is not printed',
  'Access to the stock report',
  'Posting fails after the update of the tax tables',
];
const customers = ['Aurora Foods', 'Boreal Textiles', 'Campo Verde', 'Delta Logistics'];
const states: CellPart[] = [
  { icon: 'fas fa-circle', class: 'green-icon', title: 'Solved' },
  { icon: 'fas fa-circle', class: 'red-icon', title: 'Late' },
];

/**
 * Ticket 1 is number 70001 of Delta Logistics, late, opened on 2026-02-07 (day 38 of January rolls
 * over), with 6.5 hours and a cost of 791.9. Gaps are built in: every 11th ticket has an empty
 * date and every 5th has null hours, both from ticket 0 on.
 */
export function tickets(count: number): Ticket[] {
  return Array.from({ length: count }, (_, i) => {
    const opened = i % 11 ? new Date(Date.UTC(2026, 0, 1 + ((i * 37) % 300))) : null;
    const cost = ((i * 7919) % 100_000) / 10;
    return {
      Number: 70_000 + i,
      Subject: subjects[i % subjects.length],
      Customer: customers[(i * 3) % customers.length],
      Status: i % 4 ? 'Open' : 'Closed',
      State: [states[i % 2]],
      Opened: opened?.toISOString().slice(0, 10) ?? '',
      Hours: i % 5 ? ((i * 13) % 90) / 2 : null,
      Cost: cost,
      Consultant: ['Ana Prado', 'Bruno Reis', 'Carla Nunes'][i % 3],
    };
  });
}

/** Captions of the gallery are in no dictionary. */
export const said = (text: string) => () => text;

/**
 * The order matters: other pages pick columns from here by position.
 */
export const ticketColumns: Column<Ticket>[] = [
  { caption: said('Ticket'), field: 'Number', class: 'bold-cell' },
  { field: 'State' },
  { caption: said('Subject'), field: 'Subject' },
  { caption: said('Customer'), field: 'Customer' },
  { caption: said('Opened on'), field: 'Opened', type: 'date', relative: false },
  { caption: said('Hours'), field: 'Hours', type: 'number' },
  { caption: said('Cost'), field: 'Cost', type: 'money' },
  { caption: said('Consultant'), field: 'Consultant', optional: true },
  { caption: said('Status'), field: 'Status', optional: true },
];
