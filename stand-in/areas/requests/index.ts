/*
 * Serves requests with their groups, types, attachments, inbox activities and menu entries.
 * Samples become full request rows in madeUp, and the rest reads those rows: listRow and detail
 * shape them for the answer, and WFActivities derives the inbox from them. Listing, changing and
 * fetching attachments all go through requestsFor, so one rule decides which requests a caller
 * reaches. Filing and posting are left to file and post from the life module, and told supplies
 * what the answer says about the result.
 */
import {
  activity,
  ADDRESS,
  answer,
  type Area,
  type Call,
  contact,
  type Make,
  type MenuEntry,
  notFound,
  personById,
  reference,
  type Row,
  staff,
  t,
  userId,
} from '../../area';
import { requestGroups, requestPriorities, requestTypes, typeLink } from './catalogue';
import { decided, file, post, requestsFor, requestStates, told, typeOf, waiting } from './life';
import { approversOf, type Sample, samples, summaryOf } from './samples';

/**
 * Every request needs a group from the catalogue; with an unknown one, listRow fails when it reads
 * the id.
 */
const groupOf = ({ R_Group_ID }: Row) => requestGroups.find(({ id }) => id === R_Group_ID)!;
/** Returns the contact data of a person. Requests show only one of his phone numbers. */
const person = (id: number | null): Row | null => {
  // Nobody is a valid case and gives null. Phone is set to undefined after the spread, so that it
  // replaces the value from contact and drops out of the JSON.
  const known = personById(id);
  return known ? { ...contact({ AD_User_ID: known.id, Name: known.name }), Phone: undefined } : null;
};

/**
 * State has to be a key of requestStates, or Status stays undefined.
 */
const listRow = (request: Row): Row => {
  const { R_Request_ID, DocumentNo, Priority, Summary, State, CreatedAt, AD_User_ID, Files } = request;
  return {
    R_Request_ID,
    DocumentNo,
    Request_Group: { Key: groupOf(request).id, Value: groupOf(request).name },
    Request_Type: { Key: typeOf(request).id, Value: typeOf(request).name },
    Priority,
    Summary,
    Sales_Representative: { Name: personById(AD_User_ID)!.name },
    Status: requestStates[State as keyof typeof requestStates],
    Created: CreatedAt,
    Has_Attachment: Files.length > 0,
  };
};

/**
 * The spread comes first because group and type are then replaced: the list names them by Key, the
 * detail by ID. Attachments appear here by name only; their content comes from RequestAttachment.
 */
const detail = (request: Row): Row => ({
  ...listRow(request),
  Request_Group: { ID: groupOf(request).id, Value: groupOf(request).name },
  Request_Type: { ID: typeOf(request).id, Value: typeOf(request).name },
  TableName: request['TableName'],
  Record_ID: request['Record_ID'],
  PriorityUser: request['Priority'],
  IsOpen: request['IsOpen'],
  Updated: request['UpdatedAt'],
  CloseDate: request['CloseDate'],
  CreatedBy: person(request['AD_User_ID']),
  UpdatedBy: person(request['Updater_ID']),
  Updates: request['Updates'].map(({ Created, AD_User_ID, Result }: Row) => ({
    Created,
    CreatedBy: person(AD_User_ID),
    Result,
  })),
  Attachment: { Attachment_Files: request['Files'].map(({ File_Name }: Row) => File_Name) },
});

/**
 * The texts include a line break, bold tags and an ampersand, so a page that shows posts has to
 * cope with all three.
 */
const said = [
  t(
    'Any news?\nI need it by Friday.',
    'Alguma novidade?\nPreciso até sexta-feira.',
    '¿Alguna novedad?\nLo necesito para el viernes.',
  ),
  t(
    'Please have a look at the attachment: the <b>second</b> page has the prices.',
    'Por favor, veja o anexo: a <b>segunda</b> página traz os preços.',
    'Por favor, vea el archivo adjunto: la <b>segunda</b> página trae los precios.',
  ),
  t('Which of the two do you prefer?', 'Qual dos dois você prefere?', '¿Cuál de los dos prefiere?'),
  t(
    'The smaller one will do. Thank you & regards',
    'O menor já serve. Obrigado & um abraço',
    'El más pequeño es suficiente. Gracias & saludos',
  ),
];

