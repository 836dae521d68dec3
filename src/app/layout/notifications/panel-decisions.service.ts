import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';

/** Tells the inbox about decisions made in the bell's panel, as the inbox may be open behind it. */
@Injectable({ providedIn: 'root' })
export class PanelDecisions {
  /** Emits the ids of activities that were decided. */
  readonly accepted = new Subject<number>();
}
