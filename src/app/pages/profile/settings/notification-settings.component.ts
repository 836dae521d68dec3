/*
 * Turns the rows of the settings object into a matrix of switches for the template, and remembers
 * which applications are unfolded. The settings object is passed in and keeps the rows and the
 * switch states, while the unfolding is kept here and lasts until the rows change.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal } from '@angular/core';
import { Viewport } from '@core/platform/viewport.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { joined } from '@core/values/lists';
import { LoadingComponent } from '@shared/loading/loading.component';
import { SwitchComponent } from '@shared/switch/switch.component';
import { matrixOf } from './notification-matrix';
import { NotificationSettings } from './settings';

/** Lets the user choose how he is notified about what. */
@Component({
  selector: 'notification-settings',
  imports: [LoadingComponent, NgTemplateOutlet, SwitchComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './notification-settings.component.html',
  styleUrl: './settings.scss',
})
export class NotificationSettingsComponent {
  protected readonly joined = joined;
  protected readonly isMobile = inject(Viewport).isMobile;

  readonly settings = input.required<NotificationSettings>();

  /**
   * isOn() reads signals, so the matrix is also rebuilt when a switch moves or moves back. Rows
   * that are still null give an empty matrix.
   */
  protected readonly matrix = computed(() =>
    matrixOf(this.settings().rows() ?? [], (id, asRead) => this.settings().isOn(id, asRead)),
  );
  /** The applications whose types are visible. All are collapsed after loading. */
  protected readonly unfolded = linkedSignal({
    // Depends on the rows and not on the matrix, which changes with each click on a switch and
    // would collapse everything.
    source: () => this.settings().rows(),
    computation: (): Record<string, boolean> => ({}),
  });

  protected toggle(application: string): void {
    // A missing entry counts as collapsed, so the first call unfolds.
    this.unfolded.update((unfolded) => ({ ...unfolded, [application]: !unfolded[application] }));
  }
}
