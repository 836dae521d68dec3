/*
 * Puts the HTML of one panel into the common frame by way of the serverText directive. The frame
 * is drawn even if HTML is null, and its closed event is passed on to the parent, which takes the
 * panel away.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { ServerTextDirective } from '@shared/server-text/server-text.directive';
import { AppWidgetUser } from '@core/backend/app-records';
import { WidgetFrameComponent } from './widget-frame/widget-frame.component';

/** A panel whose content is HTML from the backend. */
@Component({
  selector: 'html-widget',
  imports: [ServerTextDirective, WidgetFrameComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <widget-frame [widget]="widget()" (closed)="closed.emit()">
      <div [serverText]="widget().HTML"></div>
    </widget-frame>
  `,
})
export class HtmlWidgetComponent {
  readonly widget = input.required<AppWidgetUser>();
  readonly closed = output();
}
