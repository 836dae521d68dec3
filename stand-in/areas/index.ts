import type { Area } from '../area';
import { system } from './system';

/** All areas, a line each. */
export const areas: Record<string, Area> = {
  system,
};
