import { version } from '../../../../package.json';

/** The build's version text. */
export const APP_VERSION: string = version;
