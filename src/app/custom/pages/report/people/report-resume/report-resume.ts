/*
 * Defines the report of consultants' resumes, with buttons to download them by language and to
 * edit them. Status, module and unit load first, then the consultants that match; later changes to
 * these three load the consultants again and drop the chosen one. The rows found feed both the
 * table and the cards, and their languages decide which lines a card has.
 */
import { computed, inject } from '@angular/core';
import { ADDRESS } from '@core/addresses';
import { Downloads } from '@core/backend/downloads.service';
import { HttpClientService } from '@core/backend/http-client.service';
import { send, tidied } from '@core/backend/read';
import { Screen } from '@core/screen/screen';
import { session } from '@core/storage/storage';
import { TextsService } from '@core/texts/texts.service';
import { formatDateFromService } from '@core/values/dates';
import { joined } from '@core/values/lists';
import { entityList } from '@forms/option-list';
import { Define } from '@lists/list';
import { consultantStatuses, consultantUnits } from '@lookups/timesheets';
import { CellPart } from '@shared/table/cell';
import { Column, Place } from '@shared/table/table-column';
import { PeopleList } from '../people-list';
import { downloadResume, Filter, getConsultants, getReport, ResumeReportRow as Row, start } from './resume-reads';

const RESUME = 'REPORT.HUMAN_RESOURCES.RESUME';
/** Colours of the language buttons, by the language's index in the row. */
const COLOURS = ['green-icon', 'blue-icon', 'red-icon'];

/** True if the last update was more than 240 days ago, rounded to whole days. */
export function isOutdated(updated: string | null, now = Date.now()): boolean {
  const moment = formatDateFromService(updated);
  // The distance has no sign, so a date ahead of now can be out of date too; a missing date is
  // not.
  return !!moment && Math.round(Math.abs(now - moment.getTime()) / 86_400_000) > 240;
}

/**
 * Opens a consultant's resume in a new window. The id is handed over in the session storage, of which a window with an opener
 * gets a copy. It must be removed here afterwards, or the user's own resume would later open as the consultant's.
 */
function editResume(user: number): void {
  session.set('Resume_AD_User_ID', user);
  // The id must be stored before this call, as the new window copies the storage when it opens.
  // With noopener there would be no copy.
  window.open(new URL(`#${ADDRESS.resume}`, location.href), '_blank');
  session.remove('Resume_AD_User_ID');
}

/** The buttons of a row. On a card the line tells what a button does, in the table a hint. */
function injectButtons(screen: Screen) {
  // Fetched now, because the buttons' actions run later, when inject() is no longer allowed.
  const [texts, http, downloads] = [inject(TextsService), inject(HttpClientService), inject(Downloads)];
  const named = (name: string, { Consultant }: Row, place: Place): CellPart => ({
    title: joined(': ', name, Consultant),
    ...(place === 'cell' && { hint: name, hintTitle: texts.translateLabel('APP.HELP.LEGEND') }),
  });
  const download = (user: number, language: number) => {
    screen.send(
      `download ${user} ${language}`,
      downloads.fetch(send(http, downloadResume(user, language))),
      () => undefined,
      { reads: true },
    );
  };
  // A row whose Language is null gets no language buttons. The colour goes by position, so a
  // fourth language would have none, and a language without a resume is grey and disabled.
  return {
    languages: (row: Row, place: Place): CellPart[] =>
      (row.Language ?? []).map(({ Id, Name, HasLanguage }, at) => ({
        ...named(Name, row, place),
        icon: 'fas fa-file-lines',
        class: `round-icon ${HasLanguage ? (COLOURS[at] ?? '') : 'grey-icon'}`,
        disabled: !HasLanguage,
        action: () => download(row.UserId, Id),
      })),
    pencil: (row: Row, place: Place): CellPart => ({
      ...named(texts.translateLabel(`${RESUME}.EDIT_RESUME`), row, place),
      icon: 'fas fa-pencil',
      class: 'round-icon',
      action: () => editResume(row.UserId),
    }),
  };
}

