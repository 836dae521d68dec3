import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { AppWidgetUser } from '@core/backend/app-records';
import { WidgetFrameComponent } from './widget-frame/widget-frame.component';

/** A panel that an installation can build for itself. For unknown keys, nothing is shown. */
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
