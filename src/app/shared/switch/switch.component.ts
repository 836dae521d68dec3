import { booleanAttribute, ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { TranslateAnyPipe } from '@core/texts/translate.pipe';
import { HintDirective } from '../hint/hint.directive';

/**
 * On or off. It always shows `checked` and only tells what the user wishes, so the screen decides whether it moves at once
 * and goes back after a refusal, or only when the change is stored:
 *
 *     <tes-switch [label]="widget.Name" [checked]="widget.IsActive" (switched)="store(widget, $event)" />
 */
@Component({
  selector: 'tes-switch',
  imports: [HintDirective, TranslateAnyPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[attr.id]': 'null' },
  template: `
    <button
      type="button"
      role="switch"
      [attr.id]="id()"
      [attr.aria-label]="label() | translateAny"
      [attr.aria-checked]="checked()"
      [attr.aria-disabled]="locked() || null"
      [tesHint]="hint()"
      [hintTitle]="hint() && ('APP.INFO' | translateAny)"
      (click)="clicked($event)"
    ></button>
  `,
  styleUrl: './switch.component.scss',
})
export class SwitchComponent {
  /** Its name for screen readers: a key or a text. */
  readonly label = input.required<string>();
  readonly checked = input(false, { transform: booleanAttribute });
  /** It cannot be switched, but keeps the focus and can still show a help text. */
  readonly locked = input(false, { transform: booleanAttribute });
  /** A help text that opens on hover, tap or keyboard focus. */
  readonly hint = input('');
  readonly id = input<string | null>();
  /** The state that the user asks for. */
  readonly switched = output<boolean>();

  protected clicked(event: Event): void {
    // The row that it stands in may open or fold on a click.
    event.stopPropagation();
    if (!this.locked()) this.switched.emit(!this.checked());
  }
}
