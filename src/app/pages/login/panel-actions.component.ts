import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { LoadingComponent } from '@shared/loading/loading.component';

/** The buttons of a panel. While a request is running, a loading sign replaces them without changing the panel's height. */
@Component({
  selector: 'panel-actions',
  imports: [LoadingComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div [style.visibility]="loading() ? 'hidden' : null"><ng-content /></div>
    @if (loading()) {
      <tes-loading />
    }
  `,
  styles: `
    :host {
      display: grid;
      align-items: center;
    }

    :host > * {
      grid-area: 1 / 1;
    }

    div {
      display: grid;
      gap: var(--zv-space-2);
    }
  `,
})
export class PanelActionsComponent {
  readonly loading = input.required<boolean>();
}
