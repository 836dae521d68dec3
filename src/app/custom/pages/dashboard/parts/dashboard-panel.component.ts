import { booleanAttribute, ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { WidgetHeaderComponent } from '@shared/widget/widget-header.component';
import { WidgetDirective } from '@shared/widget/widget.directive';

/**
 * A panel of a `.panel-grid`, with its header: `<dashboard-panel class="half" title="KEY" help="KEY" close>…`. The class
 * "highlight" colours it. Next to a taller panel its content is centred vertically; only a table stays at the top.
 */
@Component({
  selector: 'dashboard-panel',
  imports: [WidgetHeaderComponent],
  hostDirectives: [WidgetDirective],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'region', '[attr.aria-label]': 'texts.lookup(title())', '[attr.title]': 'null' },
  template: `
    <tes-header [title]="title()" [help]="help()" [helpLink]="helpLink()" [close]="close()" placement="left" />
    <div class="widget-body"><ng-content /></div>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
    }

    .widget-body {
      flex: 1;
      align-content: center;
    }

    :host ::ng-deep > .widget-body:has(> tes-figures) {
      align-content: start;
    }

    :host(.highlight) {
      --zv-text-soft: var(--zv-surface);

      background: var(--zv-success);
      border-color: var(--zv-success);
      color: var(--zv-surface);
    }
  `,
})
export class DashboardPanelComponent {
  protected readonly texts = inject(TextsService);

  /** Title and help are translation keys or plain texts. */
  readonly title = input.required<string>();
  readonly help = input<string | null>();
  readonly helpLink = input<string | null>();
  readonly close = input(false, { transform: booleanAttribute });
}
