/*
 * Builds the desk's routes from its addresses, importing the desk itself only on demand.
 */
import { ADDRESS } from '@core/addresses';
import { deskRoutes } from './desk-routes';

export const routes = deskRoutes(
  { create: ADDRESS.ticketCreate, display: ADDRESS.ticketDisplay, change: ADDRESS.ticketChange },
  () => import('./generic-desk').then((m) => m.genericDesk),
);