const consultantModules = entityList('ModuleService', 'Value', 'Name', tidied);

export const resumes: Define<Filter, Row> = (list) => {
  const { screen } = list;
  const people = new PeopleList(screen, getConsultants, { id: 'EmpId', text: 'Name' });
  const statuses = consultantStatuses(screen, {
    later: true,
    // Chooses the first status only while the consultants still wait for their lists, so that
    // their first request can use it and a later load does not overwrite the user's choice. An
    // empty list chooses nothing.
    loaded: ([first]) => first && people.waits && list.form.set({ status: String(first.statusID) }),
  });
  const [modules, units] = [consultantModules(screen, { later: true }), consultantUnits(screen, { later: true })];
  people.loadAfter([statuses, modules, units], () => list.form.values());
  const changed = (form: Filter) => {
    people.follow(form);
    return { consultant: null };
  };

  const buttons = injectButtons(screen);
  // Collects the languages of the found rows, one line per Id: a row with languages 1 and 2 and a
  // row with 1 alone give two lines.
  const languageLines = computed(() => {
    const entries = list.found()?.rows.flatMap((row) => row.Language ?? []) ?? [];
    // The buttons come in the order of row.Language, so the index finds the one with this Id. They
    // are all built before filtering, because the colour depends on the index.
    return [...new Map(entries.map(({ Id, Name }) => [Id, Name]))].map(([id, name]): Column<Row> => ({
      caption: () => name,
      text: (row) => buttons.languages(row, 'card').filter((_, at) => row.Language?.[at].Id === id),
    }));
  });

  return {
    panel: 'open',
    start,
    fields: [
      { kind: 'native', of: 'status', id: 'status', label: `${RESUME}.CONSULTANT_STATUS`, options: statuses, changed },
      { kind: 'single', of: 'module', id: 'module', label: `${RESUME}.MODULE`, options: modules, changed },
      { kind: 'single', of: 'unit', id: 'business-unit', label: `${RESUME}.BUSINESS_UNIT`, options: units, changed },
      { kind: 'single', of: 'consultant', id: 'collaborator', label: `${RESUME}.CONSULTANT`, options: people },
      {
        kind: 'dates',
        from: 'from',
        to: 'to',
        labels: [`${RESUME}.UPDATE_INIT_DATE`, `${RESUME}.UPDATE_FIN_DATE`],
        anyOrder: true,
      },
    ],
    // changed(start) is also called for its effect, which is to load the consultants for the empty
    // filter.
    cleared: () => ({ ...start, ...changed(start) }),
    ready: () => !people.loading(),
    runs: 'on search',
    request: getReport,
    columns: [
      { caption: `${RESUME}.EMP_ID`, field: 'EmpId' },
      { caption: `${RESUME}.CONSULTANT`, field: 'Consultant' },
      { caption: `${RESUME}.CONSULTANT_STATUS`, field: 'Status' },
      { caption: `${RESUME}.LAST_UPDATE`, field: 'Updated', type: 'date' },
      { text: buttons.languages, width: 140 },
      { text: buttons.pencil, width: 52 },
    ],
    // A getter, since the lines depend on the rows found; a plain property would be fixed before
    // the first search, when there are none.
    get cards() {
      const edit: Column<Row> = { caption: `${RESUME}.EDIT_RESUME`, text: buttons.pencil };
      return ['Consultant', 'EmpId', 'Status', 'Updated', ...languageLines(), edit] as const;
    },
    rowClass: ({ Updated }, place) => place === 'cell' && isOutdated(Updated) && 'danger-cell',
    search: false,
    sort: false,
    pages: {
      hits: 1000,
      sizes: [50, 100, 200, 500, 1000],
      onCards: { hits: 10, sizes: [10, 100, 200, 300, 500, 800, 1000], oneChoice: true },
    },
    keeps: ['page size'],
  };
};
