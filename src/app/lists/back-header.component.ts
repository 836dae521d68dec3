import { afterNextRender, ChangeDetectionStrategy, Component, output } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { manualFocus } from '@core/values/page';

/** The line above a record that stands in place of its list: the way back, and the title inside. */
@Component({
  selector: 'back-header',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button
      type="button"
      class="btn btn-secondary btn-sm"
      [attr.aria-label]="'APP.BACK' | translate"
      (click)="back.emit()"
    >
      <i class="fas fa-angle-left" aria-hidden="true"></i>
    </button>
    <ng-content />
    <h2 id="record-title"><ng-content select="[title]" /></h2>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--zv-space-3);
      margin-bottom: var(--zv-space-3);
    }

    h2 {
      margin: 0;
    }
  `,
})
export class BackHeaderComponent {
  readonly back = output<void>();

  constructor() {
    // Readers and keys go on where the record begins.
    afterNextRender(() => manualFocus('record-title'));
  }
}
