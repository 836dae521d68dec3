/*
 * Lays out form fields and labels in their variations, with one signal that switches the errors of
 * two fields on and off. Each field wraps its control and refers to it by id, and the labels at
 * the end are shown mostly on their own. No form is behind the controls, so nothing typed here is
 * kept or checked.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { FieldComponent } from '@shared/field/field.component';
import { LabelComponent } from '@shared/label/label.component';
import { SelectComponent } from '@shared/select/select.component';
import { GalleryStateComponent } from './state.component';

/**
 * Each for attribute repeats the id of a control next to it. The ids have to stay unique on the
 * whole page, because a label leads to the first element with its id. The last label passes no
 * inputs at all, so the template would stop compiling if one of them became required.
 */
@Component({
  imports: [FieldComponent, GalleryStateComponent, LabelComponent, SelectComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h1>Field and label</h1>
    <gallery-state name="Fields of a form">
      <div class="row g-3">
        <tes-field class="col-md-4" label="Subject" for="subject" required [error]="wrong()">
          <input id="subject" class="form-control" />
        </tes-field>
        <tes-field class="col-md-4" label="City" for="city" [error]="wrong() && 'SYSTEM.NO_DATA'">
          <tes-select id="city" type="single" />
        </tes-field>
        <tes-field class="col-md-4" label="Remark" for="remark">
          <input id="remark" class="form-control" />
        </tes-field>
      </div>
      <button type="button" class="btn btn-primary mt-3" (click)="wrong.set(!wrong())">Check</button>
    </gallery-state>
    <gallery-state name="Disabled, with a long caption">
      <tes-field label="Name of the business unit that pays for the hours of this contract" for="unit" required>
        <input id="unit" class="form-control" value="Consulting" disabled />
      </tes-field>
    </gallery-state>
    <gallery-state name="Labels">
      <p><tes-label name="APP.DOWNLOAD" mandatory /></p>
      <p><tes-label name="APP.DOWNLOAD" description="SYSTEM.DOWNLOAD.XLS" /></p>
      <p><tes-label name="APP.DOWNLOAD" description="SYSTEM.DOWNLOAD.XLS" helpContent="SYSTEM.DOWNLOAD.PDF" /></p>
      <p>
        <tes-label name="APP.DOWNLOAD" helpContent="SYSTEM.DOWNLOAD.PDF" [helpIcon]="true" for="explained" />
        <input id="explained" class="form-control" />
      </p>
      <p><tes-label name="APP.DOWNLOAD" url="https://example.com/help" /></p>
      <p class="mb-0"><tes-label /></p>
    </gallery-state>
  `,
})
export default class FieldPage {
  /**
   * Toggled by the Check button. Subject gets the bare flag as its error, while City gets false or
   * a text key, so both forms of the input are exercised. Remark has no error bound and stays as
   * it is.
   */
  protected readonly wrong = signal(false);
}
