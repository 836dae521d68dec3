import { Injectable } from '@angular/core';
import { PreloadingStrategy, Route } from '@angular/router';
import { catchError, EMPTY, from, Observable, switchMap } from 'rxjs';

/** In milliseconds; longer than any first screen takes to appear. */
const AT_LATEST = 2000;

/** Loads the code of all screens in the background, whenever the browser is idle. */
@Injectable({ providedIn: 'root' })
export class PreloadWhenIdle implements PreloadingStrategy {
  preload(_route: Route, load: () => Observable<unknown>): Observable<unknown> {
    // If this fails, the code is loaded when its screen is opened.
    return from(idle()).pipe(
      switchMap(load),
      catchError(() => EMPTY),
    );
  }
}

const idle = () =>
  new Promise<void>((resolve) => {
    // Safari doesn't have requestIdleCallback.
    if ('requestIdleCallback' in window) requestIdleCallback(() => resolve(), { timeout: AT_LATEST });
    else setTimeout(resolve, AT_LATEST);
  });
