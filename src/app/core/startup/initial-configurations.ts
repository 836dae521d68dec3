import { Answer } from '../backend/answer';
import { local } from '../storage/storage';

/** A setting of the backend that the sign-in screen needs before the user has signed in. */
export interface InitialConfiguration {
  Value: string;
  DefaultValue: string | null;
}

/** The value of a setting: true for "Y", false for "N", any other text as it is; undefined if the setting is missing. */
export function getConfiguration(
  rows: readonly InitialConfiguration[] | null | undefined,
  name: string,
): string | boolean | null | undefined {
  const value = rows?.find(({ Value }) => Value === name)?.DefaultValue;
  if (value === 'Y') return true;
  return value === 'N' ? false : value;
}

/** The backend's initial configurations, which were stored when the portal started. */
export const storedConfigurations = (): InitialConfiguration[] | null =>
  local.json<Answer<InitialConfiguration[]>>('resConfigurations')?.value ?? null;
