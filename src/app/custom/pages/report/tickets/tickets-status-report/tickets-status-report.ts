/*
 * Defines the tickets status report: its form, the locks between the fields, the request and the
 * way a search is stored while the user visits a ticket. The form's values drive everything:
 * getListReportAging turns them into conditions, locked decides from them what can be changed, and
 * stored writes and reads them. The flag restored ties these together. Reading a stored search
 * sets it and thereby opens the locks, and a new contract, manager or ticket number clears it
 * again.
 */
import { bare, chosen, text } from '@core/backend/query';
import { injectTranslate } from '@core/texts/texts.service';
import { formatDateFilterDayBegin, formatDateFilterDayEnd } from '@core/values/dates';
import { SelectField } from '@forms/field';
import { Define } from '@lists/list';
import { fixedOptions } from '@forms/option-list';
import { noTeam, person, storedTeam, teamFields, teamOf } from '@lookups/people';
import { categoryField } from '@lookups/desk-fields';
import { Category } from '@lookups/ticket-categories';
import { categoryList, ownContracts, ProcessType, processTypes } from '@lookups/ticket-lists';
import { dayBegin, dayEnd, filterList } from '@lists/ticket-navigation';
import { AgingTicket, getTickets } from '../aging-report/aging-reads';
import { columns, sheet, STATUS } from './tickets-status-report-rows';

/**
 * The empty form, from which the type Filter is derived. A field left at its value here adds no
 * condition to the request.
 */
export const start = {
  createdFrom: null as Date | null,
  createdTo: null as Date | null,
  changedFrom: null as Date | null,
  changedTo: null as Date | null,
  statuses: [] as string[],
  contract: null as string | null,
  ...noTeam,
  proactive: null as string | null,
  type: null as ProcessType | null,
  category1: null as Category | null,
  category2: null as Category | null,
  category3: null as Category | null,
  number: '',
  /**
   * True when the user has come back from a ticket. The form may then hold filters that normally exclude each other, so none of
   * them is locked until the user chooses again.
   */
  restored: false,
};
export type Filter = typeof start;

/**
 * Maps the form to the named places of a stored search. Reading the first place also sets
 * restored, so a form that comes back always has its mutual locks open.
 */
export const stored = filterList(start, {
  Type_S_User: { ...storedTeam.Type_S_User, read: (_, all) => ({ ...teamOf(all), restored: true }) },
  S_User_ID: storedTeam.S_User_ID,
  Filter_Created_At_From: dayBegin('createdFrom'),
  Filter_Created_At_To: dayEnd('createdTo'),
  DM: storedTeam.DM,
  Filter_Changed_At_From: dayBegin('changedFrom'),
  Filter_Changed_At_To: dayEnd('changedTo'),
  Filter_Status: {
    // No status is stored as null, not as an empty text, which split would turn into a list with
    // one empty status.
    write: ({ statuses }) => statuses.join('-') || null,
    // Takes 'E0001-E0002' apart into two statuses, which works as long as no status contains a
    // hyphen itself.
    read: (ids) => ({ statuses: ids?.split('-') ?? [] }),
  },
  Filter_Module: { write: () => null },
  Filter_Authorization: 'type',
  Filter_Category1: 'category1',
  Filter_Category2: 'category2',
  Filter_Category3: 'category3',
  Filter_ProActive: 'proactive',
  Contract_ID: 'contract',
  Objec_ID: 'number',
});

/** A ticket number replaces all other filters, and a contract replaces the person. */
export function getListReportAging(form: Filter) {
  // The consultant if one is chosen, otherwise the manager. If there is neither, the conditions
  // for type and user are left out.
  const who = person(form);
  // The order of precedence lies here and not in the locks, because a restored form can hold a
  // number, a contract and people together. The supervisor is sent beside a contract too.
  const conditions = chosen(form.number)
    ? [text('Filter_Object_ID', form.number)]
    : [
        ...(form.contract
          ? [text('Filter_Contract_ID', form.contract)]
          : [text('Filter_Type_S_User', who?.Tipo_Lider), text('Filter_S_User_ID', who?.S_User_ID)]),
        bare('Filter_Created_At_From', formatDateFilterDayBegin(form.createdFrom)),
        bare('Filter_Created_At_To', formatDateFilterDayEnd(form.createdTo)),
        bare('Filter_Supervisor_ID', form.manager?.Ad_User_ID),
        bare('Filter_Change_At_From', formatDateFilterDayBegin(form.changedFrom)),
        bare('Filter_Change_At_To', formatDateFilterDayEnd(form.changedTo)),
        text('Filter_Status_List', form.statuses.join('-')),
        text('Tipo_Processo', form.type?.id),
        text('Cat1', form.category1?.id),
        text('Cat2', form.category2?.id),
        text('Cat3', form.category3?.id),
        text('ExternPro', form.proactive),
      ];
  // This condition is sent with every search, also with one for a single ticket number.
  return getTickets('Filter_RSC eq true', conditions);
}

/**
 * A ticket number locks the other filters, except in a form that has just been restored.
 */
const numbered = ({ number, restored }: Filter) => !!number && !restored;

