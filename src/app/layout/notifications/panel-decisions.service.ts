import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';

/** Tells the inbox, which may be open behind the bell's panel, what was decided in that panel. */
@Injectable({ providedIn: 'root' })
export class PanelDecisions {
  /** Ids of workflow activities. */
  readonly accepted = new Subject<number>();
}
