import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';
import { LoadingComponent } from '../loading/loading.component';

/** The buttons at the end of a form. While the form is being sent, a loading sign replaces them. */
@Component({
  selector: 'tes-actions',
  imports: [LoadingComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (busy()) {
      <tes-loading />
    } @else {
      <ng-content />
    }
  `,
})
export class ActionsComponent {
  readonly busy = input(false, { transform: booleanAttribute });
}
