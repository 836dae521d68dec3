import { booleanAttribute, ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { TranslateAnyPipe } from '@core/texts/translate.pipe';
import { HintDirective } from '../hint/hint.directive';

/**
 * An on/off switch. It always shows `checked` and only emits what the user wants. So the screen decides whether it moves at
 * once, and back if the change is refused, or only after the change was stored:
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
  /** Name for screen readers: the key of a text, or the text itself. */
  readonly label = input.required<string>();
  readonly checked = input(false, { transform: booleanAttribute });
  /** Prevents switching. Unlike a disabled button, it can have the focus and show a help text. */
  readonly locked = input(false, { transform: booleanAttribute });
  /** A help text that opens on hover, tap or keyboard focus. */
  readonly hint = input('');
  readonly id = input<string | null>();
  /** Emits the state that the user wants. */
  readonly switched = output<boolean>();

  protected clicked(event: Event): void {
    // The row around the switch may react to clicks too.
    event.stopPropagation();
    if (!this.locked()) this.switched.emit(!this.checked());
  }
}
