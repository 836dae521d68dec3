import { booleanAttribute, ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { Viewport } from '@core/platform/viewport.service';
import { TranslateAnyPipe, TranslatePipe } from '@core/texts/translate.pipe';
import { HintDirective } from '../hint/hint.directive';
import { WidgetDirective } from './widget.directive';

/** The header line of a panel. Without inputs it heads a panel of filters. */
@Component({
  selector: 'tes-header',
  imports: [HintDirective, TranslateAnyPipe, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[attr.title]': 'null' },
  templateUrl: './widget-header.component.html',
  styleUrl: './widget-header.component.scss',
})
export class WidgetHeaderComponent {
  protected readonly panel = inject(WidgetDirective, { optional: true });
  protected readonly side = inject(Viewport).placement;

  readonly title = input<string | null>();
  readonly help = input<string | null>();
  /** The side of the help text. */
  readonly placement = input<string | null>();
  readonly close = input(false, { transform: booleanAttribute });
}