/** Which fields are locked by the choice in others: a contract and people exclude each other. */
export const locked = {
  // With both a manager and a contract and restored cleared, the contract stays open and the
  // manager is locked. So there is always one of them that the user can empty.
  contract: (form: Filter) => numbered(form) || (!form.restored && !!form.manager && !form.contract),
  manager: (form: Filter) => numbered(form) || (!form.restored && !!form.contract),
  // A consultant needs a manager even in a restored form. Otherwise the manager's lock applies to
  // both.
  consultant: (form: Filter) => !form.manager || locked.manager(form),
};

/**
 * Sets up what the fields share, namely the team, the categories and the translator, and then
 * describes the list. The order of the fields is separate from the order of the conditions in the
 * request.
 */
export const ticketsStatus: Define<Filter, AgingTicket> = (list) => {
  const { screen } = list;
  const translate = injectTranslate();
  const team = teamFields(screen, STATUS);
  const categories = categoryList(screen, false);
  const category = (level: 1 | 2 | 3, above: (form: Filter) => Category | null): SelectField<Filter> => {
    // The category above is read from the form at the time of the call, so the options follow the
    // current choice.
    const field = categoryField(categories, level, () => above(list.form.values()));
    return {
      ...field,
      // Levels 2 and 3 appear once there is something to choose. A level that already has a value
      // is shown without options too, so that a filter in force can't be hidden.
      shown: (form) => level === 1 || field.options.rows().length > 0 || !!form[`category${level}`],
      // Categories depend on the process type, so they stay locked until a type is chosen and its
      // categories are there.
      locked: (form) => numbered(form) || !form.type || !categories.rows().length,
      // A new choice empties the levels below it, as their values belonged to the former one:
      // level 1 empties 2 and 3, and level 2 empties only 3.
      changed: () => (level === 1 ? { category2: null, category3: null } : level === 2 ? { category3: null } : {}),
    };
  };
  return {
    panel: 'open',
    start,
    fields: [
      {
        kind: 'dates',
        from: 'createdFrom',
        to: 'createdTo',
        labels: ['SUPPORT.CREATED_AT_FROM', 'SUPPORT.CREATED_AT_TO'],
        locked: numbered,
      },
      {
        kind: 'dates',
        from: 'changedFrom',
        to: 'changedTo',
        labels: [`${STATUS}.CHANGED_AT_FROM`, `${STATUS}.CHANGED_AT_TO`],
        // The period of change is needed for every search except one by ticket number, which
        // ignores the dates.
        required: ({ number }) => !number,
        locked: numbered,
      },
      {
        kind: 'multiple',
        of: 'statuses',
        id: 'status',
        label: `${STATUS}.STATUS`,
        options: fixedOptions({
          E0003: `${STATUS}.ACTION`,
          E0021: `${STATUS}.CANCELED`,
          E0008: `${STATUS}.CONFIRMED`,
          E0001: `${STATUS}.NEW`,
          E0002: `${STATUS}.PROCESS`,
          E0005: `${STATUS}.PROPOSITION`,
        }),
        locked: numbered,
      },
      {
        kind: 'native',
        of: 'contract',
        id: 'contract',
        label: `${STATUS}.CUSTOMER`,
        options: ownContracts(screen),
        locked: locked.contract,
        // Choosing again ends the restored state, and with it contract and people exclude each
        // other again.
        changed: () => ({ restored: false }),
      },
      {
        ...team.manager,
        locked: locked.manager,
        // The team's own changes come first, and restored is cleared on top of them.
        changed: (form) => ({ ...team.manager.changed(form), restored: false }),
      },
      { ...team.consultant, locked: locked.consultant },
      {
        kind: 'native',
        of: 'proactive',
        id: 'proactive',
        label: `${STATUS}.EFFICIENCY`,
        options: fixedOptions({
          '': `${STATUS}.PROACTIVE_ALL`,
          Z01: `${STATUS}.PROACTIVE_NORMAL`,
          Z02: `${STATUS}.PROACTIVE_MAIN`,
        }),
        locked: numbered,
      },
      {
        kind: 'native',
        of: 'type',
        holdsRow: true,
        id: 'type',
        label: 'SUPPORT.PROCESS_TYPE',
        options: processTypes(screen),
        locked: numbered,
        // Another process type has other categories, so they are loaded anew and the chosen ones
        // are dropped. Without a type, loadFor is called with undefined.
        changed: ({ type }) => {
          categories.loadFor(type?.id);
          return { category1: null, category2: null, category3: null };
        },
      },
      category(1, () => null),
      category(2, ({ category1 }) => category1),
      category(3, ({ category2 }) => category2),
      {
        kind: 'text',
        of: 'number',
        id: 'ticket',
        label: `${STATUS}.TICKET_NUMBER`,
        // Without this, a number typed after coming back from a ticket would leave the other
        // filters unlocked.
        changed: () => ({ restored: false }),
      },
    ],
    searchWhileLoading: true,
    runs: 'on search',
    asked: team.asked,
    request: getListReportAging,
    columns: columns(translate),
    facets: ['ZDesc_Stat', 'cat01', 'cat02', 'cat03', 'priority'],
    sort: { field: 'objectID', order: 'asc' },
    file: { name: 'outsourcing_tickets_status_report', columns: sheet(translate) },
    tickets: {
      number: 'objectID',
      stored,
      loadLists: team.loadLists,
    },
  };
};
