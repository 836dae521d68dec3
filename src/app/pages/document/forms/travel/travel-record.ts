/*
 * Translates a trip between the form's values and the backend's record, and describes the reads
 * for users, projects and a stored trip. The table `services` drives most of it: the types, the
 * start values and both conversions are derived from its field names. `toValues` turns what
 * `getTrip` reads into values, and `toBody` turns values into the record to be sent.
 */
import { bare, filter } from '@core/backend/query';
import { mapRead, Read } from '@core/backend/read';
import {
  formatDateFilterCurrentTimeWithZone,
  formatDateFilterDayBeginWithZone,
  formatDateFilterDayEndWithZone,
  formatDateFromService,
} from '@core/values/dates';
import { byKey, storedDay, zoned } from '../document-parts';

/** A person who can travel or approve a trip. */
export interface User {
  ID: number;
  Name: string;
  Supervisor_ID?: number | null;
  Is_Supervisor?: 'Y' | 'N';
}

interface ProjectRow {
  Project_Name: string;
  AD_Org_ID?: number;
  AD_Org_Name?: string;
  ZV_BusinessUnit_ID?: number;
  ZV_BusinessUnitName?: string;
  ZV_Manager_ID?: number;
  ZV_ChargeCustomer?: boolean;
  C_Order_ID?: number;
}

/** Projects have no id, so their position in the list is used as `place`. */
export type Project = ProjectRow & { place: number };

/** The four services, with the backend's field names: the box that selects each, its first and last date, and its places. */
export const services = {
  ZV_IsAirlineTicket: { moments: ['ZV_OutwardFlight', 'ZV_ReturnFlight'], places: ['ZV_OutwardTrip', 'ZV_ReturnTrip'] },
  ZV_IsAccommodation: { moments: ['ZV_CheckIn', 'ZV_CheckOut'], places: ['ZV_AccommodationLocation'] },
  ZV_IsRentCar: {
    moments: ['ZV_RentCarCheckIn', 'ZV_RentCarCheckOut'],
    places: ['ZV_RentCarPickUp', 'ZV_RentCarReturn'],
  },
  ZV_IsRoadTicket: {
    moments: ['ZV_OutwardRoadDate', 'ZV_ReturnRoadDate'],
    places: ['ZV_OutwardRoadTrip', 'ZV_ReturnRoadTrip'],
  },
} as const;
/**
 * These types follow from the `as const` above: it keeps the field names as literals, so a
 * misspelt name fails to compile instead of becoming just another string.
 */
export type Service = keyof typeof services;
export type Moment = (typeof services)[Service]['moments'][number];
export type Place = (typeof services)[Service]['places'][number];
export const boxes = Object.keys(services) as Service[];
/**
 * Flat lists of the date and place fields, needed to give each of them a start value.
 */
const moments = boxes.flatMap((box): readonly Moment[] => services[box].moments);
const places = boxes.flatMap((box): readonly Place[] => services[box].places);

/**
 * Gives every name the same value. `Object.fromEntries` forgets the names in its type, so the cast
 * brings them back; without it, `Values` wouldn't know the services' fields.
 */
const each = <Name extends string, T>(names: readonly Name[], value: T) =>
  Object.fromEntries(names.map((name) => [name, value])) as Record<Name, T>;

export const start = {
  traveller: null as User | null,
  project: null as Project | null,
  approver: null as User | null,
  /** Id of the approver in a stored draft. He is suggested again when another project is chosen. */
  storedApprover: null as number | null,
  from: null as Date | null,
  to: null as Date | null,
  /** The last days of the trip that could be read. The services' dates on these days move with it. */
  formerFrom: null as Date | null,
  formerTo: null as Date | null,
  charge: null as boolean | null,
  comments: '',
  ...each(boxes, false),
  baggage: null as boolean | null,
  ...each(moments, null as Date | null),
  ...each(places, null as string | null),
};
export type Values = typeof start;

/**
 * The boxes, dates and places are typed from `services`, but the `$select` of `getTrip` is written
 * by hand. A field added to `services` has to be added there too, or it won't be read.
 */
export interface Trip extends Record<Service, boolean>, Record<Moment | Place, string | null> {
  Comments: string | null;
  DateFrom: string | null;
  DateTo: string | null;
  ProjectName: string;
  ZV_ChargeCustomer: boolean;
  ZV_IsBaggageDispatch: boolean | null;
  ZV_BusinessUnit_ID_Ex: { Name: string } | null;
  AD_Org_ID_Ex: { Name: string } | null;
  AD_User_ID_Ex: { AD_User_ID: number; Name: string } | null;
  ZV_Manager_ID_Ex: { AD_User_ID: number; Name: string } | null;
}

/**
 * Sent twice by `toBody`, as the document type and as its target.
 */
const DOCUMENT_TYPE = 1000073;

export const getUsers = (): Read<User[]> => ({ entity: 'User' });

/**
 * `place` is the index in this one answer, starting at 0. It identifies a project only within the
 * list it came from and isn't sent to the backend.
 */
export function getProjects(user: number): Read<Project[]> {
  const read: Read<ProjectRow[]> = { entity: 'UserProject', query: filter(bare('AD_User_ID', user)) };
  return mapRead(read, (rows) => rows.map((row, place) => ({ ...row, place })));
}

