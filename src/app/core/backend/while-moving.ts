import { HttpEvent, HttpEventType } from '@angular/common/http';
import { concat, interval, map, of, OperatorFunction, switchMap, take } from 'rxjs';

/** How much of a request body a device may hold back after it has reported all of it as sent, in bytes. */
const HELD_BACK = 1_500_000;
/** A slow line: 400 kbit/s, in bytes per second. */
const SLOW_LINE = 50_000;

/**
 * Repeats the last progress event of an upload each second, for as long as a slow line needs for what the device still holds.
 * Otherwise a time-out that restarts with each event would end uploads that are still on their way.
 */
export const whileMoving = <T>(): OperatorFunction<HttpEvent<T>, HttpEvent<T>> =>
  switchMap((event) => {
    if (event.type !== HttpEventType.UploadProgress || event.loaded !== event.total) return of(event);
    const seconds = Math.floor(Math.min(event.loaded, HELD_BACK) / SLOW_LINE);
    return concat(
      of(event),
      interval(1000).pipe(
        take(seconds),
        map(() => event),
      ),
    );
  });
