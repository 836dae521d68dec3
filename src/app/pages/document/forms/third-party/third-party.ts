/*
 * Defines the form in which a service from an external supplier is requested, together with its
 * conversion to and from the backend's record. The form's values have the shape of `start`.
 * `plain` maps those that need no conversion of their own, while the store's `body` and `fill` add
 * the two dates. A change of either date recalculates `days`, and an undetermined period empties
 * both the end date and the duration.
 */
import { bare } from '@core/backend/query';
import { Screen } from '@core/screen/screen';
import {
  daysBetween,
  formatDateFilterCurrentTimeWithZone,
  formatDateFromService,
  isValidDate,
  lateFrom,
} from '@core/values/dates';
import { DocumentDefinition } from '../document-definition';
import { namedRows } from '../document-lists';
import { byKey, injectMoney, storedAs, zoned } from '../document-parts';

/** A service that an external supplier is to provide. */
interface ThirdPartyService {
  /**
   * Only the columns that `fill` converts itself are named here; the others go through
   * `plain.read`.
   */
  DateFrom: string | null;
  DateTo: string | null;
}

/**
 * `Values` takes its type from this object, so the casts matter: without one, `from` would accept
 * nothing but null. `cost` starts at 0, and the first rule refuses exactly that 0, so an untouched
 * amount doesn't pass; null is left to the field's `required`.
 */
export const start = {
  org: null as number | null,
  unit: null as number | null,
  justification: '',
  from: null as Date | null,
  to: null as Date | null,
  /** Whether the service has no end date. */
  open: false,
  days: 0,
  monthly: false,
  cost: 0 as number | null,
  place: '',
  partner: '',
};
type Values = typeof start;

/**
 * One set of pairs serves both directions, `write` and `read`. The dates `from` and `to` are
 * absent because they are converted separately. A value added to `start` needs a pair here, or a
 * line of its own in both `body` and `fill`, or it isn't stored.
 */
const plain = storedAs(start, {
  org: 'AD_Org_ID',
  unit: 'ZV_BusinessUnit_ID',
  justification: 'ZVX_Specification',
  open: 'ZV_IsUndeterminedPeriod',
  monthly: 'ZVX_IsMonthlyCost',
  cost: 'Cost',
  days: 'Duration',
  place: 'ZVX_ServiceLocation',
  partner: 'ZVX_BPIndication',
});

const TEXT = 'REQUEST.INNER.THIRD_PARTY';

/** Calculates the number of days between the two dates. Their order doesn't matter. */
const duration = ({ open, from, to }: Values): Partial<Values> => ({
  days: !open && isValidDate(from) && isValidDate(to) ? Math.abs(daysBetween(from, to)) : 0,
});

const ofTheFirm = { where: bare('AD_Client_ID', 1000000), order: 'Name asc' };

export function thirdParty({ screen }: { screen: Screen }): DocumentDefinition<Values, ThirdPartyService> {
  const orgs = namedRows(screen, 'AD_Org', ofTheFirm);
  const units = namedRows(screen, 'ZV_BusinessUnit', ofTheFirm);
  const money = injectMoney();
  // `as const` keeps `kind` as the literal 'single'. Otherwise it would widen to `string`, and the
  // fields that spread this object would no longer match a kind of field.
  const choice = { kind: 'single', holdsNumber: true, required: true } as const;
  return {
    start,
    lists: [orgs, units],
    sections: [
      {
        legend: `${TEXT}.DESCRIPTION`,
        fields: [
          { ...choice, of: 'org', id: 'org', name: 'select-org', label: `${TEXT}.ORG`, options: orgs },
          { ...choice, of: 'unit', id: 'bu', name: 'select-bu', label: `${TEXT}.BUSINESS_UNIT`, options: units },
          {
            kind: 'area',
            of: 'justification',
            id: 'justification',
            label: `${TEXT}.JUSTIFICATION`,
            max: 255,
            rows: 5,
            required: true,
          },
          { kind: 'date', of: 'from', id: 'dateFrom', label: `${TEXT}.DATE_FROM`, required: true, changed: duration },
          {
            kind: 'check',
            of: 'open',
            id: 'undetermined-period',
            label: `${TEXT}.UNDETERMINED_PERIOD`,
            // `body` sends `to` whatever `open` says, so the end date has to be emptied here, or a
            // date that is no longer visible would be stored. Unticking restores nothing: the user
            // enters the end date again, and `duration` then sets `days`.
            changed: ({ open }) => (open ? { to: null, days: 0 } : {}),
          },
          {
            kind: 'date',
            of: 'to',
            id: 'dateTo',
            label: `${TEXT}.DATE_TO`,
            required: true,
            // `duration` and the rule on the order of the dates test `open` too, so an
            // undetermined period neither shows, counts nor compares an end date.
            shown: ({ open }) => !open,
            changed: duration,
          },
          { kind: 'number', of: 'days', id: 'duration', label: `${TEXT}.DURATION`, locked: true },
          { kind: 'check', of: 'monthly', id: 'isMonthlyCost', label: `${TEXT}.IS_MONTHLY_COST` },
          {
            kind: 'number',
            of: 'cost',
            id: 'cost',
            label: `${TEXT}.COST`,
            min: 0,
            step: 0.01,
            required: true,
            text: ({ cost }) => money(cost),
          },
          { kind: 'text', of: 'place', id: 'serviceLocation', label: `${TEXT}.SERVICE_LOCATION`, max: 120 },
          { kind: 'area', of: 'partner', id: 'bpIndication', label: `${TEXT}.BPIDICATION`, max: 255, rows: 5 },
        ],
      },
    ],
    rules: [
      ({ cost }) => cost === 0 && { at: 'cost', message: 'APP.FIELD_REQUIRED' },
      ({ open, from, to }) =>
        !open && lateFrom(from, to) && { at: 'from', message: 'SYSTEM.FROM_DATE_TO_DATE', focus: 'to' },
    ],
    focus: ['org', 'unit', 'justification', 'to', 'from', 'cost'],
    store: {
      entity: 'ZVX_ThirdPartyService',
      key: 'ZVX_ThirdPartyService_ID',
      workflow: false,
      // `DateDoc` comes from the clock whenever a body is built, not from the form.
      body: (values, description) => ({
        ...plain.write(values),
        Description: description,
        DateDoc: formatDateFilterCurrentTimeWithZone(),
        DateFrom: zoned(values.from),
        DateTo: zoned(values.to),
      }),
      read: byKey('ZVX_ThirdPartyService', 'ZVX_ThirdPartyService_ID'),
      // `days` is not recalculated on opening: the stored `Duration` stands until one of the dates
      // changes.
      fill: (record) => ({
        ...plain.read(record),
        from: formatDateFromService(record.DateFrom),
        to: formatDateFromService(record.DateTo),
      }),
    },
  };
}
