import { CellPart } from '@shared/table/cell';
import { TableColumn } from '@shared/table/table-column';

/** Made-up tickets for the pages of the lists. */
export interface Ticket {
  Number: number;
  Subject: string;
  Customer: string;
  Status: string;
  State: readonly CellPart[];
  Opened: string;
  Opened_Timestamp: number | '-';
  Hours: number | null;
  Cost: string;
  Cost_Value: number;
  Consultant: string;
  checked?: boolean;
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
const money = new Intl.NumberFormat('en-US', { style: 'currency', currency: 'BRL' });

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
      Opened_Timestamp: opened?.getTime() ?? '-',
      Hours: i % 5 ? ((i * 13) % 90) / 2 : null,
      Cost: money.format(cost),
      Cost_Value: cost,
      Consultant: ['Ana Prado', 'Bruno Reis', 'Carla Nunes'][i % 3],
    };
  });
}

export const ticketColumns: TableColumn[] = [
  { Name: 'Ticket', Property: 'Number', Class: 'bold-cell' },
  { Name: '', Property: 'State', Width: 40 },
  { Name: 'Subject', Property: 'Subject' },
  { Name: 'Customer', Property: 'Customer' },
  { Name: 'Opened on', Property: 'Opened', Type: 'date' },
  { Name: 'Hours', Property: 'Hours', Type: 'number' },
  { Name: 'Cost', Property: 'Cost', OriginalProperty: 'Cost_Value', Type: 'number' },
  { Name: 'Consultant', Property: 'Consultant', Optional: true },
  { Name: 'Status', Property: 'Status', Optional: true },
];
