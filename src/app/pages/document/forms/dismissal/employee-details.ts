/*
 * Requests data about one employee and offers it as read-only fields. `show` replaces the content
 * of a signal, and the fields made by `fields` read that signal whenever their text is needed, so
 * they can be created once, before anybody is chosen.
 */
import { inject, signal } from '@angular/core';
import { catchError, map, of } from 'rxjs';
import { hasErrors } from '@core/backend/answer';
import { HttpClientService } from '@core/backend/http-client.service';
import { plain } from '@core/backend/query';
import { Read, send } from '@core/backend/read';
import { Screen } from '@core/screen/screen';
import { TextsService } from '@core/texts/texts.service';
import { formatDateFromService } from '@core/values/dates';
import { removeExtraWhiteSpaces } from '@core/values/lists';
import { FactField } from '@forms/field';
import { writeDate } from '@shared/date-fields/date-text';

/**
 * Property of the record, id of the field, and end of its text key. `as const` keeps the literal
 * names, from which `Details` takes its keys.
 */
const facts = [
  ['Job', 'job', 'JOB'],
  ['Position', 'contractType', 'CONTRACT_TYPE'],
  ['BusinessUnit', 'unit', 'UNIT'],
  ['Office', 'locality', 'LOCALITY'],
  ['Department', 'area', 'AREA'],
  ['Registration', 'registration', 'REGISTRATION'],
  ['Manager', 'manager', 'MANAGER'],
] as const;

type Details = Record<(typeof facts)[number][0] | 'AdmissionDate', string | null>;

const getEmployeeInformation = (id: number): Read<Details | null> => ({
  entity: `DismissalEmployeeInformation(${plain(id)})`,
});

/**
 * The firm's data about the employee who is to be dismissed. It is only for information, so errors are ignored and missing data
 * stays empty.
 */
export class EmployeeDetails {
  private readonly http = inject(HttpClientService);
  private readonly texts = inject(TextsService);
  private readonly details = signal<Details | null>(null);

  constructor(private readonly screen: Screen) {}

  show(employee: number | undefined): void {
    // Emptying and dropping come before the check of the id, so that they also happen when nobody
    // is chosen, and no earlier employee's data stays visible during a request.
    this.details.set(null);
    this.screen.drop('details');
    if (!employee) return;
    // An answer with errors and a failed request both become a null value here, before `screen`
    // gets to see them.
    const request = send(this.http, getEmployeeInformation(employee)).pipe(
      map((answer) => ({ value: hasErrors(answer) ? null : answer.value })),
      catchError(() => of({ value: null })),
    );
    this.screen.run('details', request, ({ value }) => this.details.set(removeExtraWhiteSpaces(value ?? null)));
  }

  fields<V>(): FactField<V>[] {
    // Separate from `facts`, because the date has to be converted and written according to the
    // language, with one form for "en_US" and another for the rest.
    const admission = () => {
      const day = formatDateFromService(this.details()?.AdmissionDate);
      return day ? writeDate(day, this.texts.language() !== 'en_US') : '';
    };
    return [
      ...facts.map(([name, id, label]): FactField<V> => ({
        kind: 'fact',
        id,
        label: `REQUEST.INNER.TERMINATION.${label}`,
        text: () => this.details()?.[name] ?? '',
      })),
      { kind: 'fact', id: 'admissionDate', label: 'REQUEST.INNER.TERMINATION.ADMISSION_DATE', text: admission },
    ];
  }
}
