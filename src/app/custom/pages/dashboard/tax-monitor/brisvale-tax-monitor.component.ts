import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { PageTitleComponent } from '@shared/page-title/page-title.component';

/** The backend's menu has an entry for a tax monitor, which doesn't exist yet. */
@Component({
  selector: 'div[brisvaletaxmonitor]',
  imports: [PageTitleComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-page-title />
    <p class="panel py-5 text-center">
      <i class="fas fa-exclamation-triangle fa-4x grey-icon mb-3" aria-hidden="true"></i><br />
      {{ 'SYSTEM.NOT_IMPLEMENTED_YET' | translate }}
    </p>
  `,
})
export class BrisvaleTaxMonitorComponent {}
