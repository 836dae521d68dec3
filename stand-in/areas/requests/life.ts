/*
 * Files requests, asks their approvers in turn and ends them. A new request is stored as in
 * progress and handed to askNext, which either puts an activity in the next approver's inbox or
 * ends the request as approved. Each answer comes back through decided, which calls askNext again
 * after an approval, while post adds to the history and lets the author close the request early.
 * They all work on the request row itself: Line holds the approvers' ids, Approvals counts the
 * approvals so far and so points to the next id, and Approver_ID is null while nobody is asked.
 */
import { activity, breaksRule, type Call, clock, noRight, notFound, phrase, type Row, t, type Texts } from '../../area';
import { requestGroups, requestPriorities, requestTypes, tableId } from './catalogue';
import { approversOf } from './samples';

/** The way of a request: from its author to those who approve it, one after the other, and back. */

export const requestStates = {
  DR: t('Draft', 'Rascunho', 'Borrador'),
  IP: t('In progress', 'Em andamento', 'En curso'),
  CO: t('Approved', 'Aprovada', 'Aprobada'),
  NA: t('Rejected', 'Rejeitada', 'Rechazada'),
  CL: t('Closed', 'Encerrada', 'Cerrada'),
};

/**
 * The assertion hides that an unknown id gives undefined. file counts on this and tests the
 * result, while waiting reads the name at once and needs a row with an existing type.
 */
export const typeOf = ({ R_RequestType_ID }: Row) => requestTypes.find(({ id }) => id === R_RequestType_ID)!;

/** Creates the activity that the next approver of a request finds in his inbox. */
export function waiting(request: Row): Row {
  // With a document, the activity points to the document, otherwise to the request. isAbout
  // matches activities by the same rule, so the two must change together.
  const { TableName, Record_ID, R_Request_ID, AD_User_ID, Approver_ID, DocumentNo, Summary } = request;
  return activity({
    to: Approver_ID,
    from: AD_User_ID,
    table: TableName ?? 'R_Request',
    record: TableName ? Record_ID : R_Request_ID,
    kind: typeOf(request).name,
    documentNo: DocumentNo,
    text: Summary,
    created: request['UpdatedAt'],
  });
}

/**
 * Puts the newest entry first and gives the row the same time, so UpdatedAt equals the entry's
 * Created.
 */
function say(request: Row, by: number, Result: string | Texts): void {
  const at = clock();
  request['Updates'].unshift({ Created: at, AD_User_ID: by, Result });
  Object.assign(request, { UpdatedAt: at, Updater_ID: by });
}

/**
 * Each sign is replaced in a single pass, so the ampersand of a fresh entity isn't escaped again.
 */
const escaped = (text: string) => text.replace(/[<&]/g, (sign) => (sign === '<' ? '&lt;' : '&amp;'));

function note({ store }: Call, to: number, Reference: Texts, { DocumentNo, Summary }: Row): void {
  // The message id and value are taken from the first note in the store. There must be one, as
  // destructuring undefined throws.
  const { AD_Message_ID, AD_Message_Value } = store.rows('Notes')[0];
  // TextMsg is markup, so the summary is escaped in each language before it goes in.
  store.rows('Notes').unshift({
    AD_Note_ID: store.newId(),
    AD_User_ID: to,
    Reference,
    TextMsg: phrase`<b>${DocumentNo}</b> ${phrase`${Summary}`.map(escaped)}`,
    Created: clock(),
    Processed: false,
    AD_Message_ID,
    AD_Message_Value,
    Image_URL: null,
    URL: null,
    HasAttachment: false,
    Attachments: [],
  });
}

/**
 * Approver_ID must be cleared, or post would go on telling the last approver about a request that
 * has ended. Open activities are left to the caller.
 */
function end(request: Row, state: keyof typeof requestStates): void {
  Object.assign(request, { State: state, IsOpen: false, Approver_ID: null, CloseDate: clock() });
}

/**
 * Relies on the key of a table being its name plus _ID, as in ZVX_ThirdPartyService_ID. A request
 * without a table and a missing record both give undefined.
 */
const documentOf = ({ TableName, Record_ID }: Row, { store }: Call): Row | undefined =>
  TableName ? store.rows(TableName).find((row) => row[`${TableName}_ID`] === Record_ID) : undefined;

