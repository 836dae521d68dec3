import { ChangeDetectionStrategy, Component } from '@angular/core';
import { session } from '@core/storage/storage';
import { PageTitleComponent } from '@shared/page-title/page-title.component';

/** Replaces a screen that an administrator has closed. Title and address are still those of the closed screen. */
@Component({
  selector: '[maintenance]',
  imports: [PageTitleComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-page-title [customUrl]="closedScreen" />
    <div class="card card-body">
      <i class="fas fa-exclamation-triangle" aria-hidden="true"></i>
      <p>{{ text }}</p>
    </div>
  `,
  styles: `
    .card {
      align-items: center;
      gap: var(--zv-space-4);
      padding: var(--zv-space-6) var(--zv-space-4);
      text-align: center;
    }

    i {
      color: var(--zv-warning);
      font-size: 5rem;
    }

    p {
      max-width: 40rem;
      margin: 0;
      font-size: 1.125rem;
      white-space: pre-line;
    }
  `,
})
export class MaintenanceComponent {
  protected readonly text = session.take('maintenanceText') ?? '';
  protected readonly closedScreen = session.take('customUrlPageTitle') ?? '';

  constructor() {
    // Makes the navbar's refresh button open the closed screen again.
    session.set('reloadPreviousUrl', this.closedScreen);
  }
}
