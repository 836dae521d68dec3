import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TextKey } from '@core/texts/dictionaries';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { HintDirective } from './hint.directive';

/**
 * A question mark that opens a help text, in the colour of the surrounding text. Clicking it doesn't trigger the card or row
 * around it.
 */
@Component({
  selector: 'help-mark',
  imports: [HintDirective, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '(click)': '$event.stopPropagation()' },
  template: `
    <button
      type="button"
      class="btn btn-icon text-reset"
      hintOnly
      [tesHint]="text()"
      [hintTitle]="caption() | translate"
      [placement]="placement()"
      [attr.aria-label]="caption() | translate"
    >
      <i class="fas fa-question fa-xs" aria-hidden="true"></i>
    </button>
  `,
})
export class HelpMarkComponent {
  readonly text = input.required<string>();
  readonly caption = input<TextKey>('APP.INFO');
  readonly placement = input('auto');
}
