/*
 * Tests the trip form from its rules up to what is sent to the backend. Most of the cases open the
 * form with prepared backend answers, enter values as a user would, and compare the form's values
 * or the saved body. The order of `enter` and `answerAll` is part of what is tested, because lists
 * that arrive late must not overwrite what was entered before. The cases take 10 January 2024 as
 * the current day.
 */
import { describe, expect, it } from 'vitest';
import { documentTester, january, request } from '../testing';
import { travel } from './travel';
import { services, Service, start, toBody, type User as Traveller, Values } from './travel-record';
import { freshService } from './travel-rules';

const { open, backend } = documentTester();

/**
 * Ada is supervised by Bo and is no supervisor herself; Bo and Cy are, so each of them may approve
 * a trip of his own.
 */
const User: Traveller[] = [
  { ID: 7, Name: 'Ada', Supervisor_ID: 8, Is_Supervisor: 'N' },
  { ID: 8, Name: 'Bo', Is_Supervisor: 'Y' },
  { ID: 9, Name: 'Cy', Is_Supervisor: 'Y' },
];
/**
 * The manager is Cy, not Ada's supervisor. For Ada on this project both Bo and Cy can approve, and
 * the tests can tell a proposed approver (9) from another choice (8).
 */
const mill = {
  Project_Name: 'Mill',
  AD_Org_ID: 1,
  ZV_BusinessUnit_ID: 2,
  ZV_Manager_ID: 9,
  ZV_ChargeCustomer: true,
  C_Order_ID: 30,
};
const days = { from: january(15), to: january(17) };

/** The values of a service right after its box was ticked, with its places filled in. */
const ticked = (box: Service, period = days): Partial<Values> => ({
  ...period,
  [box]: true,
  ...freshService(box, { ...start, ...period }),
  ...Object.fromEntries(services[box].places.map((name) => [name, 'Lima'])),
});
/**
 * The names depend on the order of the keys in `services`. If that order changes, `flight` would
 * silently hold another service.
 */
const [flight, hotel, car, road] = (Object.keys(services) as Service[]).map((box) => ticked(box));
/**
 * The shortest trip that passes: it starts at midnight today, which is not earlier than today, and
 * ends at 23:59:59.
 */
const today = { from: january(10), to: january(10) };

