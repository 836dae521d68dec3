import { Answer } from '../backend/answer';
import { local } from '../storage/storage';

/** A setting of the backend that the sign-in screen needs before anybody is signed in. */
export interface InitialConfiguration {
  Value: string;
  DefaultValue: string | null;
}

/** "Y" reads as true, "N" as false, any other text as it stands; undefined when there is no such row. */
export function getConfiguration(
  rows: readonly InitialConfiguration[] | null | undefined,
  name: string,
): string | boolean | null | undefined {
  const value = rows?.find(({ Value }) => Value === name)?.DefaultValue;
  if (value === 'Y') return true;
  return value === 'N' ? false : value;
}

/** The backend's initial configurations, as the start-up has stored them. */
export const storedConfigurations = (): InitialConfiguration[] | null =>
  local.json<Answer<InitialConfiguration[]>>('resConfigurations')?.value ?? null;