/** Creates a sample request of the last months, with some posts. */
function madeUp(sample: Sample, { daysAgo, int, many, pick }: Make): Row {
  // The number of posts is drawn only if the sample does not set it, so a sample that needs a
  // certain history can fix it.
  const { id, type, author, state, age, nth, posts = int(0, 4) } = sample;
  // At least one approver is needed: an open request waits for the first one, and posts with an
  // even n are his.
  const approvers = approversOf(author, type.steps);
  const open = state === 'IP';
  // Counts days after filing but stops at today: for an age of 5, one day after is 4 days ago, and
  // for an age of 0 it is still today. Posts are half an hour apart on the day of filing: of
  // three, n 0 is at 10.5 and n 2 at 9.5, all later than the filing at 9.
  const at = (after: number, hour: number) => daysAgo(Math.max(0, age - after), hour);
  // The newest post comes first.
  const updates = many(posts, (n) => ({
    Created: at(0, 9 + (posts - n) / 2),
    AD_User_ID: n % 2 ? author : approvers[0].id,
    Result: pick(said),
  }));
  // The state decides several fields together. IP has an approver and no CloseDate, DR has neither
  // but still counts as open, and any other state is closed one day after filing. Record_ID
  // repeats the request's id if the type has a table, so the sample document must carry the same
  // id. A file is attached if nth plus the type's id leaves 1 when divided by 3, except to
  // vacations and timesheet adjustments.
  return {
    R_Request_ID: id,
    DocumentNo: String(id - 995000),
    R_Group_ID: type.group.id,
    R_RequestType_ID: type.id,
    Priority: pick(Object.keys(requestPriorities)),
    Summary: summaryOf(sample),
    AD_User_ID: author,
    Updater_ID: updates[0]?.AD_User_ID ?? author,
    Approver_ID: open ? approvers[0].id : null,
    Line: approvers.map((approver) => approver.id),
    Approvals: 0,
    TableName: type.table ?? null,
    Record_ID: type.table ? id : null,
    State: state,
    IsOpen: open || state === 'DR',
    CreatedAt: at(0, 9),
    UpdatedAt: updates[0]?.Created ?? at(0, 9),
    CloseDate: open || state === 'DR' ? null : at(1, 10),
    Updates: updates,
    Files:
      (nth + type.id) % 3 === 1 && !['ZVX_Vacation', 'ZVX_TimesheetAdjustment'].includes(type.table ?? '')
        ? [
            {
              File_Name: "Offer #1 – Ada's 100%.txt",
              File_Content: Buffer.from('Twelve pieces – até já!\n').toString('base64'),
            },
          ]
        : [],
  };
}

/** Creates the activity of a sample request that has been decided. Its first approver still finds it in his inbox. */
const decidedBefore = (request: Row): Row => ({
  ...waiting({ ...request, Approver_ID: request['Line'][0] }),
  Processed: true,
  WF_State: 'CC',
  Updated: request['CloseDate'],
});

/**
 * The extra fields are spread last, so they can also replace a default such as folder or roles.
 */
const entry = (
  title: MenuEntry['title'],
  route: string,
  uu: string | undefined,
  icon: string,
  more = {},
): MenuEntry => ({
  folder: 'Requests',
  title,
  route,
  uu,
  icon,
  roles: staff,
  ...more,
});

const create = ADDRESS.requestCreate;
/** Creates a menu entry that opens the form of a new request with a fixed group and type. */
function shortcut(title: MenuEntry['title'], table: string, icon: string): MenuEntry {
  // A table without a request type throws here, and since the menu is built when the module loads,
  // a wrong name shows at once. The ids become text because they are passed on as parameters of
  // the route.
  const { id, group } = requestTypes.find((type) => type.table === table)!;
  const parameters = { R_Group_ID: String(group.id), R_RequestType_ID: String(id) };
  return entry(title, create, undefined, icon, { parameters, fixed: true });
}

const find = ({ key, ...call }: Call & { key: Row }) => {
  // Searches only what requestsFor returns for the caller, so a request outside that list is
  // answered like one that does not exist.
  const request = requestsFor({ key, ...call }).find((row) => row['R_Request_ID'] === key['R_Request_ID']);
  if (!request) throw notFound(t('This request', 'Esta solicitação', 'Esta solicitud'));
  return request;
};

