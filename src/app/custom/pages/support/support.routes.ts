import { deskRoutes } from './desk-routes';
import { genericDesk } from './generic-desk';

export const routes = deskRoutes(genericDesk);