export const told = ({ DocumentNo }: Row) =>
  t(
    `Request ${DocumentNo} was saved.`,
    `A solicitação ${DocumentNo} foi salva.`,
    `La solicitud ${DocumentNo} fue guardada.`,
  );

/** Refuses a file whose document doesn't exist. There may be no request yet: files of a document are sent before it. */
export function requireDocumentOfFile(call: Call): void {
  const { AD_Table_ID, Record_ID } = call.body;
  // documentOf needs the name of the table, not its id. A table that no request type uses gives
  // undefined, and its files pass without this check.
  const TableName = requestTypes.find(({ table }) => table && tableId(table) === AD_Table_ID)?.table;
  if (TableName && !documentOf({ TableName, Record_ID }, call)) throw notFound(`${TableName} ${Record_ID}`);
}

/**
 * With a line of two, Approvals 0 and 1 find somebody to ask and 2 finds undefined, which approves
 * the request. An empty line is approved at once, while the request is being filed.
 */
function askNext(request: Row, call: Call): void {
  const next = request['Line'][request['Approvals']];
  // The inbox has marked the document as approved, though somebody else may still have to approve it.
  const document = documentOf(request, call);
  // A rejection doesn't come through here, so decided leaves the document's status as it is.
  if (document && 'DocStatus' in document) document['DocStatus'] = next ? 'IP' : 'CO';
  if (!next) {
    end(request, 'CO');
    note(
      call,
      request['AD_User_ID'],
      t('Your request was approved', 'Sua solicitação foi aprovada', 'Su solicitud fue aprobada'),
      request,
    );
    return;
  }
  // This comes first because waiting reads Approver_ID as the receiver of the activity.
  request['Approver_ID'] = next;
  call.store.rows('WFActivities').push(waiting(request));
}

const unfitting = t(
  'Group, type and priority do not belong together.',
  'Grupo, tipo e prioridade não combinam.',
  'El grupo, el tipo y la prioridad no corresponden.',
);
const requested = t(
  'There is a request for this document already.',
  'Já existe uma solicitação para este documento.',
  'Ya existe una solicitud para este documento.',
);

/**
 * All checks come before the first change, so a refused body leaves the store as it was.
 */
export function file(call: Call): Row {
  const { body, store, user } = call;
  const type = typeOf(body);
  const group = requestGroups.find(({ id, role }) => id === body['R_Group_ID'] && role === body['AD_Role_ID']);
  // Groups are compared by identity: a type must refer to the very object in requestGroups, not to
  // a copy of it.
  if (!type || !group || type.group !== group || !(body['Priority'] in requestPriorities)) throw breaksRule(unfitting);
  const requests = store.rows('Request');
  const document = documentOf({ TableName: type.table, Record_ID: body['Record_ID'] }, call);
  if (type.table) {
    if (!document || body['AD_Table_ID'] !== tableId(type.table)) throw notFound(`${type.table} ${body['Record_ID']}`);
    // The state of the earlier request doesn't matter: a document whose request was rejected or
    // closed can't be requested again.
    if (requests.some((row) => row['TableName'] === type.table && row['Record_ID'] === body['Record_ID']))
      throw breaksRule(requested);
  }
  // Takes over the files that were uploaded for the document before. The test for a document keeps
  // out files with a null table and record, which a body with null for both would match.
  const attached = store
    .rows('Attachments')
    .filter(
      ({ AD_Table_ID, Record_ID }) =>
        document && AD_Table_ID === body['AD_Table_ID'] && Record_ID === body['Record_ID'],
    )
    .map(({ Attachment_Name, Attachment_Data }) => ({ File_Name: Attachment_Name, File_Content: Attachment_Data }));
  const at = clock();
  // The line is fixed at filing: either the one person named in the document, or up to type.steps
  // managers, nearest first. A type with an approver therefore needs a table. DocumentNo is one
  // above the highest so far, which takes at least one stored request.
  const request: Row = {
    R_Request_ID: store.newId(),
    DocumentNo: String(Math.max(...requests.map(({ DocumentNo }) => Number(DocumentNo))) + 1),
    R_Group_ID: group.id,
    R_RequestType_ID: type.id,
    Priority: body['Priority'],
    Summary: body['Summary'],
    AD_User_ID: user.id,
    Updater_ID: user.id,
    Approver_ID: null,
    Line: type.approver ? [document![type.approver]] : approversOf(user.id, type.steps).map(({ id }) => id),
    Approvals: 0,
    TableName: type.table ?? null,
    Record_ID: body['Record_ID'] ?? null,
    State: 'IP',
    IsOpen: true,
    CreatedAt: at,
    UpdatedAt: at,
    CloseDate: null,
    Updates: [],
    Files: [...attached, ...(body['Files'] ?? [])],
  };
  requests.unshift(request);
  // With an empty line this ends the request, so the returned row can be approved already.
  askNext(request, call);
  return request;
}