/** Requests, from their filing to the last decision. */
export const area: Area = {
  zv: {
    R_Group: {
      key: 'R_Group_ID',
      rows: requestGroups.map(({ id, name, role }) => ({
        R_Group_ID: id,
        Name: name,
        AD_Role_ID: role,
        IsActive: true,
      })),
    },
    ZV_RequestGroupType: { rows: requestTypes.map(typeLink) },
    ZV_RequestTypeInfo: {
      key: 'ZV_RequestTypeInfo_ID',
      rows: requestTypes.flatMap(({ id, info }) =>
        info ? [{ ZV_RequestTypeInfo_ID: id, R_RequestType_ID: id, ZV_RequestTypeInfo: info, IsActive: true }] : [],
      ),
    },
    Request: {
      key: 'R_Request_ID',
      read: staff,
      rows: (make) => samples.map((sample) => madeUp(sample, make)),
      list: (_, call) => requestsFor(call),
      // A key asks for one request, and its full detail is returned as a single object; an empty
      // key asks for the list in its short form. Taking the first row relies on the key having
      // been applied before.
      value: ({ rows, all }, { key }) => (Object.keys(key).length ? detail(all[0]) : rows.map(listRow)),
      create: {
        required: ['R_Group_ID', 'R_RequestType_ID', 'Priority', 'Summary'],
        run: (call) => {
          // Filing comes first because the answer needs the id of the new request.
          const request = file(call);
          return answer({ R_Request_ID: request['R_Request_ID'] }, told(request));
        },
      },
      update: {
        run: (call) => {
          // An unknown id throws here, before anything is posted.
          const request = find(call);
          post(request, call);
          return answer(null, told(request));
        },
      },
    },
    RequestAttachment: {
      key: ['Request_ID', 'File_Name'],
      // The key needs both parts, since a file name is unique at most within its request: the
      // samples all use the same one. Files are stored inside the request, so each is copied with
      // the request's id added.
      list: (_, call) =>
        requestsFor(call).flatMap(({ R_Request_ID, Files }) =>
          Files.map((each: Row) => ({ ...each, Request_ID: R_Request_ID })),
        ),
    },
  },
  adds: {
    CReferenceLists: reference('R_Request', 'Priority', requestPriorities),
    // Builds the inbox from the requests, in two groups. Those with an Approver_ID still wait for
    // him. Those with a table that ended in CO or NA have no approver left, so decidedBefore lends
    // them the first of Line before calling waiting, and then marks the result as processed on the
    // day of closing. The last activity belongs to no request and stands for a document of another
    // kind.
    WFActivities: ({ rows, daysAgo }) => [
      ...rows('Request')
        .filter(({ Approver_ID }) => Approver_ID)
        .map(waiting),
      ...rows('Request')
        .filter(({ TableName, State }) => TableName && ['CO', 'NA'].includes(State))
        .map(decidedBefore),
      activity({
        to: userId('helena'),
        from: userId('nuno'),
        table: 'ZV_ContractConsumption',
        record: 1000001,
        kind: t('Hours of a contract', 'Horas de um contrato', 'Horas de un contrato'),
        documentNo: 'CC-202403',
        text: t('Consumption of March', 'Consumo de março', 'Consumo de marzo'),
        created: daysAgo(2, 10),
      }),
    ],
  },
  decided,
  menu: [
    shortcut(
      t('Request a supplier', 'Solicitar fornecedor', 'Solicitar proveedor'),
      'ZVX_ThirdPartyService',
      'fas fa-handshake',
    ),
    shortcut(
      t('Request a vacation', 'Solicitar férias', 'Solicitar vacaciones'),
      'ZVX_Vacation',
      'fas fa-umbrella-beach',
    ),
    shortcut(
      t('Adjust my timesheet', 'Ajustar meu ponto', 'Ajustar mi marcación'),
      'ZVX_TimesheetAdjustment',
      'fas fa-user-clock',
    ),
    shortcut(t('Request a trip', 'Solicitar viagem', 'Solicitar viaje'), 'ZV_Logistic', 'fas fa-plane'),
    shortcut(
      t('Claim an expense', 'Solicitar reembolso', 'Solicitar reembolso'),
      'ZVX_ReimbursableExpense',
      'fas fa-receipt',
    ),
    entry(
      t('New request', 'Nova solicitação', 'Nueva solicitud'),
      create,
      'd27e8958-dbd6-4a6f-89c2-6b6e1ce7fe14',
      'fas fa-plus',
      { favourite: true },
    ),
    entry(
      t('Find requests', 'Consultar solicitações', 'Consultar solicitudes'),
      ADDRESS.requestDisplay,
      '6cbb501f-1c9e-4d8c-867f-9883b5afbb73',
      'fas fa-search',
    ),
    entry(
      t('Change requests', 'Alterar solicitações', 'Modificar solicitudes'),
      ADDRESS.requestChange,
      '1148ac7b-0f97-4b74-a283-125da068aed0',
      'fas fa-pencil-alt',
    ),
  ],
};
