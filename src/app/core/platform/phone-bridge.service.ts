import { Injectable } from '@angular/core';
import { isPhoneApp } from './device';

/** The plugins that the phone app hangs on the window. In a browser there are none, and nothing here does anything. */
@Injectable({ providedIn: 'root' })
export class PhoneBridge {
  readonly available = isPhoneApp();

  /** Writes a file into the folder for downloads. */
  writeFile(_name: string, _file: Blob): void {
    throw new Error('The phone app offers no file system');
  }
}
