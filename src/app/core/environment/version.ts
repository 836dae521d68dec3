import { version } from '../../../../package.json';

/** Version of this build. */
export const APP_VERSION: string = version;
