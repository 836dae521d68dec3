import { inject, Injectable } from '@angular/core';
import { EMPTY, Observable } from 'rxjs';
import { AppEnvService } from '../environment/app-env.service';
import { local } from '../storage/storage';
import { Answer } from './answer';
import { HttpClientService } from './http-client.service';
import { bare, chosen, filter, given, text } from './query';
import { Read } from './read';

export interface ConnectionFilter {
  from?: string | null;
  to?: string | null;
  /** Type of device: "C" computer, "S" phone, "T" tablet. */
  deviceType?: string | null;
  /** "Y" for connections from the phone app, "N" for those from browsers. */
  isApp?: string | null;
  manager?: string | null;
  subordinate?: string | null;
}

export interface UserHistoryPosition {
  ZVX_Latitude: string | null;
  ZVX_Longitude: string | null;
  /** Postal address of the position. */
  ZVX_IPLocation: string | null;
  Created: string;
  ZVX_DeviceType: string | null;
  ZVX_IsApp: string | boolean | null;
  ZVX_IP: string | null;
  /** Accuracy of the position in metres; 0 if it wasn't measured. */
  ZVX_Accuracy: number | null;
}

export type UserHistory = { Users?: { Name?: string | null; Positions?: UserHistoryPosition[] | null }[] | null }[];

export const getUserHistory = (asked: ConnectionFilter): Read<UserHistory> => ({
  entity: 'UserHistoricService',
  system: 'ZV',
  timeout: 120_000,
  query: filter(
    bare('Created_From', asked.from, given),
    bare('Created_To', asked.to, given),
    text('ZVX_DeviceType', asked.deviceType, given),
    text('ZVX_IsApp', asked.isApp, chosen),
    text('Manager', asked.manager, chosen),
    text('Subordinate', asked.subordinate, chosen),
  ),
});

export interface Connection {
  ip: string;
  location: string;
  latitude: number;
  longitude: number;
  isApp: boolean;
  accuracy?: number | null;
}

/**
 * Records and looks up from where users connect. The outside services that tell an IP address or a postal address are
 * configured in environment.json; without them no request is made.
 */
@Injectable({ providedIn: 'root' })
export class ConnectionHistory {
  private readonly http = inject(HttpClientService);
  private readonly env = inject(AppEnvService);

  sendUserHistory({ ip, location, latitude, longitude, isApp, accuracy }: Connection): Observable<Answer> {
    const body = {
      ZVX_IP: ip,
      ZVX_IPLocation: location,
      ZVX_DeviceType: local.get('UserDeviceType'),
      ZVX_Latitude: String(latitude),
      ZVX_Longitude: String(longitude),
      ZVX_IsApp: isApp,
      ZVX_Accuracy: accuracy || 0,
    };
    return this.http.odataPost('ZVX_ConnectionHistory', body, { system: 'ZV' });
  }

  /** Asks an outside service for this device's public IP address. */
  getIp(): Observable<{ ip: string }> {
    const address = this.env.setting('ip_echo_url');
    return address ? this.http.get(address) : EMPTY;
  }

  /** Asks an outside service for the postal address of a position. It is the `formatted_address` of the first result. */
  getIpLocation(latitude: number, longitude: number): Observable<{ results: { formatted_address: string }[] }> {
    const address = this.env.setting('geocoding_url');
    const key = encodeURIComponent(this.env.setting('geocoding_key'));
    return address ? this.http.get(`${address}?latlng=${latitude},${longitude}&sensor=true&key=${key}`) : EMPTY;
  }
}
