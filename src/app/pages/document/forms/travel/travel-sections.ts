/*
 * Describes the part of a trip's page that deals with its services: four boxes to tick, and a
 * section of fields for each ticked one. The small builders below turn a name, an id and a label
 * into a field, so the lists read like the page itself. Ticking or unticking a box runs
 * `serviceChanged`, which takes names and initial values from `freshService`; each section's
 * `shown` reads the same flag as its box.
 */
import { TextKey } from '@core/texts/dictionaries';
import { Field, Section } from '@forms/field';
import { Moment, Place, Service, Values } from './travel-record';
import { freshService } from './travel-rules';

const TEXT = 'REQUEST.INNER.LOGISTICS';

/** What a service holds after its box was ticked or unticked: nothing of an unticked one may come back later. */
function serviceChanged(box: Service, values: Values): Partial<Values> {
  // Needed for an unticked box too, because its keys tell which values belong to the service. For
  // a flight these are its two moments, its places and `baggage`.
  const fresh = freshService(box, values);
  // Relies on `values` holding the new state of the box already.
  return values[box] ? fresh : Object.fromEntries(Object.keys(fresh).map((name) => [name, null]));
}

const box = (of: Service, id: string, label: TextKey): Field<Values> => ({
  kind: 'check',
  of,
  id,
  label,
  changed: (values) => serviceChanged(of, values),
});
const moment = (of: Moment, id: string, label: TextKey): Field<Values> => ({
  kind: 'dateTime',
  of,
  id,
  label,
  required: true,
});
const place = (of: Place, id: string, label: TextKey): Field<Values> => ({
  kind: 'text',
  of,
  id,
  label,
  max: 255,
  required: true,
});

/** The boxes for selecting the four services. */
export const serviceBoxes: Field<Values>[] = [
  box('ZV_IsAirlineTicket', 'flight-ticket', `${TEXT}.FLAGS.FLIGHT_TICKET`),
  box('ZV_IsAccommodation', 'hotel-booking', `${TEXT}.FLAGS.HOTEL`),
  box('ZV_IsRentCar', 'car-rental', `${TEXT}.FLAGS.CAR_RENTAL`),
  box('ZV_IsRoadTicket', 'road-ticket', `${TEXT}.FLAGS.ROAD_TICKET`),
];

/**
 * The order counts: the definition of the trip flattens these fields into the page order by which
 * `focusIn` picks the lowest error.
 */
export const serviceSections: Section<Values>[] = [
  {
    legend: `${TEXT}.FLIGHT.TITLE`,
    // An unticked service is not asked for its required fields: a trip without any service passes
    // although its moments are null.
    shown: (values) => values.ZV_IsAirlineTicket,
    fields: [
      moment('ZV_OutwardFlight', 'date-flight-outward', `${TEXT}.FLIGHT.OUTWARD_FLIGHT`),
      place('ZV_OutwardTrip', 'flight-outward-trip', `${TEXT}.FLIGHT.OUTWARD_TRIP`),
      moment('ZV_ReturnFlight', 'date-flight-return', `${TEXT}.FLIGHT.RETURN_FLIGHT`),
      place('ZV_ReturnTrip', 'flight-return-trip', `${TEXT}.FLIGHT.RETURN_TRIP`),
      { kind: 'yesNo', of: 'baggage', id: 'baggage-dispatch', label: `${TEXT}.FLAGS.BAGGAGE_DISPATCH`, required: true },
    ],
  },
  {
    legend: `${TEXT}.HOTEL.TITLE`,
    shown: (values) => values.ZV_IsAccommodation,
    fields: [
      moment('ZV_CheckIn', 'date-hotel-checkin', `${TEXT}.HOTEL.CHECK_IN`),
      moment('ZV_CheckOut', 'date-hotel-checkout', `${TEXT}.HOTEL.CHECK_OUT`),
      {
        kind: 'area',
        of: 'ZV_AccommodationLocation',
        id: 'location',
        rowId: 'hotel-location',
        label: `${TEXT}.HOTEL.LOCATION`,
        rows: 5,
        max: 255,
        required: true,
      },
    ],
  },
  {
    legend: `${TEXT}.CAR.TITLE`,
    shown: (values) => values.ZV_IsRentCar,
    fields: [
      moment('ZV_RentCarCheckIn', 'date-car-pickup', `${TEXT}.CAR.CHECK_IN`),
      place('ZV_RentCarPickUp', 'car-pickup-place', `${TEXT}.CAR.PICK_UP`),
      moment('ZV_RentCarCheckOut', 'date-car-return', `${TEXT}.CAR.CHECK_OUT`),
      place('ZV_RentCarReturn', 'car-return-place', `${TEXT}.CAR.RETURN`),
    ],
  },
  {
    legend: `${TEXT}.ROAD.TITLE`,
    shown: (values) => values.ZV_IsRoadTicket,
    fields: [
      moment('ZV_OutwardRoadDate', 'outward-road-date', `${TEXT}.ROAD.OUTWARD_DATE`),
      place('ZV_OutwardRoadTrip', 'outward-road-trip', `${TEXT}.ROAD.OUTWARD_TRIP`),
      moment('ZV_ReturnRoadDate', 'return-road-date', `${TEXT}.ROAD.RETURN_DATE`),
      place('ZV_ReturnRoadTrip', 'return-road-trip', `${TEXT}.ROAD.RETURN_TRIP`),
    ],
  },
];
