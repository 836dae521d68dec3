import { afterNextRender, ChangeDetectionStrategy, Component } from '@angular/core';
import { fileIsMissing } from '@core/startup/missing-files';
import { TranslatePipe } from '@core/texts/translate.pipe';

/** Stands in the `@error` block of a `@defer`, in place of what could not be fetched. */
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
