import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { RecordFormComponent } from '@lists/record-form.component';
import { LIST_PARTS } from '../../list-parts';
import { AccountingReport } from './accounting-report';

/** Shows an `AccountingReport`: its list, or the form that the plus in the title opens. */
@Component({
  selector: 'accounting-page',
  imports: [LIST_PARTS, RecordFormComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let list = report().list;
    @let insert = report().definition.insert;
    <tes-page-title
      additionalIconClass="fas fa-plus"
      [additionalIconPopoverText]="insert.title | translate"
      (function)="report().openForm()"
    />
    <tes-alert [screen]="list.screen" />
    @if (report().inserting()) {
      <record-form
        [form]="report().form"
        [heading]="insert.title | translate"
        [busy]="report().saving()"
        (save)="report().save()"
        (back)="report().backToList()"
      >
        @if (insert.form === 'fresh') {
          <button type="button" class="btn btn-secondary" (click)="report().backToList()">
            {{ 'APP.CANCEL' | translate }}
          </button>
        }
      </record-form>
    } @else {
      <filter-panel [panel]="list.panel" />
      <list-result [list]="list" />
    }
  `,
})
export class AccountingPageComponent<R extends object, A> {
  readonly report = input.required<AccountingReport<R, A>>();
}