export const getTrip = byKey<Trip>(
  'ZV_Logistic',
  'ZV_Logistic_ID',
  '$select=DocStatus,Comments,DateFrom,DateTo,ProjectName,ZV_ChargeCustomer,ZV_IsAirlineTicket,ZV_IsAccommodation,' +
    'ZV_IsRentCar,ZV_OutwardFlight,ZV_ReturnFlight,ZV_OutwardTrip,ZV_ReturnTrip,ZV_CheckIn,ZV_CheckOut,' +
    'ZV_RentCarCheckIn,ZV_RentCarCheckOut,ZV_RentCarPickUp,ZV_RentCarReturn,ZV_IsRoadTicket,ZV_OutwardRoadDate,' +
    'ZV_OutwardRoadTrip,ZV_ReturnRoadDate,ZV_ReturnRoadTrip,ZV_IsBaggageDispatch,ZV_AccommodationLocation',
  '$expand=ZV_BusinessUnit_ID_Ex($select=ZV_BusinessUnit_ID,Name),AD_Org_ID_Ex($select=AD_Org_ID,Name),' +
    'AD_User_ID_Ex($select=AD_User_ID,Name),ZV_Manager_ID_Ex($select=AD_User_ID,Name)',
);

/** The request body of a trip. `kind` is the name of such documents in the description. */
export function toBody(values: Values, Comments: string, kind: string): object {
  // `from` and `to` must be set before this is called: the description uses both without a check
  // for null.
  const { traveller, project, approver, from, to } = values;
  // The dates and places of a service that isn't selected are sent as null, whatever the form
  // still holds. If a rental car was filled in and then unticked, `ZV_IsRentCar` is false and its
  // two dates and two places are null.
  const booked = boxes.flatMap((box) => [
    [box, values[box]],
    ...services[box].moments.map((name) => [name, values[box] ? zoned(values[name]) : null]),
    ...services[box].places.map((name) => [name, values[box] ? values[name] : null]),
  ]);
  // The order counts. `ZV_AccommodationLocation` comes after the spread and replaces the null from
  // `booked`, so the location is sent even if no accommodation is selected. Baggage is false
  // without an airline ticket; with one, it is the value entered, which may be null.
  return {
    AD_Org_ID: project?.AD_Org_ID,
    AD_User_ID: traveller?.ID,
    C_DocType_ID: DOCUMENT_TYPE,
    C_DocTypeTarget_ID: DOCUMENT_TYPE,
    C_Order_ID: project?.C_Order_ID,
    Comments,
    DateDoc: formatDateFilterCurrentTimeWithZone(),
    DateFrom: formatDateFilterDayBeginWithZone(from),
    DateTo: formatDateFilterDayEndWithZone(to),
    Description: `${kind}: ${traveller?.Name ?? ''} (${storedDay(from!)} - ${storedDay(to!)})`,
    ZV_BusinessUnit_ID: project?.ZV_BusinessUnit_ID,
    ZV_ChargeCustomer: values.charge,
    ZV_Manager_ID: approver?.ID,
    ProjectName: project?.Project_Name,
    ...Object.fromEntries(booked),
    ZV_AccommodationLocation: values.ZV_AccommodationLocation,
    ZV_IsBaggageDispatch: values.ZV_IsAirlineTicket && values.baggage,
  };
}

/**
 * A missing person stays null, so an unassigned traveller or approver reads as not chosen.
 */
const toUser = (person: Trip['AD_User_ID_Ex']): User | null => person && { ID: person.AD_User_ID, Name: person.Name };

/**
 * The result is partial: for a service that wasn't selected, neither the box nor its dates and
 * places are included, even if the record has values for them.
 */
export function toValues(trip: Trip): Partial<Values> {
  const [from, to] = [formatDateFromService(trip.DateFrom), formatDateFromService(trip.DateTo)];
  const booked = boxes
    .filter((box) => trip[box])
    .flatMap((box) => [
      [box, true],
      ...services[box].moments.map((name) => [name, formatDateFromService(trip[name])]),
      ...services[box].places.map((name) => [name, trip[name]]),
    ]);
  // The project is rebuilt from names alone. Its place of -1 can't match a row of `getProjects`,
  // and it has none of the ids that `toBody` takes from such a row. `formerFrom` and `formerTo`
  // start out equal to the trip's dates, so there is something to compare with when the user first
  // moves the trip.
  return {
    traveller: toUser(trip.AD_User_ID_Ex),
    project: {
      place: -1,
      Project_Name: trip.ProjectName,
      AD_Org_Name: trip.AD_Org_ID_Ex?.Name,
      ZV_BusinessUnitName: trip.ZV_BusinessUnit_ID_Ex?.Name,
    },
    approver: toUser(trip.ZV_Manager_ID_Ex),
    storedApprover: trip.ZV_Manager_ID_Ex?.AD_User_ID ?? null,
    from,
    to,
    formerFrom: from,
    formerTo: to,
    charge: trip.ZV_ChargeCustomer,
    comments: trip.Comments ?? '',
    baggage: trip.ZV_IsBaggageDispatch,
    ...Object.fromEntries(booked),
  };
}
