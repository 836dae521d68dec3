import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { HintDirective } from '../hint/hint.directive';

/** An icon button beside the title of a screen, with a help text. */
@Component({
  selector: 'tes-title-icon',
  imports: [HintDirective, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button
      type="button"
      class="btn btn-icon"
      [tesHint]="text()"
      [hintTitle]="text() ? ('APP.INFO' | translate) : ''"
      [placement]="placement()"
      [attr.aria-label]="name() || text() || ('APP.INFO' | translate)"
      (click)="pressed.emit($event)"
    >
      <i class="{{ icon() }}" aria-hidden="true"></i>
    </button>
  `,
})
export class TitleIconComponent {
  readonly icon = input.required<string>();
  readonly text = input.required<string | null | undefined>();
  /** Name for screen readers, if there is no help text. */
  readonly name = input<string | null>();
  readonly placement = input.required<string>();
  readonly pressed = output<Event>();
}
