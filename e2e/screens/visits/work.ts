/*
 * Joins the visits of four areas into one list, area by area.
 */
import { administration } from './administration';
import { around } from './around';
import { requests } from './requests';
import { support } from './support';

export const work = [...around, ...support, ...requests, ...administration];
