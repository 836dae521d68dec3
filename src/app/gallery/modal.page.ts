/*
 * Opens four dialogs from four buttons. Template variables tie each button to its dialog, so
 * show() and hide() are called straight from the template and the class keeps no open state. The
 * dialogs differ in their content, size, header and ways to close.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ModalComponent } from '@shared/modal/modal.component';
import { SelectComponent } from '@shared/select/select.component';
import { GalleryStateComponent } from './state.component';

/**
 * The dialog #firm turns off dismissable and ignores backdrop and Escape, so its OK button has to
 * call hide(). In #form, Cancel and Save both just hide the dialog; nothing is stored. #own fills
 * the header itself and still has a title.
 */
@Component({
  imports: [GalleryStateComponent, ModalComponent, SelectComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h1>Dialog</h1>
    <gallery-state name="Dialogs">
      <button type="button" class="btn btn-primary me-2 mb-2" (click)="form.show()">With a form</button>
      <button type="button" class="btn btn-primary me-2 mb-2" (click)="firm.show()">That stays</button>
      <button type="button" class="btn btn-primary me-2 mb-2" (click)="long.show()">Large and long</button>
      <button type="button" class="btn btn-primary mb-2" (click)="own.show()">With a header of its own</button>
    </gallery-state>

    <tes-modal #form id="gallery-form" title="SYSTEM.GENERAL">
      <div class="tes-modal-body">
        <label class="form-label" for="subject">Subject</label>
        <input id="subject" class="form-control mb-3" />
        <label class="form-label" for="kind">Kind</label>
        <tes-select id="kind" type="single" [data]="['Question', 'Fault']" />
      </div>
      <div class="tes-modal-footer">
        <button type="button" class="btn btn-secondary" (click)="form.hide()">Cancel</button>
        <button type="button" class="btn btn-primary" (click)="form.hide()">Save</button>
      </div>
    </tes-modal>

    <tes-modal #firm title="Working" size="sm" [dismissable]="false" ignoreBackdropClick ignoreEscape>
      <div class="tes-modal-body">Only the button closes this one.</div>
      <div class="tes-modal-footer">
        <button type="button" class="btn btn-primary" (click)="firm.hide()">OK</button>
      </div>
    </tes-modal>

    <tes-modal #long title="A title that is so long that it does not fit into one line of a phone" size="lg">
      <div class="tes-modal-body">
        @for (line of lines; track line) {
          <p>Paragraph {{ line }}: the dialog scrolls, its page does not.</p>
        }
      </div>
    </tes-modal>

    <tes-modal #own title="Ticket 4711">
      <div class="tes-modal-header"><h2>Ticket 4711</h2></div>
      <div class="tes-modal-body">The screen draws this header.</div>
    </tes-modal>
  `,
})
export default class ModalPage {
  /**
   * The numbers 1 to 30, one paragraph each, to make the dialog long enough to scroll. They are
   * distinct, as the track expression needs.
   */
  protected readonly lines = Array.from({ length: 30 }, (_, i) => i + 1);
}
