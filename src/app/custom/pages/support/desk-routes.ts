import { Type } from '@angular/core';
import { Route, Routes } from '@angular/router';
import { routePath } from '@core/addresses';
import type { TicketDesk, Transaction } from './desk';

/**
 * The routes of a ticket desk. All desks share the same screens, and each gives them its own `TicketDesk`. That contains the
 * desk's whole search, so it is loaded together with a screen and not with these routes.
 */
export function deskRoutes(addresses: Record<Transaction, string>, loadDesk: () => Promise<TicketDesk>): Routes {
  const page = (address: string, loadScreen: () => Promise<Type<unknown>>): Route => ({
    path: routePath(address),
    loadChildren: async () => {
      const [component, desk, { TICKET_DESK }, { SupportService }] = await Promise.all([
        loadScreen(),
        loadDesk(),
        import('./desk'),
        import('./support.service'),
      ]);
      return [{ path: '', component, providers: [{ provide: TICKET_DESK, useValue: desk }, SupportService] }];
    },
  });
  return [
    page(addresses.create, () =>
      import('./create-page/support-create.component').then((m) => m.SupportCreateComponent),
    ),
    page(addresses.display, () =>
      import('./list-page/support-display.component').then((m) => m.SupportDisplayComponent),
    ),
    page(addresses.change, () => import('./list-page/support-change.component').then((m) => m.SupportChangeComponent)),
  ];
}
