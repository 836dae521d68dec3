/*
 * Takes sample records through the real forms and compares the body each form would send with the
 * sample. Documents are opened by the shared tester, with their lookup lists derived from the
 * sample itself. Records of the administration go through their registers, some after an answer of
 * the fake backend and some from the list row alone, and a resume's project goes through plain
 * functions. Most bodies pass through `asStored` first, which drops undefined fields and whatever
 * follows the seconds of a time, so only real differences remain.
 */
import { describe, expect, it } from 'vitest';
import { Register } from '@lists/register';
import { approverRegister } from './custom/pages/crud/approvers/approvers';
import { periodRegister } from './custom/pages/crud/periods/periods';
import { projectOf, valuesOf as projectValues } from './custom/pages/resume/projects/project-form';
import { projectBody } from './custom/pages/resume/resume';
import { AddressFields } from './pages/crud/address/address-fields';
import { partner, partners, Partners } from './pages/crud/business-partner/business-partner';
import { partnerUserRegister } from './pages/crud/business-partner-user/business-partner-user';
import { certificateForm } from './pages/crud/certificate/certificate-form';
import { externalSystemRegister } from './pages/crud/external-system/external-system';
import { internalUserRegister } from './pages/crud/user/user';
import { userGroupRegister } from './pages/crud/user-group/user-group';
import { DocumentDefinition } from './pages/document/forms/document-definition';
import { DocumentContext } from './pages/document/forms/document-form';
import { dismissal } from './pages/document/forms/dismissal/dismissal';
import { expense } from './pages/document/forms/expense/expense';
import { movement } from './pages/document/forms/movement/movement';
import { documentTester } from './pages/document/forms/testing';
import { thirdParty } from './pages/document/forms/third-party/third-party';
import { timesheet } from './pages/document/forms/timesheet/timesheet';
import { travel } from './pages/document/forms/travel/travel';
import { vacancy } from './pages/document/forms/vacancy/vacancy';
import { vacation } from './pages/document/forms/vacation/vacation';
import { welcomeKit } from './pages/document/forms/welcome-kit/welcome-kit';

// A record that is opened and saved without a change must stay as it is stored. So each kind is opened here with a value of its
// own in every field, and what its form would send is compared with that.

