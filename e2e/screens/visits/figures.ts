import type { Visit } from '../visit';

export const figures: Visit[] = [];
