/*
 * Shows the form for adjusting working hours and adds what its rows can't express: a table with
 * the request's history and two texts from the backend. `document` holds the values and the
 * definition, and the template reads both through it, so the history and the texts follow their
 * signals without any code here.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { OwnFieldDirective } from '@forms/own-field.directive';
import { DateFormatPipe } from '@shared/format/date-format.pipe';
import { ServerTextDirective } from '@shared/server-text/server-text.directive';
import { DocumentForm } from '../document-form';
import { EMBEDDED } from '../embedded-document';
import { FormRowsComponent } from '../form-rows.component';
import { RowColumn, RowTableComponent } from '../row-table/row-table.component';
import { timesheet } from './timesheet';
import { HistoryRow } from './timesheet-reads';

const TEXT = 'REQUEST.INNER.TIMESHEET_ADJUSTMENT.HISTORY';

/**
 * The names 'reason-info' and 'limit-info' have to equal the ids of the fields of kind 'own' in
 * the definition, which also decides when each is shown. The limit text, for example, appears at
 * 08:00 to 19:01, which is 601 minutes after the break.
 */
@Component({
  selector: 'timesheet-adjustment-form',
  hostDirectives: [EMBEDDED],
  imports: [FormRowsComponent, OwnFieldDirective, RowTableComponent, ServerTextDirective, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <form-rows [document]="document">
      @if (history().length) {
        <fieldset>
          <legend>{{ 'REQUEST.INNER.TIMESHEET_ADJUSTMENT.HISTORY.TITLE' | translate }}</legend>
          <row-table [columns]="columns" [rows]="history()" />
        </fieldset>
      }
    </form-rows>
    <ng-template ownField="reason-info" [form]="document.form">
      <div class="form-text" [serverText]="document.definition.reasonInfo()"></div>
    </ng-template>
    <ng-template ownField="limit-info" [form]="document.form">
      <div class="field-error" role="alert" [serverText]="document.definition.limitInfo()"></div>
    </ng-template>
  `,
})
export class TimesheetAdjustmentFormComponent {
  private readonly dates = inject(DateFormatPipe);

  protected readonly document = new DocumentForm(timesheet);
  /**
   * Stays an empty array until `fill` has read the rows, so a new adjustment, or one whose
   * document number is unknown, gets no table.
   */
  protected readonly history = computed(() => this.document.form.values().history);
  protected readonly columns: RowColumn<HistoryRow>[] = [
    { caption: `${TEXT}.DATE`, value: (row) => this.dates.transform(row.Date, 'date', { relative: false }) },
    { caption: `${TEXT}.ACTION`, value: (row) => row.Status },
    { caption: `${TEXT}.AUTHOR`, value: (row) => row.Approver },
  ];
}
