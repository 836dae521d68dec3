/*
 * Builds two forms from definitions and shows them in three states. The first form appears twice,
 * once for entry and once read-only, and both views share a single Form object and so the same
 * values. Submit runs its check and Clear its reset. The colour input is drawn by this page's own
 * template, which hands each input event to form.enter. The second form holds lists with one
 * option and prints its values below as JSON.
 */
import { ChangeDetectionStrategy, Component, computed } from '@angular/core';
import { SelectField } from '@forms/field';
import { Form } from '@forms/form';
import { FormFieldsComponent } from '@forms/form-fields.component';
import { plainOptions } from '@forms/option-list';
import { OwnFieldDirective } from '@forms/own-field.directive';
import { cellPhoneMask } from '@shared/mask/mask';
import { GalleryStateComponent } from './state.component';

/**
 * Form gets this function uncalled. Each call makes a new record with its own stops array and the
 * current time in day, where one shared object would carry changes over. The casts widen the
 * types, since a bare null or [] would leave no room for values entered later.
 */
const start = () => ({
  city: null as string | null,
  region: null as string | null,
  street: null as string | null,
  stops: [] as string[],
  name: '',
  mail: '',
  phone: '',
  password: '',
  remark: '',
  cost: null as number | null,
  // More than the field's limit, which only holds for typed numbers.
  days: 400 as number | null,
  urgent: false,
  billed: null as boolean | null,
  day: new Date() as Date | null,
  moment: null as Date | null,
  hour: '',
  from: null as Date | null,
  to: null as Date | null,
  colour: '',
});

/**
 * One set of options serves city, region, street and stops.
 */
const cities = plainOptions(['Bogotá', 'Lisbon', 'São Paulo']);

/**
 * The argument is the field's key, its id and its mode at once. It must therefore also be a key in
 * the start record of onlyEntries. clearsOnlyEntry is true for 'free' and false for 'locked' and
 * 'hidden'.
 */
const only = (onlyEntry: 'free' | 'locked' | 'hidden'): SelectField<Record<string, string | null>> => ({
  kind: 'native',
  of: onlyEntry,
  id: onlyEntry,
  label: () => `Only entry, ${onlyEntry}`,
  options: plainOptions(['Lisbon']),
  onlyEntry,
  clearsOnlyEntry: onlyEntry === 'free',
});

@Component({
  imports: [FormFieldsComponent, GalleryStateComponent, OwnFieldDirective],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h1>Form from a definition</h1>
    <gallery-state name="Every kind of field">
      <form novalidate (submit)="$event.preventDefault(); form.check()">
        <form-fields [form]="form" />
        <button type="submit" class="btn btn-primary mt-3 me-2">Check</button>
        <button type="button" class="btn btn-secondary mt-3" (click)="form.clear()">Clear</button>
      </form>
      <ng-template ownField="colour" [form]="form">
        <input
          #colour
          id="colour"
          type="color"
          class="form-control form-control-color"
          (input)="form.enter('colour', colour.value)"
        />
      </ng-template>
    </gallery-state>
    <gallery-state name="The same values to read"><form-fields [form]="form" readonly /></gallery-state>
    <gallery-state name="Lists with one entry">
      <form-fields [form]="onlyEntries" />
      <p class="my-3">{{ chosen() }}</p>
      <button type="button" class="btn btn-secondary" (click)="onlyEntries.clear()">Clear</button>
    </gallery-state>
  `,
})
export default class FormPage {
  /**
   * Each `of` names a key of start. The rule at the end treats a null cost as 0 and yields false
   * up to and including 5000, so 5000 passes and 5000.01 brings the message at cost.
   */
  protected readonly form = new Form({
    start,
    sections: [
      {
        legend: () => 'Choices',
        fields: [
          {
            kind: 'native',
            of: 'city',
            id: 'city',
            label: () => 'City',
            options: cities,
            required: true,
            // A new city hands back an empty region, so that an airport picked for the former city
            // does not remain.
            changed: () => ({ region: null }),
          },
          {
            kind: 'single',
            of: 'region',
            id: 'region',
            label: () => 'Nearest airport',
            options: cities,
            required: true,
            // Both null and '' count as no city here.
            locked: ({ city }) => !city,
            checkedWhenLocked: true,
          },
          { kind: 'autocomplete', of: 'street', id: 'street', label: () => 'Office', options: cities, minLength: 1 },
          { kind: 'multiple', of: 'stops', id: 'stops', label: () => 'Stops', options: cities },
          { kind: 'check', of: 'urgent', id: 'urgent', label: () => 'Urgent' },
          { kind: 'yesNo', of: 'billed', id: 'billed', label: () => 'Billed', required: ({ urgent }) => urgent },
        ],
      },
      {
        // The remark below depends on urgent from the section above.
        legend: () => 'Texts and numbers',
        fields: [
          {
            kind: 'text',
            of: 'name',
            id: 'name',
            label: () => 'Name',
            help: () => 'Blanks are no name.',
            required: true,
            noBlanks: true,
            max: 20,
          },
          { kind: 'email', of: 'mail', id: 'mail', label: () => 'E-mail' },
          { kind: 'text', of: 'phone', id: 'phone', label: () => 'Phone', mask: cellPhoneMask },
          { kind: 'password', of: 'password', id: 'password', label: () => 'Password' },
          { kind: 'number', of: 'cost', id: 'cost', label: () => 'Cost', min: 0, step: 0.01 },
          { kind: 'number', of: 'days', id: 'days', label: () => 'Days', whole: true, max: 365 },
          {
            kind: 'fact',
            id: 'total',
            label: () => 'Total',
            // Null counts as 0. A cost of 2.5 with the initial 400 days gives 1000.00, and no cost
            // gives 0.00.
            text: ({ cost, days }) => ((cost || 0) * (days || 0)).toFixed(2),
          },
          { kind: 'own', of: 'colour', id: 'colour', label: () => 'Colour' },
          { kind: 'area', of: 'remark', id: 'remark', label: () => 'Remark', shown: ({ urgent }) => urgent },
        ],
      },
      {
        // The last entry covers two keys, from and to, and takes its labels as strings, not
        // functions.
        legend: () => 'Dates and times',
        fields: [
          { kind: 'date', of: 'day', id: 'day', label: () => 'Day' },
          { kind: 'dateTime', of: 'moment', id: 'moment', label: () => 'Moment' },
          { kind: 'time', of: 'hour', id: 'hour', label: () => 'Hour' },
          { kind: 'dates', from: 'from', to: 'to', labels: ['REQUEST.CREATED_FROM', 'REQUEST.CREATED_TO'] },
        ],
      },
    ],
    rules: [({ cost }) => (cost ?? 0) > 5000 && { at: 'cost', message: () => 'That is too much.', atOnce: true }],
  });

  /**
   * The values are typed as a plain string record, so the compiler does not catch a key that
   * differs between start and fields.
   */
  protected readonly onlyEntries = new Form<Record<string, string | null>>({
    start: { free: null, locked: null, hidden: null },
    fields: [only('free'), only('locked'), only('hidden')],
  });
  /**
   * JSON keeps keys whose value is null, so an unset list still shows.
   */
  protected readonly chosen = computed(() => JSON.stringify(this.onlyEntries.values()));
}
