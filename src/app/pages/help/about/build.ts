/** Time of the build, which `npm run build` inserts into the code. It doesn't exist during development. */
declare const BUILT_AT: string | undefined;

export const builtAt = typeof BUILT_AT === 'undefined' ? new Date() : new Date(BUILT_AT);
