/** The keys that environment.json should contain. Missing ones are reported in this order. */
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

/** The keys that are missing. One with an empty value isn't missing. */
export function missingKeys(values: EnvironmentValues): string[] {
  return environmentKeys.filter((key) => values[key] === undefined);
}
