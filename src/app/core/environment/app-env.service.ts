import { inject, Injectable } from '@angular/core';
import { Title } from '@angular/platform-browser';
import { local } from '../storage/storage';

const DEFAULT_TIMEOUT = 30000;
const DEFAULT_DATABASE = 'DUZ_ODE_ZU01';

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

/** The settings in environment.json. Every visitor can read that file, so it must not contain secrets. */
@Injectable({ providedIn: 'root' })
export class AppEnvService {
  private readonly title = inject(Title);
  private values: EnvironmentValues | null = null;

  constructor() {
    local.remove('showMissingParameterMessage');
  }

  setConfiguration(values: EnvironmentValues): void {
    this.values = values;
    // One with an empty value isn't missing.
    const missing = environmentKeys.filter((key) => values[key] === undefined);
    if (missing.length) local.setJson('showMissingParameterMessage', missing);
    this.title.setTitle(this.APP_TITLE);
  }

  /** False if environment.json couldn't be read. Then the address of the backend isn't known. */
  get configured(): boolean {
    return this.values !== null;
  }

  get APP_TITLE(): string {
    return this.setting('title');
  }
  get API_URL(): string {
    return this.setting('api_url');
  }
  get API_ACCESS_URL(): string {
    return this.setting('access_url');
  }
  get APP_CLIENT_ID(): string {
    return this.setting('client');
  }
  get APP_CLIENT_PASSWORD(): string {
    return this.setting('password');
  }
  get APP_MORE_INFO_URL(): string {
    return this.setting('more_info_url');
  }
  /** Sent as a header if the file has this key, even if its value is empty. */
  get APP_SOURCE_SYSTEM(): string | null | undefined {
    return this.values?.['source_system'];
  }
  /**
   * Time-out of a request in milliseconds. If the value is missing or unreadable the default is used, because otherwise every
   * request would fail at once.
   */
  get APP_TIMEOUT(): number {
    const timeout = Number.parseInt(this.setting('timeout'), 10);
    return timeout > 0 ? timeout : DEFAULT_TIMEOUT;
  }
  /** Name of the database whose people the connection history and the time-clock report show. */
  get FILTER_DATABASE(): string {
    return this.setting('filter_database') || DEFAULT_DATABASE;
  }

  /** Any setting of the file, including optional ones; an empty text if it is missing. */
  setting(key: string): string {
    return this.values?.[key] ?? '';
  }
}
