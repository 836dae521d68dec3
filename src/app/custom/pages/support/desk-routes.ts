import { Type } from '@angular/core';
import { Route, Routes } from '@angular/router';
import { routePath } from '@core/addresses';
import type { TicketDesk, Transaction } from './desk';

/**
 * The routes of a ticket desk. All desks share the same screens, and each gives them its own `TicketDesk`. That contains the
 * desk's whole search, so it is loaded together with a screen and not with these routes.
 */
export function deskRoutes(addresses: Record<Transaction, string>, loadDesk: () => Promise<TicketDesk>): Routes {
  const page = (mode: Transaction, loadScreen: () => Promise<Type<unknown>>): Route => ({
    path: routePath(addresses[mode]),
    loadChildren: async () => {
      const [component, desk, { PAGE_MODE, TICKET_DESK }, { SupportService }] = await Promise.all([
        loadScreen(),
        loadDesk(),
        import('./desk'),
        import('./support.service'),
      ]);
      const providers = [
        { provide: TICKET_DESK, useValue: desk },
        { provide: PAGE_MODE, useValue: mode },
        SupportService,
      ];
      return [{ path: '', component, providers }];
    },
  });
  const tickets = () => import('./list-page/tickets-page.component').then((m) => m.TicketsPageComponent);
  return [
    page('create', () => import('./form/new-ticket/new-ticket.component').then((m) => m.NewTicketComponent)),
    page('display', tickets),
    page('change', tickets),
  ];
}
