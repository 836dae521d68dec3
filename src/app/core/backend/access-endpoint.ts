import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { catchError, defer, finalize, Observable, throwError, timeout } from 'rxjs';
import { AppEnvService } from '../environment/app-env.service';
import { local } from '../storage/storage';
import { toFailure } from './failure';

export interface TokenResponse {
  access_token: string;
  refresh_token: string;
  token_type: string;
  expires_in: string | number;
  user_id: string | number;
  /** The endpoint can also refuse a sign-in with status 200 and these fields. */
  error?: string;
  error_description?: string;
  code?: string;
  moreInfo?: string;
}

/** Requests to the endpoint that grants and revokes tokens. It expects all parameters in the address, even the password. */
@Injectable({ providedIn: 'root' })
export class AccessEndpoint {
  private readonly http = inject(HttpClient);
  private readonly env = inject(AppEnvService);

  signIn(username: string, password: string, language: string): Observable<TokenResponse> {
    return this.grant({ username, password }, 'password', language);
  }

  refresh(token: string | null): Observable<TokenResponse> {
    const language = local.get('language') ?? 'en_US';
    return this.grant({ refresh_token: token }, 'refresh_token', language);
  }

  revoke(accessToken: string | null, refreshToken: string | null, language: string): Observable<unknown> {
    const token = [accessToken, refreshToken].map((part) => encodeURIComponent(String(part))).join(',');
    return this.post('/oauth2/v1/revoke', [`token=${token}`, ...this.client()], language);
  }

  private grant(values: Record<string, string | null>, type: string, language: string): Observable<TokenResponse> {
    const given = Object.entries(values).map(([name, value]) => `${name}=${encodeURIComponent(String(value))}`);
    return this.post('/oauth2/v1/token', [...given, ...this.client(), `grant_type=${type}`], language);
  }

  private client(): string[] {
    const { APP_CLIENT_ID, APP_CLIENT_PASSWORD } = this.env;
    return [
      `client_id=${encodeURIComponent(APP_CLIENT_ID)}`,
      `client_secret=${encodeURIComponent(APP_CLIENT_PASSWORD)}`,
    ];
  }

  private post<T>(path: string, parameters: string[], language: string): Observable<T> {
    const headers = {
      Accept: 'application/json',
      'Content-Type': 'application/x-www-form-urlencoded',
      Language: language,
    };
    return defer(() => {
      // Without a configuration the address would be relative, and the password would go to the server of these pages.
      if (!this.env.configured) return throwError(() => toFailure({}, path));
      return this.http.post<T>(`${this.env.API_ACCESS_URL}${path}?${parameters.join('&')}`, '', { headers }).pipe(
        catchError((error) => throwError(() => toFailure(error, path))),
        timeout({ first: this.env.APP_TIMEOUT, with: () => throwError(() => `TimeoutError#${path}`) }),
        finalize(() => performance.clearResourceTimings()),
      );
    });
  }
}