const { open, backend } = documentTester();
type Stored = Record<string, unknown>;
/** The values and records of all kinds, whose types have nothing in common. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
type Any = any;
type Define = (document: DocumentContext<Any>) => DocumentDefinition<Any>;

/** What a body consists of as JSON, with times as the backend returns them: local ones, marked as UTC. */
const asStored = (body: object): Stored => JSON.parse(JSON.stringify(body).replace(/(T\d\d:\d\d:\d\d)[^"]*"/g, '$1Z"'));

describe('a document', () => {
  /** The fields that each save fills anew. */
  const ofTheSave =
    /^(Description|DateDoc|Doc(Action|Status)|C_DocType\w*|Process\w+|IsActive|ZVX_IsSpecialCondition|ZVX_Manager_ID)$/;
  // Makes a time in January 2024: `day(15)` is "2024-01-15T00:00:00Z". The date isn't padded, so
  // it needs two digits.
  const day = (date: number, time = '00:00:00') => `2024-01-${date}T${time}Z`;
  // The project that the travel sample refers to by order 30, with the same organization and
  // business unit. Its manager is 9 while the sample stores 8, so a form that took the manager
  // from the project would fail the comparison.
  const mill = { Project_Name: 'Mill', AD_Org_ID: 1, ZV_BusinessUnit_ID: 2, ZV_Manager_ID: 9, C_Order_ID: 30 };

  // A row holds the entity, its definition, the stored record, the stored rows of its child
  // entities and further lists that the form needs. The small objects spread into a record only
  // group its fields; together they make one flat record. A new field of a form belongs in its
  // sample too, or its loss on saving goes unnoticed.
  it.each<[entity: string, Define, Stored, rows?: Record<string, Stored[]>, lists?: Record<string, Stored[]>]>([
    [
      'ZV_JobVacancy',
      vacancy,
      {
        ...{ AD_Org_ID: 1, ZV_BusinessUnit_ID: 2, ZV_Department_ID: 3, ZV_JobAssignment_ID: 4, ZV_Module_ID: 5 },
        ...{ ZV_Office_ID: 6, ZV_ReplacedEmployee_ID: 7, ZV_HRWorkGroup: 'W', ZV_AppointmentGroup: 'A' },
        ...{ ZV_Seniority: 'S', ZV_RecrutmentReason: 'RE', ZVX_EnglishLevel: 'F', ZVX_Requirements: 'Patience' },
        ...{ ZVX_IsSecretive: true, ZVX_IsEnglishMandatory: true, ZV_IsAllocable: true, Comments: 'Soon' },
      },
      { ZV_JobVacancySkill: [{ ZV_JobSkill_ID: 8 }], ZV_JobVacancyRequirement: [{ ZV_JobRequirement_ID: 9 }] },
    ],
    [
      'ZVX_DismissalRequest',
      dismissal,
      {
        ...{ AD_User_ID: 8, ZVX_DismissalDate: day(31), ZVX_FinalNoticeDate: day(30), ZVX_DismissalType_ID: 1 },
        ...{ ZVX_PriorNoticeType: 'P', ZVX_IsFutureReadmission: true, Comments: 'Talked over' },
      },
      { ZVX_DismissalRequestReason: [{ ZVX_DismissalReason_ID: 3 }, { ZVX_DismissalReason_ID: 4 }] },
    ],
    [
      'ZVX_EmployeeMoviment',
      movement,
      {
        ...{ AD_Org_ID: 1, AD_User_ID: 8, ZVX_EmployeeMovimentType: 'T', ZVX_EmployeeMovimentForm: 'F' },
        ...{ ZVX_Justification: 'Good work', ZVX_NewSalary: 10.5, ZV_Seniority: 'S', ZVX_Benefits: 'Car' },
        ...{ ZVX_ProfitSharing: 11, ZVX_Bonus: 'Trip', ZVX_Daily: 12, ZVX_NewBusinessUnit_ID: 2, ZVX_NewModule_ID: 3 },
        ...{ ZVX_NewOffice_ID: 4, ZVX_NewWorkGroup_ID: 5, ZVX_NewDepartment_ID: 6, ZVX_NewJobAssignment_ID: 7 },
        ...{ ZVX_NewContract: 'C' },
      },
    ],
    [
      'ZVX_ThirdPartyService',
      thirdParty,
      {
        ...{ AD_Org_ID: 1, ZV_BusinessUnit_ID: 2, ZVX_Specification: 'Rain', ZV_IsUndeterminedPeriod: false },
        ...{ DateFrom: day(15), DateTo: day(17), Duration: 2, ZVX_IsMonthlyCost: true, Cost: 900 },
        ...{ ZVX_ServiceLocation: 'Lima', ZVX_BPIndication: 'Bo' },
      },
    ],
    [
      'ZVX_Vacation_Read',
      vacation,
      {
        ...{ ZVX_InitialDate: day(29), ZVX_FinalDate: day(31), Qty: 10 },
        ...{ ZVX_AntecipateThirteenth: true, ZVX_PecuniaryAllowance: true },
      },
    ],
    [
      'ReimbursableExpenses',
      expense,
      { AD_User_ID: 7, Comments: 'Why', DateDoc: day(11), ZVX_ExpenseType_ID: 2, Qty: 3, Amt: 35.5 },
      {},
      { AccessValidation: [{ HasAccess: true }], ExpenseTypes: [{ ZVX_ExpenseType_ID: 2, ZVX_EntryType: 'V' }] },
    ],
    [
      'ZVX_TimesheetAdjustment_Read',
      timesheet,
      {
        ...{ AD_User_ID: 8, DateDoc: day(11, '23:59:59'), ZVX_TimesheetReason_ID: 3, ZVX_Justification: 'Visit' },
        ...{ ZVX_EntryHour: day(11, '08:10:00'), ZVX_ExitHour: day(11, '12:20:00'), Comments: 'Seen' },
      },
    ],
    [
      'ZV_Logistic',
      travel,
      {
        ...{
          AD_User_ID: 7,
          ZV_Manager_ID: 8,
          ProjectName: 'Mill',
          AD_Org_ID: 1,
          ZV_BusinessUnit_ID: 2,
          C_Order_ID: 30,
        },
        ...{ DateFrom: day(15), DateTo: day(25, '23:59:59'), ZV_ChargeCustomer: false, Comments: 'Why' },
        ...{ ZV_IsAirlineTicket: true, ZV_OutwardFlight: day(15, '10:00:00'), ZV_ReturnFlight: day(25, '11:00:00') },
        ...{ ZV_OutwardTrip: 'Lima', ZV_ReturnTrip: 'Cali', ZV_IsBaggageDispatch: true, ZV_IsAccommodation: true },
        ...{ ZV_CheckIn: day(16), ZV_CheckOut: day(24), ZV_AccommodationLocation: 'Centre', ZV_IsRentCar: true },
        ...{ ZV_RentCarCheckIn: day(17), ZV_RentCarCheckOut: day(23), ZV_RentCarPickUp: 'Port' },
        ...{ ZV_RentCarReturn: 'Dock', ZV_IsRoadTicket: true, ZV_OutwardRoadDate: day(18), ZV_ReturnRoadDate: day(22) },
        ...{ ZV_OutwardRoadTrip: 'Quito', ZV_ReturnRoadTrip: 'Cuzco' },
      },
      {},
      {
        User: [
          { ID: 7, Name: 'Ada', Supervisor_ID: 8 },
          { ID: 8, Name: 'Bo' },
        ],
        UserProject: [mill],
      },
    ],
    [
      'ZVX_WelcomeKit',
      welcomeKit,
      { Description: 'Kit' },
      { ZVX_WelcomeKitEnv: [{ Host: 'a', ZVX_SysNo: 1 }], ZVX_WelcomeKitUser: [{ Name: 'Bo' }] },
    ],
  ])('%s', async (entity, define, stored, rows = {}, lists = {}) => {
    // Fields ending in "_ID" are references, and each needs something to refer to. From
    // `AD_Org_ID: 1` come the expanded record `AD_Org_ID_Ex` and a list `AD_Org` with one entry,
    // both with the ID 1.
    const ids = Object.entries(stored).filter(([name]) => name.endsWith('_ID'));
    // The ID is given under `AD_User_ID` as well, because a reference to a person, such as
    // `ZV_ReplacedEmployee_ID`, has a field name that differs from the key of the person's own
    // record.
    const named = (name: string, id: unknown) => ({ [name]: id, AD_User_ID: id, Name: 'A', Description: 'A' });
    const record = Object.fromEntries(ids.map(([name, id]) => [`${name}_Ex`, named(name, id)]));
    // Offers every stored value as a code, whatever its field, so a coded field finds its own
    // value in the list without the sample saying which fields are coded.
    const codes = Object.values(stored).map((Value) => ({ Value, Name: 'A' }));
    // Numbers the child rows from 1, as stored rows have a key: the two dismissal reasons get
    // `ZVX_DismissalRequestReason_ID` 1 and 2. A key in the sample row itself would win, as the
    // row is spread last.
    const keyed = (own: string) => (row: Stored, at: number) => ({ [`${own}_ID`]: at + 1, ...row });
    // Later entries replace earlier ones of the same name, so the order counts. The derived lists
    // come first, then the person for `AD_User`, the child rows and the lists of the sample. The
    // document itself comes last, so no list can take its place. For a vacancy the person is the
    // replaced employee, 7; elsewhere it is the one in `AD_User_ID`.
    const { document, form } = await open(
      define,
      {
        ...Object.fromEntries(ids.map(([name, id]) => [name.slice(0, -3), [named(name, id)]])),
        CReferenceLists: codes,
        AD_User: [named('AD_User_ID', stored['ZV_ReplacedEmployee_ID'] ?? stored['AD_User_ID'])],
        ...Object.fromEntries(Object.entries(rows).map(([own, some]) => [own, some.map(keyed(own))])),
        ...lists,
        [entity]: [{ DocStatus: 'DR', ...stored, ...record }],
      },
      'change',
    );
    const { store } = document.definition;
    const values = form.values();
    // Fields of `updateBody`, where a definition has it, win over those of `body`. A sample
    // without Comments hands over the text "undefined", which would show up in the comparison if
    // that kind sent it.
    const sent = Object.entries({ ...store.body(values, String(stored['Comments'])), ...store.updateBody?.(values) });
    // A field that each save fills anew is left out only if the sample doesn't store it. So
    // `DateDoc` is compared for an expense, which names it, and ignored for a vacancy, which
    // doesn't. Any other field that is sent but not stored makes the test fail.
    const lasting = sent.filter(([name]) => name in stored || !ofTheSave.test(name));
    expect(asStored(Object.fromEntries(lasting))).toEqual(stored);
    // Child rows are sent by themselves, so they are compared one kind at a time. Their number and
    // order must be those of the sample, but a row may carry more fields, such as its key.
    for (const kind of store.rows ?? [])
      expect((values[kind.of] as object[]).map(kind.body)).toMatchObject(rows[kind.entity]);
  });
});

describe('a record of the administration', () => {
  // Used for an internal user and for a business partner, which nest it differently. The city is
  // stored as a record with its name, while country and region are mere IDs.
  const address = {
    ...{ C_Location_ID: 7, C_Country_ID: 1, C_Region_ID: 2, C_City: { C_City_ID: 3, Name: 'Itu' }, Postal: '13300' },
    ...{ Address1: 'Main St', Address2: '5', Address3: 'Back', Address4: 'Centre' },
  };
  // The fields that both kinds of users share. `IsActive` is false, so a form that fell back to
  // true would be noticed, and the birthday ends a day, so a shift of even a second would change
  // its date.
  const account = {
    ...{ AD_User_ID: 5, AD_Org_ID: 1, C_Greeting_ID: 2, Description: 'Ana Lima', EMail: 'a@b.co', Phone: '(21) 1' },
    ...{ Phone2: '(21) 2', LDAPUser: 'ana', Birthday: '2018-02-18T23:59:59Z', IsActive: false },
  };
  // Keeps the list part of `partners` but builds the record with address fields made here. They
  // get the form through a function, so it is looked up when they need it and not while the
  // register is still being put together.
  const partnerRegister = (): Partners =>
    new Register((list) => ({
      ...partners(list),
      record: (register) =>
        partner(
          register,
          new AddressFields(
            list.screen,
            () => register.form,
            () => false,
          ),
        ),
    }));

  // The entity is also the name under which the record is requested. Empty texts count: the
  // partner's `LBR_CPF` is '' and must come back as '', not as null or left out.
  it.each<[entity: string, create: () => Register<Any, Any, Any>, Stored]>([
    [
      'InternalUsers',
      internalUserRegister,
      {
        ...account,
        C_BPartner: { C_BPartner_ID: 8, LBR_CPF: '11144477735' },
        C_BPartner_Location: { C_Location: address },
      },
    ],
    ['BusinessPartnerUsers', partnerUserRegister, { ...account, C_BPartner_ID: 8 }],
    [
      'BusinessPartners',
      partnerRegister,
      {
        ...{ C_BPartner_ID: 5, AD_Org_ID: 1, Value: 'AUR', Name: 'Aurora', Name2: 'Aurora Ltda', Description: 'Light' },
        ...{ IsCustomer: true, IsManufacturer: true, IsEmployee: false, IsActive: false, LBR_BPTypeBR: 'PJ' },
        ...{ LBR_CPF: '', LBR_RG: '1', LBR_CNPJ: '11222333000181', LBR_TypeIE: '9', LBR_IE: '2' },
        C_BPartner_Locations: [{ C_Location: address }],
      },
    ],
    [
      'UserGroups',
      userGroupRegister,
      {
        ...{ UserGroup_ID: 5, Value: 'G', Name: 'Guests', Description: 'Few', Help: 'Ask', IsActive: false },
        ...{ UserGroupType_ID: 1, UserGroupAdmin_ID: 2 },
      },
    ],
    ['ExternalSystems', externalSystemRegister, { Name: 'Shop', Description: 'Sells', Help: 'Ask Ana' }],
  ])('%s', async (entity, create, stored) => {
    const register = backend.create(create);
    // The row gets the key 5 whatever the sample says, since the request answered below is for
    // that key, as in "UserGroups(5)". A sample without its key, like the external system, thereby
    // also shows that the key is not part of the body.
    register.list.open({ ...stored, [register.definition.key]: 5 });
    // The form has the stored values only after this answer, so the body must not be read before
    // it.
    await backend.answer(`${entity}(5)`, { value: stored });
    expect(asStored(register.definition.changed(register.form.values()))).toEqual(stored);
  });

  // These differ from the table above: no backend answer is needed, and what is sent doesn't match
  // the stored record field by field.
  it('a certificate, a period and an approver', async () => {
    // Opens a list row and at once reads what would be sent, so the form must be filled from the
    // row alone.
    const saved = (register: Register<Any, Any, Any>, row: Stored) => {
      register.list.open(row);
      return asStored(register.definition.changed(register.form.values()));
    };

    const file = {
      ...{ LBR_DigitalCertificate_ID: 5, AD_Org_ID: 1, Description: 'Tax', LBR_CertType: 'A1', Name: 'a.pfx' },
      ...{ ValidFrom: '2024-01-02T03:04:05Z', ValidTo: '2025-01-02T03:04:05Z', HasPassword: true },
    };
    // The second argument refers to the constant that is being declared here. This works because
    // it is a function: calling it before `certificateForm` has returned would throw.
    const certificates = certificateForm({ organizations: {}, types: {} } as never, () => certificates.start as never);
    // The password isn't part of the stored record. Unless a new one is typed, null is sent for
    // it, while `HasPassword` stays as it was.
    expect(asStored(certificates.changed(certificates.fromRecord!(file as never)))).toEqual({
      ...file,
      Password: null,
    });

    const flags = { Active: true, ClosureBH: true };
    const period = { ...flags, OpenManagers: true, OpenRM: false, Description: 'May', BusinessUnit: 'B1', IdPeriod: 5 };
    // The body has other names than the row: `OpenManagers` becomes `IsPeriodOpenToManagers` and
    // `OpenRM` becomes `IsOpenRM`. One is true and the other false, so mixing them up would fail.
    // Further fields of the body are not checked.
    expect(
      saved(
        backend.create(() => periodRegister(1)),
        period,
      ),
    ).toMatchObject({
      ...{ ...flags, IsPeriodOpenToManagers: true, IsOpenRM: false, Description: 'May', BusinessUnit: 'B1' },
    });

    const approver = { Id: 5, Name: 'Ana', TermApproval: '09:30', Active: true };
    const approvers = backend.create(() => approverRegister().register);
    // The name is only shown: it is in the row but must be missing from the body, which this
    // strict comparison ensures.
    expect(saved(approvers, approver)).toEqual({ Id: 5, TermApproval: '09:30', Active: true });
  });
});

it('a project of a resume', () => {
  const stored = {
    ...{ ZVX_ProfessionalProject_ID: 5, ZVX_ClientName: 'Aurora', ZVX_WorkField: 'Light', ZVX_JobAssignment: 'Lead' },
    ...{ StartDate: '2018-02-18T23:30:00Z', EndDate: '2019-03-01T00:00:00Z', ZVX_ActualProject: true },
    ...{ Description: 'Lamps', ZVX_ProjectActivity: 'Wiring' },
  };
  // Turns the record into form values and back again. The times are compared as they are, without
  // `asStored`, so 23:30 and midnight must both survive to the character.
  const opened = projectOf(projectValues(stored), stored);
  // The body adds the resume that the project belongs to, here 9; all else equals the stored
  // project.
  expect(projectBody({ ...stored, ...opened }, 9)).toEqual({ ...stored, ZVX_Resume_ID: 9 });
});
