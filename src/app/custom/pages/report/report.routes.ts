import { Routes } from '@angular/router';
import { routes as contracts } from './contracts/contracts.routes';
import { routes as finance } from './finance/finance.routes';
import { routes as hours } from './hours/hours.routes';
import { routes as people } from './people/people.routes';
import { routes as sales } from './sales/sales.routes';
import { routes as tickets } from './tickets/tickets.routes';

/** Each subject lists its own reports, and each report is a chunk of its own. */
export const routes: Routes = [...tickets, ...contracts, ...hours, ...people, ...finance, ...sales];
