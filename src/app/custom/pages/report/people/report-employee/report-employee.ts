/*
 * Defines the employee report for the general list: filters, requests, columns, search, paging and
 * download. A search first resets the details and facets, then sends the form; the first page of
 * the answer supplies the rows, the total and the right to see pay. That right and the switch for
 * the details are signals handed to the columns.
 */
import { computed, inject, signal } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { List } from '@lists/list';
import { DetailedList } from '../detailed-list.component';
import { EMPLOYEE, employeeColumns } from './employee-columns';
import { employeeFilters } from './employee-filters';
import { EmployeeReportPage, EmployeeReportRow, Filter, getEmployeeDownload, getEmployees } from './employee-reads';

type Page = EmployeeReportPage[];

/**
 * Has to run where inject() is allowed, as it fetches the texts service itself.
 */
export function employees(list: List<Filter, EmployeeReportRow, Page>): DetailedList<Filter, EmployeeReportRow, Page> {
  const showDetails = signal(false);
  // False until an answer grants access, also if the answer holds no page.
  const hasAccess = computed(() => !!list.found()?.answer.value?.[0]?.hasAccess);
  return {
    ...employeeFilters(list.screen, () => list.form.values()),
    // goOn comes last, so that details and facets are reset before the search goes on.
    beforeSearch: (goOn) => {
      showDetails.set(false);
      list.table.facetsHidden.set(false);
      goOn();
    },
    runs: 'on search',
    request: getEmployees,
    // An empty answer has no first page, hence the optional access here and in total.
    rows: ([page]) => page?.employeeList,
    total: ([page]) => page?.count,
    ...employeeColumns(inject(TextsService), hasAccess, showDetails),
    frozen: 2,
    height: 80,
    facets: ['base', 'placeOfWork', 'manager', 'businessUnit'],
    facetMode: 'mixed',
    facetPanel: 'shown',
    search: {
      pattern: true,
      fields: [
        'empId',
        'collaborator',
        'jobTitle',
        'department',
        'module',
        'base',
        'businessUnit',
        'apportionmentGroup',
        'workingGroup',
        'profile',
        'seniority',
        'position',
        'manager',
      ],
    },
    keeps: ['search text'],
    toolsWithoutRows: true,
    sort: { key: 'Colaborador', order: 'asc', by: 'server' },
    pages: { by: 'server', sizes: [10, 25, 50, 100, 250, 500, 1000] },
    file: { of: 'form', request: getEmployeeDownload },
    details: { label: `${EMPLOYEE}.SHOW_DETAILS`, ticked: showDetails, offered: () => !!list.found() },
  };
}
