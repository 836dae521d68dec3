/*
 * Defines the statement of points in two variants, one by customer and one by sales
 * representative. `pointsOf` picks the entry of `VARIANTS` for its owner and fills one common
 * definition with that entry's options, name columns, point fields and file name. The options of
 * owners come first: their result decides whether the panel opens, whether a warning appears and
 * whether the search starts by itself. The chosen owner then goes to `getBalance` together with
 * the other filters.
 */
import { tidied } from '@core/backend/read';
import { formatDateFilterDayBegin, formatDateFilterDayEnd } from '@core/values/dates';
import { SelectField } from '@forms/field';
import { lookup } from '@forms/option-list';
import { Define } from '@lists/list';
import {
  customersWithPoints,
  getBalance,
  getSolicitationTypes,
  PointsOwner,
  StatementRow,
} from '@lookups/reference-programme';
import { codes } from '@lookups/references';
import { getSalesRepresentative } from '@lookups/sales';
import { Column } from '@shared/table/table-column';

const start = {
  /** The customer or the representative whose points are asked for. */
  owner: null as string | null,
  statuses: [] as string[],
  types: [] as string[],
  from: null as Date | null,
  to: null as Date | null,
};
type Filter = typeof start;

/**
 * This lookup and the next are shared recipes. The options belong to a screen only when `pointsOf`
 * calls them with one.
 */
const representatives = lookup(() => tidied(getSalesRepresentative()), {
  id: 'ID',
  text: 'Name',
});
const activityTypes = lookup(() => getSolicitationTypes(null), { id: 'ZV_CRPActivityType_ID', text: 'Name' });

const CRP = 'CRP.DISPLAY';

/**
 * The related record may be missing from a row; the cell then has no value.
 */
const customer: Column<StatementRow> = { caption: 'APP.CUSTOMER', value: (row) => row.C_BPartner_ID_Ex?.Name };
const representative: Column<StatementRow> = { caption: `${CRP}.SALES_REP`, value: (row) => row.SalesRep_ID_Ex?.Name };

/**
 * The keys are the possible owners and also name the filter sent to `getBalance`. The fields in
 * `points` must keep the order incentive, rescued, valid, balance, because they are taken by
 * position. `as const` keeps the field names as literal types, so they can be checked against the
 * row.
 */
const VARIANTS = {
  customer: {
    owners: customersWithPoints,
    field: { id: 'customer', label: 'APP.CUSTOMER', onlyEntry: 'locked' },
    names: [customer, representative],
    points: ['ZV_IncentivePoints', 'ZV_RescuedPoints', 'validpoints', 'Balance'],
    file: 'crp_report',
  },
  representative: {
    owners: representatives,
    field: { id: 'salesRep', label: `${CRP}.SALES_REP`, onlyEntry: 'free', clearsOnlyEntry: true },
    names: [representative, customer],
    points: ['ZV_AEIncentivePoints', 'ZV_AERescuedPoints', 'aevalidpoints', 'ZV_AEBalance'],
    file: 'crp_ae_report',
  },
} as const;

/** The statement of points of the reference programme, of one customer or of one sales representative. */
export const pointsOf =
  (owner: PointsOwner): Define<Filter, StatementRow> =>
  (list) => {
    const { screen } = list;
    const variant = VARIANTS[owner];
    const owners = variant.owners(screen, {
      // Called with the loaded owners. An empty list gets a warning, since the user could
      // otherwise not tell why the field is locked.
      loaded: (rows: readonly unknown[]) => {
        if (!rows.length) screen.tell('warning', 'REQUEST.INNER.CRP.MESSAGES.NO_CUSTOMERS_FOUND');
      },
    });
    // Opens the panel if the user has a choice to make, or if the list has to be loaded again.
    owners.whenEnded(() => (owners.rows().length > 1 || owners.failed()) && list.panel.collapsed.set(false));
    const types = activityTypes(screen);
    // With `keepsRows` the rows on the screen keep their status names while Clear loads the list again.
    const statuses = codes('ZV_CRPActivity', 'DocStatus')(screen, { keepsRows: true });
    const ownerField: SelectField<Filter> = {
      ...variant.field,
      kind: 'native',
      of: 'owner',
      options: owners,
      required: true,
      // Without owners there is nothing to choose, and `ready` then keeps the search from running.
      locked: () => !owners.rows().length,
    };
    const [incentive, rescued, valid, balance] = variant.points;

    return {
      panel: 'collapsed',
      start,
      // Loads the types and statuses again, but not the owners, whose result also controls the
      // panel and the first search.
      cleared: () => {
        types.load();
        statuses.load();
        return start;
      },
      fields: [
        ownerField,
        { kind: 'multiple', of: 'statuses', id: 'status', label: 'APP.STATUS', options: statuses },
        { kind: 'multiple', of: 'types', id: 'type', label: `${CRP}.ACTIVITY_TYPE`, options: types },
        { kind: 'dates', from: 'from', to: 'to', labels: [`${CRP}.DATE_FROM`, `${CRP}.DATE_TO`] },
      ],
      ready: (form) => !!form.owner,
      // When the screen opens, an owner is chosen only if the list has a single entry. Only then does the search start by
      // itself.
      runs: 'on open',
      waitsFor: [owners],
      // With one owner the form is already filled and `goOn` starts the request. With none or
      // several the value is null, `goOn` isn't called and nothing is sent.
      beforeSearch: (goOn) => list.form.values().owner && goOn(),
      // The computed key puts the same form value under the owner's name: 'customer' gives `{
      // customer: form.owner }`, 'representative' gives `{ representative: form.owner }`.
      request: (form) =>
        getBalance(
          {
            [owner]: form.owner,
            types: form.types,
            statuses: form.statuses,
            from: formatDateFilterDayBegin(form.from),
            to: formatDateFilterDayEnd(form.to),
          },
          owner,
        ),
      none: { message: 'com.zv.tessera.app-006' },
      columns: [
        ...variant.names,
        { caption: `${CRP}.DOCUMENT_NO`, field: 'DocumentNo' },
        { caption: `${CRP}.DOCUMENT_DATE`, field: 'DateDoc', type: 'date' },
        { caption: 'APP.STATUS', value: (row) => statuses.textOf(row.DocStatus), class: 'single-line-cell' },
        { caption: `${CRP}.ACTIVITY_TYPE`, value: (row) => row.ZV_CRPActivityType_ID_Ex?.Name },
        { caption: `${CRP}.INCENTIVE_POINTS`, field: incentive, type: 'number' },
        { caption: `${CRP}.RESCUED_POINTS`, field: rescued, type: 'number' },
        { caption: `${CRP}.VALID_POINTS`, field: valid, type: 'number' },
        { caption: `${CRP}.BALANCE`, field: balance, type: 'number', class: 'bold-cell' },
      ],
      file: { name: variant.file },
    };
  };
