import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { AppWidgetUser } from '@core/backend/app-records';
import { WidgetFrameComponent } from './widget-frame/widget-frame.component';

/** The place for a panel of the installation's own. Keys that nobody has built a panel for show nothing. */
@Component({
  selector: 'custom-widget',
  imports: [WidgetFrameComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (widget().Value === 'CUSTOM') {
      <widget-frame [widget]="widget()" (closed)="closed.emit()">Custom Content</widget-frame>
    }
  `,
})
export class CustomWidgetComponent {
  readonly widget = input.required<AppWidgetUser>();
  readonly closed = output();
}
