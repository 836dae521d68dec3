import { CdkDragHandle } from '@angular/cdk/drag-drop';
import { ChangeDetectionStrategy, Component, inject, input, output, viewChild } from '@angular/core';
import { AppWidgetUser } from '@core/backend/app-records';
import { AppService } from '@core/backend/app.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { HelpMarkComponent } from '@shared/hint/help-mark.component';
import { WidgetDirective } from '@shared/widget/widget.directive';
import { SaveQueue } from '../save-queue.service';

/** The frame of each panel on the home screen, with a header for collapsing and moving it. */
@Component({
  selector: 'widget-frame',
  imports: [CdkDragHandle, HelpMarkComponent, TranslatePipe, WidgetDirective],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './widget-frame.component.html',
  styleUrl: './widget-frame.component.scss',
})
export class WidgetFrameComponent {
  private readonly app = inject(AppService);
  private readonly saves = inject(SaveQueue);

  readonly widget = input.required<AppWidgetUser>();
  readonly closable = input(true);
  readonly closed = output();

  protected readonly panel = viewChild.required(WidgetDirective);
  private closing = false;

  protected saveCollapsed(collapsed: boolean): void {
    this.saves.add(this.app.setCollapsedByDefault(this.widget().ZV_AppWidgetUser_ID, collapsed));
  }

  /** The second click of a quick double click still finds the button, since the panel goes only with the next drawing. */
  protected closeWidget(): void {
    if (this.closing) return;
    this.closing = true;
    this.saves.add(this.app.setActiveWidget(this.widget().ZV_AppWidgetUser_ID, false));
    this.closed.emit();
  }
}
