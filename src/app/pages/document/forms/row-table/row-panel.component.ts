import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import { TextKey } from '@core/texts/dictionaries';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { WidgetHeaderComponent } from '@shared/widget/widget-header.component';
import { WidgetDirective } from '@shared/widget/widget.directive';

/** A collapsible panel around the rows of a document. */
@Component({
  selector: 'row-panel',
  imports: [TranslatePipe, WidgetDirective, WidgetHeaderComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <section widget class="m-0" [collapsed]="!open()" (collapsedChange)="open.set(!$event)">
      <tes-header [title]="count() ? (heading() | translate) + ' (' + count() + ')' : heading()" />
      <div class="widget-body" [id]="bodyId()"><ng-content /></div>
    </section>
  `,
})
export class RowPanelComponent {
  readonly heading = input.required<TextKey>();
  readonly bodyId = input.required<string>();
  /** Number of rows, which is also visible while the panel is collapsed. */
  readonly count = input.required<number>();
  readonly open = model(false);
}
