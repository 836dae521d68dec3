/*
 * Builds the filter panel of the income statement and fills it with sensible first choices. Four
 * option lists are loaded at once, and when one arrives it may set its own field in the form. The
 * rules produce messages for the user, while `ready` decides whether the form is complete, and
 * both rest on the same two checks of units and period. The function injects a service, so it must
 * be called in an injection context.
 */
import { inject } from '@angular/core';
import { Read } from '@core/backend/read';
import { Screen } from '@core/screen/screen';
import { TextsService } from '@core/texts/texts.service';
import { fixedOptions, OptionList, plainOptions } from '@forms/option-list';
import { FilterPanel, Searchable } from '@lists/filter-panel';
import { ACCOUNTING, periodFault, yearSoFar } from './statement';
import {
  getBudgetedVersions,
  getBusinessUnit,
  getCompany,
  getTemplates,
  StatementFilter,
  WHOLE_FIRM,
} from './statement-reads';

/**
 * A function rather than a constant, so that the arrays and dates are new at every call and the
 * period fits the current day.
 */
const empty = (): StatementFilter => ({
  ...yearSoFar(),
  template: null,
  units: [],
  companies: [],
  version: null,
  currency: null,
  language: null,
});

/**
 * The whole firm may be chosen alone, or several other units together, but not a mixture of both.
 */
const unitsClash = ({ units }: StatementFilter) => units.length > 1 && units.includes(WHOLE_FIRM);

/** The filter panel of the income statement. `cleared` is called when the user presses Clear. */
export function statementFilterPanel(screen: Screen, search: Searchable<StatementFilter>, cleared: () => void) {
  const texts = inject(TextsService);

  /** Loads a list of options and chooses the one at index `place`, unless the user has already chosen. */
  function preset<Id extends string>(
    read: () => Read<Record<Id | 'Name', string | number>[]>,
    id: Id,
    place: number,
    name: 'template' | 'units' | 'companies' | 'version',
  ) {
    // Uses `panel`, which is declared further down, so it must not run before the panel has been
    // created.
    const loaded = (rows: readonly Record<Id, string | number>[]) => {
      // The check of `length` covers null, an empty text and an empty array alike. A list too
      // short to have a row at `place` leaves the field as it is.
      const chosen = panel.form.values()[name];
      if (!rows[place] || chosen?.length) return;
      // Ids may arrive as numbers, but the form holds texts. An id of 2 becomes "2" for the
      // template and ["2"] for a field with several choices.
      const entry = String(rows[place][id]);
      panel.form.set({ [name]: Array.isArray(chosen) ? [entry] : entry });
    };
    return new OptionList(screen, read, { id, text: 'Name', loaded }).load();
  }

  const units = preset(getBusinessUnit, 'Value', 1, 'units');
  // A function, because the unit's name comes from a list that may still be loading when the panel
  // is built.
  const onlyWholeFirm = () => `${texts.translateLabel(`${ACCOUNTING}.BUSINESS_ERROR`)} "${units.textOf(WHOLE_FIRM)}"`;
  const one = { kind: 'native', required: true, noEmptyEntry: true } as const;
  const panel: FilterPanel<StatementFilter> = new FilterPanel<StatementFilter>(screen, search, {
    panel: 'open',
    // Currency and language follow the language of the page at the start. A cleared form has
    // neither, so it isn't ready until both are chosen.
    start: () => ({
      ...empty(),
      ...(texts.language() === 'pt_BR'
        ? { currency: 'BRL', language: 'PT_BR' }
        : { currency: 'USD', language: 'EN_US' }),
    }),
    fields: [
      {
        kind: 'dates',
        from: 'from',
        to: 'to',
        labels: ['DASHBOARD.OUTSOURCING.DASHBOARD.DATE_FROM', 'DASHBOARD.OUTSOURCING.DASHBOARD.DATE_TO'],
        required: true,
        anyOrder: true,
      },
      {
        kind: 'native',
        required: true,
        of: 'template',
        id: 'template',
        label: `${ACCOUNTING}.TEMPLATE`,
        options: preset(getTemplates, 'Id', 1, 'template'),
      },
      { kind: 'multiple', of: 'units', id: 'bu', label: `${ACCOUNTING}.BUSINESS_UNIT`, options: units },
      {
        kind: 'multiple',
        required: true,
        of: 'companies',
        id: 'company',
        label: `${ACCOUNTING}.COMPANY`,
        options: preset(getCompany, 'Code', 0, 'companies'),
      },
      {
        ...one,
        of: 'version',
        id: 'version',
        label: 'APP.HELP.VERSION',
        options: preset(getBudgetedVersions, 'Code', 0, 'version'),
      },
      {
        ...one,
        of: 'currency',
        id: 'currency',
        label: 'REPORT.OUTSOURCING.CONTRACTS.CURRENCY',
        options: plainOptions({ BRL: 'R$', USD: '$', EUR: '€' }),
        unsorted: true,
      },
      {
        ...one,
        of: 'language',
        id: 'language',
        label: 'RESUME.LANGUAGE',
        options: fixedOptions({ PT_BR: `${ACCOUNTING}.LANGUAGE_PT_BR`, EN_US: `${ACCOUNTING}.LANGUAGE_EN_US` }),
      },
    ],
    rules: [
      (form) => {
        // A missing date gives null here and thus no message; `ready` catches that case.
        const message = periodFault(form);
        return message && { at: 'from', message, atOnce: true };
      },
      (form) => unitsClash(form) && { at: 'units', message: onlyWholeFirm, atOnce: true },
    ],
    // An empty array counts as true, so the first company is tested instead of the list. Units are
    // left out because a statement can be read without one: the request then names a default unit.
    ready: (form) =>
      [form.from, form.to, form.template, form.companies[0], form.version, form.currency, form.language].every(
        Boolean,
      ) &&
      !unitsClash(form) &&
      !periodFault(form),
    cleared: () => {
      cleared();
      return empty();
    },
  });
  return panel;
}
