import { inject, Injectable } from '@angular/core';
import { Title } from '@angular/platform-browser';
import { local } from '../storage/storage';
import { EnvironmentValues, missingKeys } from './missing-keys';

const DEFAULT_TIMEOUT = 30000;
const DEFAULT_DATABASE = 'DUZ_ODE_ZU01';

/** The values of environment.json. Every visitor can read that file: it holds no secret of the firm. */
@Injectable({ providedIn: 'root' })
export class AppEnvService {
  private readonly title = inject(Title);
  private values: EnvironmentValues | null = null;

  constructor() {
    local.remove('showMissingParameterMessage');
  }

  setConfiguration(values: EnvironmentValues): void {
    this.values = values;
    const missing = missingKeys(values);
    if (missing.length) local.setJson('showMissingParameterMessage', missing);
    this.title.setTitle(this.APP_TITLE);
  }

  /** False when environment.json could not be read: then there is no server to talk to. */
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
  /** Sent as a header whenever the file has the key, also when it is empty. */
  get APP_SOURCE_SYSTEM(): string | null | undefined {
    return this.values?.['source_system'];
  }
  /** Milliseconds. A missing or unreadable value would let every call fail at once, so it counts as the default. */
  get APP_TIMEOUT(): number {
    const timeout = Number.parseInt(this.setting('timeout'), 10);
    return timeout > 0 ? timeout : DEFAULT_TIMEOUT;
  }
  /** The database whose people the connection history and the time-clock report ask for. */
  get FILTER_DATABASE(): string {
    return this.setting('filter_database') || DEFAULT_DATABASE;
  }

  /** Any key of the file, the optional ones included; the empty text when it is not there. */
  setting(key: string): string {
    return this.values?.[key] ?? '';
  }
}
