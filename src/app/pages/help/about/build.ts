/** Written into the page code by `npm run build`; while developing there is none. */
declare const BUILT_AT: string | undefined;

export const builtAt = typeof BUILT_AT === 'undefined' ? new Date() : new Date(BUILT_AT);