/** Adds a post to a request. A post can bring files and close the request. */
export function post(request: Row, call: Call): void {
  const { body, user, store } = call;
  const over = t('This request is closed.', 'Esta solicitação está encerrada.', 'Esta solicitud está cerrada.');
  // Only closing needs an open request; a plain post or a file is still accepted after the end.
  if (body['CloseRequest'] && !request['IsOpen']) throw breaksRule(over);
  if (body['CloseRequest'] && request['AD_User_ID'] !== user.id) throw noRight('close the request of somebody else');
  if (!body['Result'] && !body['CloseRequest'] && !body['Files']?.length)
    throw breaksRule(t('The post is empty.', 'O comentário está vazio.', 'El comentario está vacío.'));
  if (body['Result']) say(request, user.id, body['Result']);
  request['Files'].push(...(body['Files'] ?? []));
  // The author's posts go to the current approver, anybody else's to the author. This must be read
  // before end clears Approver_ID, so that the approver hears of a closing too.
  const other = request['AD_User_ID'] === user.id ? request['Approver_ID'] : request['AD_User_ID'];
  if (other)
    note(
      call,
      other,
      t('New post on a request', 'Novo comentário em uma solicitação', 'Nuevo comentario en una solicitud'),
      request,
    );
  if (!body['CloseRequest']) return;
  // Activities of earlier approvers are processed already, so this finds the one still waiting and
  // takes it out of the inbox.
  const open = store.rows('WFActivities').find((row) => !row['Processed'] && isAbout(row, request));
  if (open) Object.assign(open, { Processed: true, WF_State: 'CA', Updated: clock() });
  end(request, 'CL');
}

/**
 * The table has to match as well as the record, since a sample request and its document share one
 * id.
 */
const isAbout = ({ AD_Table_Name, AD_Record_ID }: Row, { TableName, Record_ID, R_Request_ID }: Row): boolean =>
  TableName
    ? AD_Table_Name === TableName && AD_Record_ID === Record_ID
    : AD_Table_Name === 'R_Request' && AD_Record_ID === R_Request_ID;

export function decided(decision: Row, approved: boolean, call: Call): void {
  const request = call.store.rows('Request').find((row) => isAbout(decision, row));
  // An activity about something else, such as ZV_WFExternal, has no request and changes nothing
  // here.
  if (!request) return;
  const { user } = call;
  const word = approved ? t('Approved', 'Aprovada', 'Aprobada') : t('Rejected', 'Rejeitada', 'Rechazada');
  const more = decision['Text_Msg'] ? `: ${decision['Text_Msg']}` : '';
  // This must precede askNext, because waiting dates the next activity with the UpdatedAt that say
  // sets.
  say(request, user.id, phrase`${word}${more}`);
  if (approved) {
    // Counted before askNext uses it as an index, or the same approver would be asked again.
    request['Approvals']++;
    askNext(request, call);
    return;
  }
  end(request, 'NA');
  note(
    call,
    request['AD_User_ID'],
    t('Your request was rejected', 'Sua solicitação foi rejeitada', 'Su solicitud fue rechazada'),
    request,
  );
}

/** The requests that the caller sees: his own and those that he has to approve. Administrators see all. */
export function requestsFor({ store, user, role }: Call): Row[] {
  // Looks at the whole line instead of Approver_ID, so approvers see a request before and after
  // their turn as well.
  const sees = (request: Row) =>
    request['AD_User_ID'] === user.id || role.name === 'admin' || request['Line'].includes(user.id);
  return store.rows('Request').filter(sees);
}
