import { Read } from './read';

/**
 * For unit tests: a request as readable text, such as "Certifications?$filter=EXAM_CODE eq 'LEAD'". If the request sets a
 * system or a time-out, they follow in brackets: "Supports? [system, 180 s]".
 */
export function textOf({ entity, query = [], system, timeout }: Read): string {
  const settings = [system, timeout && `${timeout / 1000} s`].filter(Boolean).join(', ');
  return decodeURIComponent(`${entity}?${query.join('&')}`) + (settings && ` [${settings}]`);
}
