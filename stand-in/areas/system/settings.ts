import { type Area, staff } from '../../area';

/** The backend's own settings, each a `Name` and a `Value`; the areas add theirs. */
export const area: Area = { system: { AD_SysConfig: { read: staff } } };
