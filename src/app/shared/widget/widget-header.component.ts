import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Viewport } from '@core/platform/viewport.service';
import { TranslateAnyPipe, TranslatePipe } from '@core/texts/translate.pipe';
import { safeLink } from '@core/values/page';
import { HelpMarkComponent } from '../hint/help-mark.component';
import { WidgetDirective } from './widget.directive';

/**
 * The header line of a panel. Without inputs it heads a panel of filters. What is put inside it stands below the title, an
 * element marked `beforeTitle` at its left.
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
  /** The address of a help page, which opens beside the portal. */
  readonly helpLink = input<string | null>();
  /** The side of the help text. */
  readonly placement = input<string | null>();
  readonly close = input(false, { transform: booleanAttribute });

  protected readonly link = computed(() => safeLink(this.helpLink()));
}
