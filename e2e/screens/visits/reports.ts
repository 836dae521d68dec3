import type { Visit } from '../visit';

export const reports: Visit[] = [];
