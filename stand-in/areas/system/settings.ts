import { type Area, staff } from '../../area';

/** The backend's own settings, each with a `Name` and a `Value`. Areas add theirs through `adds`. */
export const area: Area = { system: { AD_SysConfig: { read: staff } } };
