import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';

/** Tells the bell and the inbox about each other's decisions, also when the screen where one was made has been left since. */
@Injectable({ providedIn: 'root' })
export class Decisions {
  /** Emits the ids of activities that were decided. */
  readonly accepted = new Subject<number>();
}
