import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Viewport } from '@core/platform/viewport.service';
import { TranslateAnyPipe, TranslatePipe } from '@core/texts/translate.pipe';
import { safeLink } from '@core/values/page';
import { HelpMarkComponent } from '../hint/help-mark.component';
import { WidgetDirective } from './widget.directive';

/**
 * The header of a panel; without inputs, that of a filter panel. Its content is shown below the title; an element marked
 * `beforeTitle` to the left of it.
 */
@Component({
  selector: 'tes-header',
  imports: [HelpMarkComponent, TranslateAnyPipe, TranslatePipe],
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
  /** Address of a help page, which opens in a new window. */
  readonly helpLink = input<string | null>();
  /** The side on which the help text opens. */
  readonly placement = input<string | null>();
  readonly close = input(false, { transform: booleanAttribute });

  protected readonly link = computed(() => safeLink(this.helpLink()));
}
