/*
 * Gives the template the list of widget switches and whether the viewport is mobile. The class
 * keeps no state of its own and doesn't load the rows itself.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { Viewport } from '@core/platform/viewport.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { LoadingComponent } from '@shared/loading/loading.component';
import { SwitchComponent } from '@shared/switch/switch.component';
import { WidgetSettings } from './settings';

/** Lets the user choose which panels his home screen shows. */
@Component({
  selector: 'widget-settings',
  imports: [LoadingComponent, NgTemplateOutlet, SwitchComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './widget-settings.component.html',
  styleUrl: './settings.scss',
})
export class WidgetSettingsComponent {
  protected readonly isMobile = inject(Viewport).isMobile;

  /**
   * Holds the rows and the unsaved wishes, so replacing the object would lose both.
   */
  readonly settings = input.required<WidgetSettings>();
}
