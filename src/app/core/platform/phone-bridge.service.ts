import { Injectable } from '@angular/core';
import { local } from '../storage/storage';
import { isIos, isPhoneApp } from './device';

/** A push message that the phone app passes on. */
export interface PhoneMessage {
  title: string;
  message: string;
  /** Kind of message, such as "Workflow" or "Chat". Chat messages may lack it. */
  type?: string;
  id?: string;
  /**
   * True if the message arrived while the app was in the foreground, so that the phone didn't show it; false if the user has
   * tapped it.
   */
  foreground: boolean;
}

export interface PhonePush {
  /** Called with the token by which the backend reaches this phone. */
  registered(token: string): void;
  received(message: PhoneMessage): void;
  failed(error: unknown): void;
}

/** Camera and file dialog of an Android phone, whose web view has no file dialog of its own. */
export interface PhoneMedia {
  /** Whether the app has a permission, by its Android name such as "android.permission.CAMERA". */
  hasPermission(name: string): Promise<boolean>;
  /** Asks the user for permissions; false if he refuses. */
  requestPermissions(names: string[]): Promise<boolean>;
  /** Takes a picture and returns it upright, as a JPEG in base64. The quality is in percent. */
  takePicture(quality: number): Promise<string>;
  recordVideo(): Promise<File>;
  /** Lets the user choose a file. The error has the `code` 1 if the file no longer exists. */
  pickFile(): Promise<File>;
}

/**
 * What the phone app offers to the portal. It must set `window.phoneApp` before it fires "deviceready" on the document. How it
 * implements this is up to the app.
 */
export interface PhoneApp {
  hideSplashScreen(): void;
  /** Shows the status bar above the page, not on top of it (iOS only). */
  showStatusBar(look: { textColor: 'dark'; background: string }): void;
  createShortcut(title: string): void;
  startPush(settings: Record<string, string | boolean>, push: PhonePush): void;
  /** The folder for downloaded files. */
  documentsFolder: string;
  storageFolder: string;
  /** Writes a file; replaces one with the same name. */
  writeFile(folder: string, name: string, content: Blob): Promise<void>;
  /** Only present on Android. */
  media?: PhoneMedia;
}

declare global {
  interface Window {
    phoneApp?: PhoneApp;
  }
}

/** Access to the phone app around the pages. In a browser there is none. */
@Injectable({ providedIn: 'root' })
export class PhoneBridge {
  readonly available = isPhoneApp();

  /** Undefined wherever the browser's own file dialog works. */
  get media(): PhoneMedia | undefined {
    return isPhoneApp() && !isIos() ? window.phoneApp?.media : undefined;
  }

  /** Saves a file in the phone's folder for downloads. */
  async writeFile(name: string, file: Blob): Promise<void> {
    const folder = local.text('filePath');
    if (!window.phoneApp || !folder) throw new Error('The phone app offers no folder for files');
    await window.phoneApp.writeFile(folder, name, file);
  }
}
