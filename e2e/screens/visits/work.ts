import type { Visit } from '../visit';

export const work: Visit[] = [];
