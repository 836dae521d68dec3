import { Read } from './read';

/** A request as a reader sees it: "Certifications?$filter=EXAM_CODE eq 'LEAD'". */
export const textOf = ({ entity, query = [] }: Read): string => decodeURIComponent(`${entity}?${query.join('&')}`);
