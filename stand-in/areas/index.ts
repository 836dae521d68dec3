import type { Area } from '../area';
import { administration } from './administration';
import { firm } from './firm';
import { reports } from './reports';
import { requests } from './requests';
import { system } from './system';
import { tickets } from './tickets';

/** All areas, a line each. */
export const areas: Record<string, Area> = {
  system,
  firm,
  tickets,
  requests,
  reports,
  administration,
};