// Each row gives the entries, the expected faults and the field that gets the focus. A flight at
// 00:00 today fails because it must begin after today's midnight, while a hotel or car may begin
// exactly then. A missing return counts as -Infinity, so the outward flight seems to begin after
// it and is reported as well; the return itself shows only its FIELD_REQUIRED. A missing end of
// the trip makes the return too late in the same way, whereas an invalid end makes comparisons
// false and leaves only FIELD_INVALID.
it.each<[string, Partial<Values>, string[], string?]>([
  ['all four services', { ...flight, ...hotel, ...car, ...road }, []],
  ['one day, today', today, []],
  ['a beginning yesterday', { from: january(9, 23) }, ['from: DATE_FROM_BEFORE_NOW'], 'from'],
  ['an end before the beginning', { to: january(14) }, ['to: DATE_TO_BEFORE_FROM'], 'to'],
  [
    'a flight at midnight today',
    ticked('ZV_IsAirlineTicket', today),
    ['ZV_OutwardFlight: FLIGHT_OUTWARD_BEFORE_NOW'],
    'ZV_OutwardFlight',
  ],
  [
    'a flight before the trip',
    { ...flight, ZV_OutwardFlight: january(14, 23) },
    ['ZV_OutwardFlight: FLIGHT_OUTWARD_BEFORE_NOW'],
    'ZV_OutwardFlight',
  ],
  [
    'a flight without return',
    { ...flight, ZV_ReturnFlight: null },
    ['ZV_ReturnFlight: FIELD_REQUIRED', 'ZV_OutwardFlight: FLIGHT_OUTWARD_BEFORE_NOW'],
    'ZV_OutwardFlight',
  ],
  [
    'a return without the end of the trip',
    { ...flight, to: null },
    ['to: FIELD_REQUIRED', 'ZV_ReturnFlight: FLIGHT_RETURN_BEFORE_OUTWARD'],
    'to',
  ],
  ['an unreadable end', { ...flight, to: new Date(NaN) }, ['to: FIELD_INVALID'], 'to'],
  ['a hotel beyond the trip', { ...hotel, ZV_CheckOut: january(20) }, []],
  [
    'a hotel since yesterday',
    { ...hotel, ZV_CheckIn: january(9) },
    ['ZV_CheckIn: HOTEL_CHECKIN_BEFORE_NOW'],
    'ZV_CheckIn',
  ],
  [
    'a car that is returned at once',
    { ...car, ZV_RentCarCheckOut: january(15) },
    ['ZV_RentCarCheckOut: CAR_RETURN_BEFORE_PICKUP'],
    'ZV_RentCarCheckOut',
  ],
  [
    'a bus after the trip',
    { ...road, ZV_ReturnRoadDate: january(18) },
    ['ZV_ReturnRoadDate: ROAD_RETURN_BEFORE_NOW'],
    'ZV_ReturnRoadDate',
  ],
  [
    'an open question below a missing approver',
    { approver: null, charge: null },
    ['approver: FIELD_REQUIRED', 'charge: FIELD_REQUIRED'],
    'charge',
  ],
  [
    'an open question above a missing route',
    { ...flight, charge: null, ZV_ReturnTrip: '' },
    ['charge: FIELD_REQUIRED', 'ZV_ReturnTrip: FIELD_REQUIRED'],
    'ZV_ReturnTrip',
  ],
  ['what an unticked service still holds', { ...car, ZV_IsRentCar: false, ZV_RentCarCheckIn: january(1) }, []],
])('judges %s', async (_, entries, faults, focus) =>
  expect((await open(travel, { User, UserProject: [mill] })).judge({ ...days, ...entries })).toEqual({ faults, focus }),
);

