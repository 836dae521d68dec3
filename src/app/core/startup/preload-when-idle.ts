import { Injectable } from '@angular/core';
import { PreloadingStrategy, Route } from '@angular/router';
import { catchError, EMPTY, from, Observable, switchMap } from 'rxjs';

/** Longer than any first screen takes to be drawn. */
const AT_LATEST = 2000;

/** Fetches all screens in the background, each when the page has nothing better to do. */
@Injectable({ providedIn: 'root' })
export class PreloadWhenIdle implements PreloadingStrategy {
  preload(_route: Route, load: () => Observable<unknown>): Observable<unknown> {
    // What could not be fetched now is fetched when its screen is opened.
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
