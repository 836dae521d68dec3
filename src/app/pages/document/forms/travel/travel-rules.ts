import { TextKey } from '@core/texts/dictionaries';
import { isValidDate, startOfDay } from '@core/values/dates';
import { Fault, Rule, ValueName } from '@forms/field';
import { boxes, Moment, Service, services, Values } from './travel-record';

const TEXT = 'REQUEST.INNER.LOGISTICS.MESSAGES';

/** Combines a day with a time; null if the day is missing or invalid. */
const on = (day: Date | null, ...time: [hours: number, minutes?: number, seconds?: number]): Date | null =>
  isValidDate(day) ? new Date(day.getFullYear(), day.getMonth(), day.getDate(), ...time) : null;

/** The initial values of a service that is ticked. It lasts as long as the trip; a hotel is booked from noon to noon. */
export function freshService(box: Service, { from, to }: Values): Partial<Values> {
  const { moments, places } = services[box];
  const [begin, end] = box === 'ZV_IsAccommodation' ? [on(from, 12), on(to, 12)] : [on(from, 0), on(to, 23, 59, 59)];
  return {
    [moments[0]]: begin,
    [moments[1]]: end,
    ...Object.fromEntries(places.map((name) => [name, ''])),
    ...(box === 'ZV_IsAirlineTicket' ? { baggage: false } : {}),
  };
}

/** Takes a moment on a day of the trip along to its new day, at the same time. One on any other day stays. */
const follow = (moment: Date | null | undefined, before: Date | null, day: Date | null): Date | null | undefined =>
  isValidDate(moment) && isValidDate(day) && +on(moment, 0)! === +on(before, 0)!
    ? on(day, moment.getHours(), moment.getMinutes(), moment.getSeconds())
    : moment;

/** Called when the trip moves: what its services have on its former first and last day moves along. */
export function moveServices(values: Values): Partial<Values> {
  const { from, to, formerFrom, formerTo } = values;
  const moved = boxes.flatMap((box) => {
    if (!values[box]) return [];
    const [first, last] = services[box].moments;
    const fresh = freshService(box, values);
    return [
      [first, follow(values[first] ?? fresh[first], formerFrom, from)],
      [last, follow(values[last] ?? fresh[last], formerTo, to)],
    ];
  });
  return {
    ...Object.fromEntries(moved),
    formerFrom: isValidDate(from) ? from : formerFrom,
    formerTo: isValidDate(to) ? to : formerTo,
  };
}

/**
 * Makes dates comparable. A missing date is earlier than any other. Comparisons with an invalid one are always false; its own
 * field reports the error.
 */
const instant = (date: Date | null): number => (date ? date.getTime() : -Infinity);

function instantsOf({ from, to }: Values) {
  return {
    today: startOfDay(new Date()),
    first: instant(on(from, 0) ?? from),
    last: instant(on(to, 23, 59, 59) ?? to),
  };
}

type Instants = ReturnType<typeof instantsOf> & { begin: number; end: number };

/** Creates a rule for the beginning (0) or end (1) of a service. It only applies if the service is selected. */
const ruleOf =
  (box: Service, which: 0 | 1, message: TextKey, fails: (instants: Instants) => boolean): Rule<Values> =>
  (values) => {
    const names: readonly Moment[] = services[box].moments;
    const [begin, end] = names.map((name) => instant(values[name]));
    return values[box] && fails({ ...instantsOf(values), begin, end }) && { at: names[which], message };
  };

const leavesAmiss = ({ begin, end, first, today }: Instants) => begin >= end || begin < first || begin <= today;
const returnsAmiss = ({ begin, end, last }: Instants) => end <= begin || end > last;
const beginsInThePast = ({ begin, today }: Instants) => begin < today;
const endsTooSoon = ({ begin, end }: Instants) => end <= begin;

/** Rules for the dates of a trip. Missing dates are reported by their fields, before these rules. */
export const rules: Rule<Values>[] = [
  (values) => {
    const { first, today } = instantsOf(values);
    return first < today && { at: 'from', message: `${TEXT}.DATE_FROM_BEFORE_NOW` };
  },
  (values) => {
    const { first, last } = instantsOf(values);
    return last < first && { at: 'to', message: `${TEXT}.DATE_TO_BEFORE_FROM` };
  },
  ruleOf('ZV_IsAirlineTicket', 0, `${TEXT}.FLIGHT_OUTWARD_BEFORE_NOW`, leavesAmiss),
  ruleOf('ZV_IsAirlineTicket', 1, `${TEXT}.FLIGHT_RETURN_BEFORE_OUTWARD`, returnsAmiss),
  ruleOf('ZV_IsAccommodation', 0, `${TEXT}.HOTEL_CHECKIN_BEFORE_NOW`, beginsInThePast),
  ruleOf('ZV_IsAccommodation', 1, `${TEXT}.HOTEL_CHECKOUT_BEFORE_CHECKIN`, endsTooSoon),
  ruleOf('ZV_IsRentCar', 0, `${TEXT}.CAR_PICKUP_BEFORE_NOW`, beginsInThePast),
  ruleOf('ZV_IsRentCar', 1, `${TEXT}.CAR_RETURN_BEFORE_PICKUP`, endsTooSoon),
  ruleOf('ZV_IsRoadTicket', 0, `${TEXT}.ROAD_OUTWARD_BEFORE_NOW`, leavesAmiss),
  ruleOf('ZV_IsRoadTicket', 1, `${TEXT}.ROAD_RETURN_BEFORE_NOW`, (at) => returnsAmiss(at) || at.end <= at.today),
  ...services.ZV_IsRoadTicket.places.map(
    (at): Rule<Values> =>
      (values) =>
        values.ZV_IsRoadTicket && values[at] === 'null' && { at, message: 'APP.FIELD_REQUIRED' },
  ),
];

/** If these values have an error, they get the focus even when there is another error above them. */
const takeOver: ValueName<Values>[] = [
  'charge',
  'baggage',
  'ZV_AccommodationLocation',
  ...services.ZV_IsRoadTicket.moments,
  ...services.ZV_IsRoadTicket.places,
];

/** Chooses the error that gets the focus: the lowest on the page among the first ordinary error and those in `takeOver`. */
export const focusIn =
  (page: readonly ValueName<Values>[]) =>
  (faults: readonly Fault<Values>[]): Fault<Values> | undefined => {
    const ordered = page.flatMap((name) => faults.find(({ at }) => at === name) ?? []);
    const first = ordered.find(({ at }) => !takeOver.includes(at));
    return ordered.filter((fault) => fault === first || takeOver.includes(fault.at)).at(-1);
  };
