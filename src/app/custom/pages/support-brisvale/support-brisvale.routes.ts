import { deskRoutes } from '../support/desk-routes';
import { brisvaleDesk } from './brisvale-desk';

export const routes = deskRoutes(brisvaleDesk);
