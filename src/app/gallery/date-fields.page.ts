/*
 * Runs the date fields as a range, as one date with a time, with both messages forced on, and
 * read-only. Range and single date go in a circle: the signal feeds the initial value, and the
 * update event writes the user's choice back to it. The range's error flags are derived from the
 * same signals, so they follow each change at once.
 */
import { ChangeDetectionStrategy, Component, computed, signal } from '@angular/core';
import { isValidDate, lateFrom } from '@core/values/dates';
import { DateFieldsComponent } from '@shared/date-fields/date-fields.component';
import { GalleryStateComponent } from './state.component';

@Component({
  imports: [DateFieldsComponent, GalleryStateComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h1>Date fields</h1>
    <gallery-state name="Range">
      <tes-date-fields
        dateFromLabel="From"
        dateToLabel="To"
        dateFromRequired
        [initialFromValue]="from()"
        [initialToValue]="to()"
        [showValidationError]="late()"
        [showRequiredError]="!from()"
        (dateFromUpdated)="from.set($event)"
        (dateToUpdated)="to.set($event)"
      />
      <output class="form-text d-block">{{ told(from()) }} to {{ told(to()) }}</output>
    </gallery-state>
    <gallery-state name="One date with its time">
      <tes-date-fields
        singleDate
        timepicker
        dateFromLabel="Begin"
        [initialFromValue]="begin()"
        (dateFromUpdated)="begin.set($event)"
      />
      <button type="button" class="btn btn-sm btn-light mt-2" (click)="read.set(told(begin(), 24))">Read</button>
      <output class="form-text d-block">{{ read() }}</output>
    </gallery-state>
    <gallery-state name="Messages">
      <tes-date-fields dateFromLabel="First day" dateToLabel="Last day" showValidationError showRequiredError />
    </gallery-state>
    <gallery-state name="Read-only"><tes-date-fields readonly timepicker [initialFromValue]="fixed" /></gallery-state>
  `,
})
export default class DateFieldsPage {
  /**
   * Months count from zero, so this is 9 March 2024.
   */
  protected readonly from = signal<Date | null>(new Date(2024, 2, 9));
  protected readonly to = signal<Date | null>(null);
  /**
   * The last second of a day shows whether the seconds survive an edit of the time.
   */
  protected readonly begin = signal<Date | null>(new Date(2024, 2, 10, 23, 59, 59));
  /**
   * Filled only by the Read button, so it keeps the state of the last click while begin may move
   * on.
   */
  protected readonly read = signal('');
  protected readonly fixed = new Date(2024, 11, 24, 18, 30);
  protected readonly late = computed(() => lateFrom(this.from(), this.to()));

  /**
   * Cuts the text of a date by length: 21 characters end after the minutes, as in Sat Mar 09 2024
   * 00:00, and 24 include the seconds. Null and invalid dates come out as the words null and
   * Invalid Date, so they can be told apart.
   */
  protected told(date: Date | null, length = 21): string {
    return isValidDate(date) ? date.toString().slice(0, length) : String(date);
  }
}
