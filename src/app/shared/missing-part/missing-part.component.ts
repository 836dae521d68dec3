import { afterNextRender, ChangeDetectionStrategy, Component } from '@angular/core';
import { fileIsMissing } from '@core/startup/missing-files';
import { TranslatePipe } from '@core/texts/translate.pipe';

/** Replaces a part of the page whose code couldn't be loaded. Use it in the `@error` block of a `@defer`. */
@Component({
  selector: 'missing-part',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'd-block text-danger' },
  template: `{{ 'APP.MESSAGES.PART_MISSING' | translate }}`,
})
export class MissingPartComponent {
  constructor() {
    afterNextRender(() => fileIsMissing.set(true));
  }
}
