import { Injectable } from '@angular/core';
import { local } from '../storage/storage';
import { isIos, isPhoneApp } from './device';

/** A push message as the phone hands it over. */
export interface PhoneMessage {
  title: string;
  message: string;
  /** Kind of the message: "Workflow", "Chat" … A chat message may come without one. */
  type?: string;
  id?: string;
  /**
   * True when the message arrived while the app was in front, so that the phone showed nothing; false when the user has tapped
   * it.
   */
  foreground: boolean;
}

export interface PhonePush {
  /** The registration token by which the backend reaches this phone. */
  registered(token: string): void;
  received(message: PhoneMessage): void;
  failed(error: unknown): void;
}

/** Where files come from on an Android phone, whose web view has no file dialog of its own. */
export interface PhoneMedia {
  /** Asks for a permission by its Android name, such as "android.permission.CAMERA". */
  hasPermission(name: string): Promise<boolean>;
  /** Asks the user; false when he refuses. */
  requestPermissions(names: string[]): Promise<boolean>;
  /** JPEG data in base64, turned upright; quality in percent. */
  takePicture(quality: number): Promise<string>;
  recordVideo(): Promise<File>;
  /** Any file of the device's library. Fails with the `code` 1 when it is not there any more. */
  pickFile(): Promise<File>;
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
  /** The phone's folder for downloaded files. */
  documentsFolder: string;
  storageFolder: string;
  /** Replaces a file of that name. */
  writeFile(folder: string, name: string, content: Blob): Promise<void>;
  /** On Android only. */
  media?: PhoneMedia;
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

  /** Absent wherever the browser's own file dialog works. */
  get media(): PhoneMedia | undefined {
    return isPhoneApp() && !isIos() ? window.phoneApp?.media : undefined;
  }

  /** Writes a file into the folder for downloads. */
  async writeFile(name: string, file: Blob): Promise<void> {
    const folder = local.text('filePath');
    if (!window.phoneApp || !folder) throw new Error('The phone app offers no folder for files');
    await window.phoneApp.writeFile(folder, name, file);
  }
}