it('sends the services that are ticked, and nothing of the others', () => {
  // The flight's moments and places, and `baggage: true`, are still in the input while its box is
  // false. The nulls and the false expected below therefore come from `toBody`, not from
  // `serviceChanged`.
  const body = toBody(
    { ...start, ...flight, ...car, ZV_IsAirlineTicket: false, baggage: true, traveller: { ID: 7, Name: 'Ada' } },
    'Why',
    'Trip',
  );
  // `toMatchObject` ignores extra keys, so the count is what notices a key that was added or lost.
  expect(Object.keys(body)).toHaveLength(34);
  // Cuts the offset off each time, so that "2024-01-17T23:59:59+01:00" becomes
  // "2024-01-17T23:59:59" and the result does not depend on the time zone of the machine.
  expect(JSON.parse(JSON.stringify(body).replace(/[+-]\d\d:\d\d"/g, '"'))).toMatchObject({
    Description: 'Trip: Ada (15/01/2024 - 17/01/2024)',
    DateTo: '2024-01-17T23:59:59',
    ZV_OutwardFlight: null,
    ZV_OutwardTrip: null,
    ZV_IsBaggageDispatch: false,
    ZV_RentCarCheckIn: '2024-01-15T00:00:00',
    ZV_RentCarCheckOut: '2024-01-17T23:59:59',
    ZV_RentCarReturn: 'Lima',
  });
});

it('asks for the charge until a project answers, takes the project away with its traveller, and clears to "No"', async () => {
  const { document, form, answerAll } = await open(travel, {
    User,
    UserProject: [mill, { ...mill, Project_Name: 'Dock' }],
  });
  // With two projects none is chosen by itself, so the charge is still unanswered (null). With a
  // single one, `loaded` would have chosen it.
  expect(form.values()).toMatchObject({ traveller: { ID: 7 }, project: null, charge: null });
  // `place` identifies a row in the list of projects, so an entered project has to carry it.
  form.enter('project', { ...mill, place: 0 });
  expect(form.values()).toMatchObject({ approver: { ID: 9 }, charge: true });
  // Bo could approve his own trip, but without a project there is no approver.
  form.enter('traveller', User[1]);
  expect(form.values()).toMatchObject({ traveller: { ID: 8 }, project: null, approver: null });
  document.clearRequest({ saved: false });
  await answerAll();
  // Clearing is not the same as opening: the charge is now false instead of null, as `cleared`
  // demands.
  expect(form.values()).toMatchObject({ traveller: { ID: 7 }, project: null, approver: null, charge: false });
});

it('a trip that moves takes along what its services have on its days, also while these are typed anew', async () => {
  const { form } = await open(travel, { User, UserProject: [mill] });
  // Ticked before the days are typed. The check-in has no day to start from yet; `moveServices`
  // fills it with noon once there is one.
  form.enter('ZV_IsAccommodation', true);
  form.enter('from', days.from);
  form.enter('to', days.to);
  form.enter('ZV_IsRentCar', true);
  form.enter('ZV_RentCarCheckIn', january(15, 8));
  // Neither the first nor the last day of the trip, so this return stays on 16 January even when
  // the trip moves to 25 to 27 January.
  form.enter('ZV_RentCarCheckOut', january(16, 18));
  // An invalid day, as it occurs while typing, must not replace `formerFrom`. That stays 15
  // January, so the pickup at 8:00 on the 15th is still recognised as lying on the first day and
  // goes to 8:00 on the 25th.
  form.enter('from', new Date(NaN));
  form.enter('from', january(25));
  form.enter('to', january(27));
  expect(form.values()).toMatchObject({
    ZV_CheckIn: january(25, 12),
    ZV_CheckOut: january(27, 12),
    ZV_RentCarCheckIn: january(25, 8),
    ZV_RentCarCheckOut: january(16, 18),
    ZV_OutwardFlight: null,
  });
});

it('answers stay, whether the projects come later or another traveller, project or day was tried', async () => {
  const dock = { ...mill, Project_Name: 'Dock', ZV_Manager_ID: 8 };
  const { form, answerAll } = await open(travel, { User, UserProject: [mill, dock] });
  // Runs a step and then lets the backend answer what that step has asked for.
  const settle = async (step: () => void) => (step(), await answerAll());
  const project = (place: number) => ({ ...[mill, dock][place], place });
  // Answered before there is a project. Mill would propose true, but a proposal does not replace
  // an answer.
  form.enter('charge', false);
  form.enter('project', project(0));
  expect(form.values()).toMatchObject({ charge: false, approver: { ID: 9 } });
  // Differs from the proposed approver (9), so that the return to Ada below shows whether the
  // choice itself was kept.
  form.enter('approver', User[1]);
  // Cy's trip starts without project and approver; going back to Ada has to bring back both,
  // together with the choice of Bo.
  await settle(() => form.enter('traveller', User[2]));
  expect(form.values()).toMatchObject({ charge: false, project: null, approver: null });
  await settle(() => form.enter('traveller', User[0]));
  expect(form.values()).toMatchObject({ charge: false, project: { Project_Name: 'Mill' }, approver: { ID: 8 } });

  form.enter('from', days.from);
  form.enter('to', days.to);
  form.enter('ZV_IsAirlineTicket', true);
  form.enter('ZV_IsAccommodation', true);
  const answers = {
    ZV_OutwardFlight: january(15, 14, 30),
    ZV_OutwardTrip: 'Lima',
    baggage: true,
    ZV_CheckIn: january(16, 12),
  };
  // The cast to `never` is for the type checker only: the values have different types, and `enter`
  // expects the one that fits the name.
  Object.entries(answers).forEach(([name, value]) => form.enter(name as keyof typeof answers, value as never));
  // Unticking and ticking again with the same days brings the answers back. The test below shows
  // the other case, where the trip has moved in between.
  form.enter('ZV_IsAirlineTicket', false);
  form.enter('ZV_IsAirlineTicket', true);
  // The flight goes from the 15th to the 16th and back, keeping 14:30. The check-in is harder: on
  // the way back it lies on the former first day, and `moveServices` alone would take it along to
  // the 15th. The answer of 16 January has to win.
  form.enter('from', january(16));
  form.enter('from', days.from);
  expect(form.values()).toMatchObject(answers);
});

it('a hotel that is booked again after the trip has moved is a new one', async () => {
  const { form } = await open(travel, { User, UserProject: [mill] });
  form.enter('from', days.from);
  form.enter('to', days.to);
  form.enter('ZV_IsAccommodation', true);
  form.enter('ZV_CheckIn', january(15, 14));
  form.enter('ZV_AccommodationLocation', 'Lima');
  // The days change while the box is unticked, so `moveServices` skips the hotel. Ticked again, it
  // gets noon on the new days; the 14:00 and the location belong to the former booking and are
  // gone.
  form.enter('ZV_IsAccommodation', false);
  form.enter('from', january(25));
  form.enter('to', january(27));
  form.enter('ZV_IsAccommodation', true);
  expect(form.values()).toMatchObject({
    ZV_CheckIn: january(25, 12),
    ZV_CheckOut: january(27, 12),
    ZV_AccommodationLocation: '',
  });
});

it('the only project of a traveller who was chosen last charges nobody after "No"', async () => {
  const { form, answerAll } = await open(travel, { User, UserProject: [mill] });
  form.enter('charge', false);
  // Bo's list has one row, so `loaded` chooses it without any entry. That proposes the charge of
  // the project (true), which must not undo the "No".
  form.enter('traveller', User[1]);
  await answerAll();
  expect(form.values()).toMatchObject({ project: { Project_Name: 'Mill' }, approver: { ID: 9 }, charge: false });
});

/**
 * Approver and charge differ from what the project would propose (9 and true), so a draft that is
 * recalculated by mistake is noticed. Of the project only the name is stored.
 */
const stored = {
  DocStatus: 'DR',
  DateFrom: '2024-01-15T00:00:00Z',
  DateTo: '2024-01-17T23:59:59Z',
  ProjectName: 'Mill',
  ZV_ChargeCustomer: false,
  AD_User_ID_Ex: { AD_User_ID: 7, Name: 'Ada' },
  ZV_Manager_ID_Ex: { AD_User_ID: 8, Name: 'Bo' },
};

it('a draft keeps its approver and its charge, and takes the order from its project', async () => {
  // The order 30 can only come from the row of the list that has the stored name.
  const { save } = await open(travel, { User, UserProject: [mill], ZV_Logistic: [stored] }, 'change');
  expect(await save()).toMatchObject([
    {
      call: 'PUT ZV_Logistic(5)',
      body: { ZV_Manager_ID: 8, ZV_ChargeCustomer: false, C_Order_ID: 30, DocStatus: 'DR' },
    },
  ]);
});

describe('a colleague has taken the flight off a draft', () => {
  const flight = {
    ZV_IsAirlineTicket: true,
    ZV_IsBaggageDispatch: false,
    ZV_OutwardFlight: '2024-01-15T08:00:00Z',
    ZV_OutwardTrip: 'Lima',
    ZV_ReturnFlight: '2024-01-17T08:00:00Z',
    ZV_ReturnTrip: 'Rome',
  };
  // Opens the draft with its flight and then exchanges the backend's answer, so the next reading
  // of the record finds the flight gone. The form itself still shows it.
  const openDraft = async () => {
    const answers = { User, UserProject: [mill], ZV_Logistic: [{ ...stored, ...flight }] as object[] };
    const opened = await open(travel, answers, 'change');
    answers.ZV_Logistic = [{ ...stored, ZV_IsBaggageDispatch: false }];
    return opened;
  };

  it('it stays off when something else is changed', async () => {
    const { form, save } = await openDraft();
    form.enter('ZV_IsAccommodation', true);
    form.enter('ZV_AccommodationLocation', 'Lima');
    expect(await save()).toMatchObject([
      { body: { ZV_IsAirlineTicket: false, ZV_OutwardTrip: null, ZV_AccommodationLocation: 'Lima' } },
    ]);
  });

  it('whoever has changed the flight sees that it is gone before anything is saved', async () => {
    const { document, form, answerAll, save } = await openDraft();
    form.enter('ZV_OutwardTrip', 'Bogota');
    // Not awaited yet: the update waits for answers of the backend, which `answerAll` gives first.
    const saved = document.update(5, 'DR', request);
    await answerAll();
    expect(await saved).toMatchObject({ success: false, res: { errors: [{ message: 'APP.MESSAGES.CHANGED_SINCE' }] } });
    // The second attempt goes through and sends the colleague's state; "Bogota" is dropped
    // together with the flight.
    expect(await save()).toMatchObject([{ body: { ZV_IsAirlineTicket: false, ZV_OutwardTrip: null } }]);
  });
});

it('a draft goes to the approver who was chosen while its projects were loading', async () => {
  const { form, document, save } = await open(travel, { User, UserProject: [mill], ZV_Logistic: [stored] }, 'change');
  // Loads the draft again and answers only the record and the users. The projects are still on
  // their way when the approver is entered, and their arrival proposes the stored approver (8),
  // which must not replace 9.
  document.load();
  await backend.answer('ZV_Logistic', { value: [stored] });
  await backend.answer('User', { value: User });
  form.enter('approver', User[2]);
  expect(await save()).toMatchObject([{ body: { ZV_Manager_ID: 9 } }]);
});

it.each(['before', 'after'])(
  'a draft is as before when another traveller was tried %s its projects had come',
  async (moment) => {
    const UserProject = [mill, { ...mill, Project_Name: 'Dock' }];
    const { form, document, answerAll, save } = await open(
      travel,
      { User, UserProject, ZV_Logistic: [stored] },
      'change',
    );
    // In this case the first change of traveller happens while the projects of the draft are still
    // being loaded.
    if (moment === 'before') {
      document.load();
      await backend.answer('ZV_Logistic', { value: [stored] });
      await backend.answer('User', { value: User });
    }
    form.enter('traveller', User[1]);
    // Here Bo's projects have arrived before Ada is chosen again, so the form must get over a list
    // that belongs to somebody else.
    if (moment === 'after') await answerAll();
    form.enter('traveller', User[0]);
    await answerAll();
    // Back at the stored state, the form must not claim to have changes.
    expect(form.unsent()).toBe(false);
    expect(await save()).toMatchObject([
      { body: { AD_User_ID: 7, C_Order_ID: 30, ZV_Manager_ID: 8, ZV_ChargeCustomer: false } },
    ]);
  },
);

it('a draft whose approver is no longer on offer asks for another', async () => {
  // 99 is not among the users, so `projectChanged` finds neither the stored nor the current
  // approver and leaves null.
  const draft = { ...stored, ZV_Manager_ID_Ex: { AD_User_ID: 99, Name: 'Gone' } };
  const { judge } = await open(travel, { User, UserProject: [mill], ZV_Logistic: [draft] }, 'change');
  expect(judge({}).faults).toEqual(['approver: FIELD_REQUIRED']);
});

it('a trip that cannot be changed asks for its record alone', async () => {
  // One request means that neither users nor projects are fetched for a record that can only be
  // read.
  const { asked, document } = await open(travel, { ZV_Logistic: [{ ...stored, DocStatus: 'CO' }] }, 'change');
  expect([asked.length, document.stage(), document.editable()]).toEqual([1, 'ready', false]);
});
