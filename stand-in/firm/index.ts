/** The sample firm that all areas share: who works there, for whom, and when. All names are invented. */
export * from './calendar';
export * from './customers';
export * from './employees';
export * from './people';
export * from './structure';
export * from './tax-numbers';
