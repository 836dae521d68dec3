/*
 * Maps this desk's three addresses to the shared screens; a dynamic import defers loading the
 * desk.
 */
import { ADDRESS } from '@core/addresses';
import { deskRoutes } from '../support/desk-routes';

export const routes = deskRoutes(
  {
    create: ADDRESS.brisvaleTicketCreate,
    display: ADDRESS.brisvaleTicketDisplay,
    change: ADDRESS.brisvaleTicketChange,
  },
  () => import('./brisvale-desk').then((m) => m.brisvaleDesk),
);
