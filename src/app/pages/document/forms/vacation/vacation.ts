/*
 * Defines the vacation document: a first day and a typed number of days, from which the locked
 * last day is calculated. `lastDay` runs for the initial values and again whenever one of the two
 * changes. The same checks, `isAllowed` and `isBarred`, serve both the calculation and the rules,
 * so what the form proposes passes its own rules. Dates and the number are converted on the way to
 * the backend and back.
 */
import {
  addDays,
  daysAgo,
  daysBetween,
  formatDateFilterCurrentTimeWithZone,
  formatDateFilterDayBeginWithZone,
  formatDateFromService,
  isValidDate,
} from '@core/values/dates';
import { DocumentDefinition } from '../document-definition';
import { byKey, injectDescription } from '../document-parts';

interface Vacation {
  ZVX_AntecipateThirteenth: boolean;
  ZVX_PecuniaryAllowance: boolean;
  ZVX_InitialDate: string | null;
  Qty: number | null;
  ZVX_FinalDate: string | null;
}

interface Values {
  first: Date | null;
  /** Number of days as it was typed, such as "05". */
  days: string;
  /**
   * Calculated by `lastDay`, and null while the first day or the number of days isn't valid.
   */
  last: Date | null;
  thirteenth: boolean;
  allowance: boolean;
}

const TEXT = 'REQUEST.INNER.VACATION';
/** Least number of days between the request and the vacation. */
const NOTICE = 15;
/**
 * Numbers as `getDay` gives them, counting from Sunday as 0.
 */
const [THURSDAY, FRIDAY] = [4, 5];

/** A vacation lasts 5 to 30 days. */
const isAllowed = (days: string): boolean => /^\s*(0?[5-9]|[12]\d|30)\s*$/.test(days);
const isBarred = (day: Date): boolean => [THURSDAY, FRIDAY].includes(day.getDay());

/**
 * The first day counts as a day of the vacation, hence one less: 30 days from January 29 end 29
 * days later. The check comes before `Number`, so text such as "8.5" gives null and not a wrong
 * date.
 */
const lastDay = ({ first, days }: Pick<Values, 'first' | 'days'>): Pick<Values, 'last'> => ({
  last: isValidDate(first) && isAllowed(days) ? addDays(first, Number(days) - 1) : null,
});

/**
 * The initial values: the longest vacation, from the first possible day. If it can't start on that day, from the next Monday.
 */
function start(): Values {
  // A negative number of days ago lies ahead, here 15 days from today. Thursday then adds 8 - 4 =
  // 4 days and Friday 8 - 5 = 3, and both arrive at Monday. Moving later keeps the notice.
  const earliest = daysAgo(-NOTICE);
  const period = { first: isBarred(earliest) ? addDays(earliest, 8 - earliest.getDay()) : earliest, days: '30' };
  return { ...period, ...lastDay(period), thirteenth: false, allowance: false };
}

export function vacation(): DocumentDefinition<Values, Vacation> {
  const description = injectDescription(`${TEXT}.DESCRIPTION`);
  return {
    start,
    sections: [
      {
        id: 'vacation-form',
        legend: `${TEXT}.DESCRIPTION`,
        fields: [
          {
            kind: 'date',
            of: 'first',
            id: 'start-date',
            label: `${TEXT}.START_DATE`,
            required: true,
            changed: lastDay,
          },
          {
            kind: 'text',
            of: 'days',
            id: 'days-amount',
            name: 'amount',
            label: `${TEXT}.AMOUNT`,
            required: true,
            changed: lastDay,
          },
          { kind: 'date', of: 'last', id: 'final-date', label: `${TEXT}.FINAL_DATE`, locked: true },
          { kind: 'yesNo', of: 'thirteenth', id: 'anticipation-thirteenth', label: `${TEXT}.ANTECIPATION_SALARY` },
          { kind: 'yesNo', of: 'allowance', id: 'pecuniary-allowance', label: `${TEXT}.PECUNIARY_ALLOWANCE` },
        ],
      },
    ],
    rules: [
      ({ first }) =>
        isValidDate(first) &&
        daysBetween(new Date(), first) < NOTICE && {
          at: 'first',
          message: `${TEXT}.ERRORS.MINIMUM_TERM_REQUEST`,
          atOnce: true,
        },
      ({ first }) =>
        isValidDate(first) && isBarred(first) && { at: 'first', message: `${TEXT}.ERRORS.INVALID_DAY`, atOnce: true },
      ({ days }) => !isAllowed(days) && { at: 'days', message: `${TEXT}.ERRORS.INVALID_DAYS` },
    ],
    focus: 'last',
    store: {
      entity: 'ZVX_Vacation_Insert',
      searchEntity: 'ZVX_Vacation_Read',
      updateEntity: 'ZVX_Vacation_Update',
      key: 'ZVX_Vacation_ID',
      workflow: 'at once',
      // The number is sent without the form in which it was typed: "05" becomes 5.
      body: ({ first, days, last, thirteenth, allowance }) => ({
        DateDoc: formatDateFilterCurrentTimeWithZone(),
        Description: description(),
        DocAction: 'N',
        ZVX_AntecipateThirteenth: thirteenth,
        ZVX_PecuniaryAllowance: allowance,
        ZVX_InitialDate: formatDateFilterDayBeginWithZone(first),
        ZVX_FinalDate: formatDateFilterDayBeginWithZone(last),
        Qty: Number(days),
      }),
      read: byKey(
        'ZVX_Vacation_Read',
        'ZVX_Vacation_ID',
        '$select=DateDoc,Description,ZVX_AntecipateThirteenth,ZVX_PecuniaryAllowance,ZVX_InitialDate,Qty,ZVX_FinalDate',
      ),
      // A record without a quantity gives an empty text, which `isAllowed` rejects, and not the
      // word "null". The last day is taken as stored and isn't calculated again here.
      fill: (record) => ({
        first: formatDateFromService(record.ZVX_InitialDate),
        days: String(record.Qty ?? ''),
        last: formatDateFromService(record.ZVX_FinalDate),
        thirteenth: record.ZVX_AntecipateThirteenth,
        allowance: record.ZVX_PecuniaryAllowance,
      }),
    },
  };
}
