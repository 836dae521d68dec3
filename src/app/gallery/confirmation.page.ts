/*
 * Opens two confirmation dialogs through their template references and writes the outcome to an
 * output element. The page's handlers hide the dialogs themselves, after a confirmation as well as
 * a rejection. One dialog asks with a message of its own, the other is given three records and the
 * property that names them.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { ConfirmationComponent } from '@shared/confirmation/confirmation.component';
import { GalleryStateComponent } from './state.component';

@Component({
  imports: [ConfirmationComponent, GalleryStateComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h1>Confirmation</h1>
    <gallery-state name="Questions">
      <button type="button" class="btn btn-primary me-2 mb-2" (click)="plain.show()">Without records</button>
      <button type="button" class="btn btn-primary me-2 mb-2" (click)="three.show()">With three records</button>
      <output class="d-block">{{ answer() }}</output>
    </gallery-state>
    <tes-confirmation
      #plain
      dismissable
      message="The period is closed for good. Go on?"
      rejectLabel="APP.CANCEL"
      (reject)="plain.hide()"
      (confirm)="answer.set(answer() + 'Closed'); plain.hide()"
    />
    <tes-confirmation
      #three
      displayProperty="Name"
      [objects]="[{ Name: 'Contract 4711' }, { Name: 'Contract 4712' }, { Name: 'Contract 4713' }]"
      (reject)="answer.set('Kept'); three.hide()"
      (confirm)="answer.set('Deleted'); three.hide()"
    />
  `,
})
export default class ConfirmationPage {
  /**
   * Confirming the first dialog appends its word, so a confirmation that fires twice shows as
   * ClosedClosed. The second dialog replaces the text.
   */
  protected readonly answer = signal('');
}
