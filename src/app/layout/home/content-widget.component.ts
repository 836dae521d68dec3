import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { ServerTextDirective } from '@shared/server-text/server-text.directive';
import { AppWidgetUser } from '@core/backend/app-records';
import { WidgetFrameComponent } from './widget-frame/widget-frame.component';

/** A panel whose content is HTML from the backend, or one that an installation can build for itself. */
@Component({
  selector: 'html-widget, custom-widget',
  imports: [ServerTextDirective, WidgetFrameComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <!-- For unknown keys, nothing is shown. -->
    @if (widget().HTML !== null || widget().Value === 'CUSTOM') {
      <widget-frame [widget]="widget()" (closed)="closed.emit()">
        <div [serverText]="widget().HTML ?? 'Custom Content'"></div>
      </widget-frame>
    }
  `,
})
export class ContentWidgetComponent {
  readonly widget = input.required<AppWidgetUser>();
  readonly closed = output();
}
