import { Read } from './read';

/**
 * A request as a reader sees it: "Certifications?$filter=EXAM_CODE eq 'LEAD'". A segment and a time-out stand behind it
 * where the read sets them: "Supports? [system, 180 s]".
 */
export function textOf({ entity, query = [], system, timeout }: Read): string {
  const settings = [system, timeout && `${timeout / 1000} s`].filter(Boolean).join(', ');
  return decodeURIComponent(`${entity}?${query.join('&')}`) + (settings && ` [${settings}]`);
}
