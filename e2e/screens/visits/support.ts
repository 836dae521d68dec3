/*
 * For each support desk, makes four visits: a blank form, the list, a ticket from the list, and a
 * ticket in process that accepts posts. The desk supplies its name and the three addresses.
 */
import type { Page } from '@playwright/test';
import { statuses } from '../../../stand-in/tickets';
import type { Portal } from '../../helpers/portal';
import { desks } from '../../tickets/steps';
import { openRow, ROW } from '../steps';
import type { Visit } from '../visit';

/** Opens a ticket that is being worked on, because posts can be added to those. */
const openInProcess = (page: Page, { language }: Portal) =>
  page.locator(ROW).filter({ hasText: statuses['E0002'][language] }).first().press('Enter');

/**
 * The blank form counts as shown once a select has a second option, so a select with a lone first
 * entry isn't enough.
 */
export const support = desks.flatMap(({ name, create, display, change }): Visit[] => [
  { name: `support ${name} new`, route: create, shows: 'csform select:has(option:nth-child(2))' },
  { name: `support ${name} list`, route: display, shows: ROW },
  { name: `support ${name} ticket`, route: display, fill: openRow, shows: 'csform tes-timeline .server-text' },
  {
    name: `support ${name} change`,
    route: change,
    who: name === 'Brisvale' ? 'brisvale' : 'consultant',
    fill: openInProcess,
    shows: '#post',
  },
]);
