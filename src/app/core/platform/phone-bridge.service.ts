import { Injectable } from '@angular/core';
import { local } from '../storage/storage';
import { isPhoneApp } from './device';

/** A push message as the phone hands it over. */
export interface PhoneMessage {
  title: string;
  message: string;
  /** Of the message: "Workflow", "Chat" … A chat message may come without one. */
  type?: string;
  id?: string;
  /** It arrived while the app was in front, and the phone showed nothing; else the user has tapped it. */
  foreground: boolean;
}

export interface PhonePush {
  /** The registration token by which the backend reaches this phone. */
  registered(token: string): void;
  received(message: PhoneMessage): void;
  failed(error: unknown): void;
}

/**
 * All that the portal uses of the phone app. The app hangs it on the window as `phoneApp` before it signals
 * "deviceready" on the document; how it reaches the phone's plugins is its own affair.
 */
export interface PhoneApp {
  hideSplashScreen(): void;
  /** iOS only: a bar above the page, not over it. */
  showStatusBar(look: { textColor: 'dark'; background: string }): void;
  createShortcut(title: string): void;
  startPush(settings: Record<string, string | boolean>, push: PhonePush): void;
  /** Where downloaded files belong. */
  documentsFolder: string;
  storageFolder: string;
  /** Replaces a file of that name. */
  writeFile(folder: string, name: string, content: Blob): Promise<void>;
}

declare global {
  interface Window {
    phoneApp?: PhoneApp;
  }
}

/** The phone app around the pages. In a browser there is none. */
@Injectable({ providedIn: 'root' })
export class PhoneBridge {
  readonly available = isPhoneApp();

  /** Writes a file into the folder for downloads. */
  async writeFile(name: string, file: Blob): Promise<void> {
    const folder = local.text('filePath');
    if (!window.phoneApp || !folder) throw new Error('The phone app offers no folder for files');
    await window.phoneApp.writeFile(folder, name, file);
  }
}
