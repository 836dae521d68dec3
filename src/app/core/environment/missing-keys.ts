/** The keys of environment.json, in the order in which missing ones are reported. */
const environmentKeys = [
  'title',
  'description',
  'client',
  'password',
  'api_url',
  'access_url',
  'source_system',
  'timeout',
  'api_key',
  'auth_domain',
  'database_url',
  'storage_bucket',
  'messaging_sender_id',
  'analytics_id',
  'more_info_url',
] as const;

export type EnvironmentValues = Record<string, string | null | undefined>;

/** A key that is present but empty is not missing. */
export function missingKeys(values: EnvironmentValues): string[] {
  return environmentKeys.filter((key) => values[key] === undefined);
}
