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
} from '../../area';
import { requestGroups, requestPriorities, requestTypes, typeLink } from './catalogue';
import { approversOf, decided, employees, file, post, requestsFor, requestStates, typeOf, waiting } from './life';

const groupOf = ({ R_Group_ID }: Row) => requestGroups.find(({ id }) => id === R_Group_ID)!;
/** Requests tell only one number of a person. */
const person = (id: number | null): Row | null => {
  const known = personById(id);
  return known ? { ...contact({ AD_User_ID: known.id, Name: known.name }), Phone: undefined } : null;
};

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

const told = ({ DocumentNo }: Row) =>
  t(
    `Request ${DocumentNo} was saved.`,
    `A solicitação ${DocumentNo} foi salva.`,
    `La solicitud ${DocumentNo} fue guardada.`,
  );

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

/** A request of the last months, with what was said about it. */
function madeUp({ daysAgo, int, many, pick }: Make, author: number, i: number, id: number): Row {
  const type = requestTypes[i % requestTypes.length];
  const approvers = approversOf(author, type.steps);
  const open = i < 4;
  const state = open ? 'IP' : pick(['CO', 'CO', 'NA', 'CL', 'DR']);
  const days = i * 9 + int(1, 3);
  const at = (after: number, hour: number) => daysAgo(Math.max(0, days - after), hour);
  const posts = i === 1 ? 13 : int(0, 4);
  // The newest first.
  const updates = many(posts, (n) => ({
    Created: at(0, 9 + (posts - n) / 2),
    AD_User_ID: n % 2 ? author : approvers[0].id,
    Result: pick(said),
  }));
  return {
    R_Request_ID: id,
    DocumentNo: String(id - 995000),
    R_Group_ID: type.group.id,
    R_RequestType_ID: type.id,
    Priority: pick(Object.keys(requestPriorities)),
    Summary: pick(type.samples),
    AD_User_ID: author,
    Updater_ID: updates[0]?.AD_User_ID ?? author,
    Approver_ID: open ? approvers[0].id : null,
    Approvals: 0,
    TableName: type.table ?? null,
    Record_ID: type.table ? 1000001 + (id % 8) : null,
    State: state,
    IsOpen: open || state === 'DR',
    CreatedAt: at(0, 9),
    UpdatedAt: updates[0]?.Created ?? at(0, 9),
    CloseDate: open || state === 'DR' ? null : at(1, 10),
    Updates: updates,
    Files:
      i % 3 === 2
        ? [
            {
              File_Name: "Offer #1 – Ada's 100%.txt",
              File_Content: Buffer.from('Twelve pieces – até já!\n').toString('base64'),
            },
          ]
        : [],
  };
}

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
const find = ({ key, ...call }: Call & { key: Row }) => {
  const request = requestsFor({ key, ...call }).find((row) => row['R_Request_ID'] === key['R_Request_ID']);
  if (!request) throw notFound(t('This request', 'Esta solicitação', 'Esta solicitud'));
  return request;
};

/** Requests from their first word to the last decision. A type is offered once the portal has its form. */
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
      rows: (make) =>
        employees.flatMap(({ id }, person) => make.many(14, (i) => madeUp(make, id, i, 1000000 + person * 14 + i))),
      list: (_, call) => requestsFor(call),
      value: ({ rows, all }, { key }) => (Object.keys(key).length ? detail(all[0]) : rows.map(listRow)),
      create: {
        required: ['R_Group_ID', 'R_RequestType_ID', 'Priority', 'Summary'],
        run: (call) => {
          const request = file(call);
          return answer({ R_Request_ID: request['R_Request_ID'] }, told(request));
        },
      },
      update: {
        run: (call) => {
          const request = find(call);
          post(request, call);
          return answer(null, told(request));
        },
      },
    },
    RequestAttachment: {
      key: ['Request_ID', 'File_Name'],
      list: (_, call) =>
        requestsFor(call).flatMap(({ R_Request_ID, Files }) =>
          Files.map((each: Row) => ({ ...each, Request_ID: R_Request_ID })),
        ),
    },
  },
  adds: {
    CReferenceLists: reference('R_Request', 'Priority', requestPriorities),
    WFActivities: ({ rows, daysAgo }) => [
      ...rows('Request')
        .filter(({ Approver_ID }) => Approver_ID)
        .map(waiting),
      activity({
        to: 1000203,
        from: 1000202,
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
    entry(
      t('Request a supplier', 'Solicitar fornecedor', 'Solicitar proveedor'),
      create,
      undefined,
      'fas fa-handshake',
      {
        parameters: { R_Group_ID: '101', R_RequestType_ID: '7' },
        fixed: true,
      },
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
