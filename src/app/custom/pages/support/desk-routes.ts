import { Routes } from '@angular/router';
import { TICKET_DESK, TicketDesk } from './desk';
import { SupportService } from './support.service';

/** The screens of a ticket desk: the same for all desks, each with its own record. */
export const deskRoutes = (desk: TicketDesk): Routes => [
  {
    path: '',
    providers: [{ provide: TICKET_DESK, useValue: desk }, SupportService],
    children: [
      {
        path: desk.pages.create.route,
        loadComponent: () => import('./create-page/support-create.component').then((m) => m.SupportCreateComponent),
      },
      {
        path: desk.pages.display.route,
        loadComponent: () => import('./list-page/support-display.component').then((m) => m.SupportDisplayComponent),
      },
      {
        path: desk.pages.change.route,
        loadComponent: () => import('./list-page/support-change.component').then((m) => m.SupportChangeComponent),
      },
    ],
  },
];
