import { Directive, input } from '@angular/core';
import { Colour } from './monitor-reads';

/** Gives an element one of the backend's colours. Without one it keeps the plain look of a panel. */
@Directive({
  selector: '[painted]',
  host: {
    '[style.background-color]': "painted()?.ZV_ColorHexa ?? 'var(--zv-surface)'",
    '[style.color]': "painted()?.ZV_ColorHexaFont ?? 'var(--zv-text)'",
  },
})
export class PaintedDirective {
  readonly painted = input.required<Colour | null | undefined>();
}
