/*
 * Runs a customer programme in which members join by accepting rules and then earn and spend
 * points. A membership moves from draft to in progress when its user joins, and only approved ones
 * can be chosen for activities or statements. Balances are not stored: they are worked out from
 * all activities by the statement, which both the check of a new activity and the points report
 * use. The functions at the top decide who may do what, and the area at the end attaches them to
 * its entities.
 */
import {
  ADDRESS,
  answer,
  type Area,
  breaksRule,
  type Call,
  clock,
  customerById,
  customerRoles,
  type Entity,
  isCustomer,
  leaders,
  noRight,
  personById,
  reference,
  type Row,
  staff,
  t,
  timeText,
} from '../../../area';
import { requestsFor } from '../../requests/life';
import { activityTypes, memberships, partnerOf, pointsOf, sampleActivities, statement, typeOf } from './points';

/**
 * The approved members that the caller can choose. Customers have their own company, employees those whom they look after, and
 * the administrator all.
 */
function offeredTo({ store, user, role }: Call): Row[] {
  // The role counts only for callers who are not customers. A customer is matched by his company
  // alone, whoever looks after it.
  const isHis = ({ C_BPartner_ID, Keeper_ID }: Row) =>
    isCustomer(user) ? C_BPartner_ID === user.partner : Keeper_ID === user.id || role.name === 'admin';
  return store.rows('ZV_CRP').filter((each) => each['DocStatus'] === 'CO' && isHis(each));
}

/**
 * The id may arrive as text from a query or as a number from a body, so it is converted before the
 * strict comparison. Something that is no number matches nothing.
 */
const isOffered = (membership: unknown, call: Call) =>
  offeredTo(call).some(({ ZV_CRP_ID }) => ZV_CRP_ID === Number(membership));

const offeredCustomers: Entity = {
  // Built from the memberships and not from declared rows, since the answer depends on the caller.
  // The two entities that spread this differ only in who may read them.
  list: (_, call) =>
    offeredTo(call).map(({ ZV_CRP_ID }) => ({
      ZV_CRP_ID,
      Description: partnerOf(ZV_CRP_ID)?.name,
      IsSalesRep: !isCustomer(call.user),
      IsActive: true,
    })),
};

function partnerLink({ ZV_CRP_ID }: Row): Row | null {
  const partner = partnerOf(ZV_CRP_ID);
  return partner ? { C_BPartner_ID: partner.id, Name: partner.name } : null;
}

/** Lets a user join the programme. Once he has accepted the rules, his draft is sent on for approval. */
function join({ body, user, store }: Call) {
  // Both the user and his company have to be the caller's, so nobody can accept the rules for a
  // colleague or for another company.
  if (body['AD_User_ID'] !== user.id || body['C_BPartner_ID'] !== user.partner) throw noRight('join for somebody else');
  // An invitation is a membership that already exists for this user. Joining never creates one.
  const own = store.rows('ZV_CRP').find(({ AD_User_ID }) => AD_User_ID === user.id);
  if (!own) throw noRight('join without an invitation');
  // Only a draft can be accepted, so a repeated request cannot set an approved membership back to
  // in progress.
  if (own['DocStatus'] !== 'DR') {
    throw breaksRule(t('You have joined already.', 'Você já aderiu ao programa.', 'Usted ya se inscribió.'));
  }
  // Needs the value true itself; a text or a 1 is refused.
  if (body['ZV_IsAgree'] !== true) {
    throw breaksRule(t('Accept the rules first.', 'Aceite o regulamento.', 'Acepte el reglamento.'));
  }
  // Changes the existing draft, and only after all checks have passed. It gets the state IP, so
  // the customer cannot be chosen for activities until it is CO.
  Object.assign(own, { DocStatus: 'IP', ZV_IsAgree: true, DateDoc: body['DateDoc'] });
  return answer(
    { ZV_CRP_ID: own['ZV_CRP_ID'], DocStatus: 'IP' },
    t('Your acceptance was sent.', 'Seu aceite foi enviado.', 'Su aceptación fue enviada.'),
  );
}

function fileActivity(call: Call, save: (more?: Row) => Row): Row {
  const { body, store, user } = call;
  // Checked before anything else, so a caller learns nothing about the balance of a customer whom
  // he cannot choose.
  if (!isOffered(body['ZV_CRP_ID'], call)) throw noRight('file an activity for this customer');
  // A field that is missing or null counts as the caller's own id, so only a different id is
  // refused.
  if (['SalesRep_ID', 'AD_User_ID'].some((field) => (body[field] ?? user.id) !== user.id))
    throw noRight('file an activity for somebody else');
  const type = typeOf(body);
  // Refuses an unknown type and an inactive one alike. Later steps can rely on the type being
  // there.
  if (!type?.['IsActive']) throw breaksRule(t('Unknown type.', 'Tipo desconhecido.', 'Tipo desconocido.'));
  // Only movements of the kind R need a whole amount above zero. Other types may come without one,
  // and Qty is then saved as null.
  if (type['ZV_MovementType'] === 'R' && !(Number.isInteger(body['Qty']) && body['Qty'] > 0)) {
    throw breaksRule(t('A rescue needs an amount.', 'Informe o valor do resgate.', 'Indique el valor del rescate.'));
  }
  // Covers all customers, because the time of the new activity is compared with the last line of
  // the whole statement.
  const lines = statement(store.rows('ZV_CRPActivity'), store.today);
  // The last line of this customer holds his current balance. Without any line he has 0 points.
  const balance = lines.filter(({ ZV_CRP_ID }) => ZV_CRP_ID === Number(body['ZV_CRP_ID'])).at(-1)?.['Balance'] ?? 0;
  // With 300 points, an activity of -400 would leave -100 and is refused, while one of -300 leaves
  // exactly 0 and passes.
  if (balance + pointsOf(body) < 0) {
    throw breaksRule(
      t(
        'The customer has too few points.',
        'O cliente não tem pontos suficientes.',
        'El cliente no tiene puntos suficientes.',
      ),
    );
  }
  // The newest line of the statement holds the balance. So a new activity has to be later than all others, whatever the clock
  // says.
  const created = Math.max(Date.parse(clock()), Date.parse(lines.at(-1)?.['Created']) + 1000);
  // Only the fields listed here are handed on, with the ids as numbers and the caller as author.
  // The document number follows the count of stored activities: after five of them comes CRP-1006.
  return save({
    DocumentNo: `CRP-${1001 + store.rows('ZV_CRPActivity').length}`,
    Created: timeText(created),
    ZV_CRP_ID: Number(body['ZV_CRP_ID']),
    ZV_CRPActivityType_ID: type['ZV_CRPActivityType_ID'],
    AD_User_ID: user.id,
    Qty: body['Qty'] ?? null,
    IsActive: true,
  });
}

/** The caller's own activities, and those of the requests that he sees. */
function readableActivities(rows: Row[], call: Call): Row[] {
  // Lets somebody who deals with a request see the activity behind it, although he did not write
  // it.
  const requested = requestsFor(call).filter(({ TableName }) => TableName === 'ZV_CRPActivity');
  return rows.filter(
    (row) =>
      row['AD_User_ID'] === call.user.id || requested.some(({ Record_ID }) => Record_ID === row['ZV_CRPActivity_ID']),
  );
}

/** Changes an activity of the programme. Its author may only send it on or withdraw it, but not change its points. */
function changeActivity({ store, key, user, body }: Call, save: () => Row): Row {
  const stored = store.rows('ZV_CRPActivity').find((each) => each['ZV_CRPActivity_ID'] === key['ZV_CRPActivity_ID']);
  // A key without a stored activity passes this check and is left to save.
  if (stored && stored['AD_User_ID'] !== user.id) throw noRight("change somebody else's activity");
  // A single other field refuses the whole change, even if DocStatus is sent with it.
  if (Object.keys(body).some((field) => !['DocStatus', 'IsActive'].includes(field))) throw noRight('change the points');
  return save();
}

/**
 * Returns the statement if the caller may read it. A customer's points are for those who can choose him, a representative's for
 * leaders.
 */
function statementFor(call: Call): Row[] {
  const { named, query, role, store } = call;
  const asked = named['ZV_CRP_ID'];
  // A question counts as one about a representative if it names no customer, or if a selected
  // field or a parameter starts with AE or ZV_AE in any case. So adding such a field to a
  // customer's question makes it one for leaders only.
  const ofRepresentative = !asked || [...query.select, ...Object.keys(named)].some((name) => /^(ZV_)?AE/i.test(name));
  if (ofRepresentative && !leaders.includes(role.name)) throw noRight("read a representative's points");
  // One customer who is not offered refuses the whole question, instead of being left out.
  if (asked?.some((id) => !isOffered(id, call))) throw noRight("read this customer's points");
  // Even a leader has to name a customer or a representative.
  if (!asked && !named['SalesRep_ID']) throw noRight("read everybody's points");
  // Nothing is narrowed at this point: the result covers all activities, so the checks above have
  // to come first.
  return statement(store.rows('ZV_CRPActivity'), store.today);
}

/** The customer reference programme: who has joined, and the points that members earn and spend. */
export const area: Area = {
  zv: {
    ZV_CRP: {
      key: 'ZV_CRP_ID',
      rows: [...memberships],
      own: 'AD_User_ID',
      create: { required: ['AD_User_ID', 'C_BPartner_ID', 'C_DocTypeTarget_ID', 'DateDoc', 'DocStatus'], run: join },
    },
    CustomerReferences: {
      rowsOf: 'ZV_CRP',
      own: 'AD_User_ID',
      // Shows the caller's memberships from ZV_CRP under other field names, so a change made by
      // joining appears here too.
      list: (rows) =>
        rows.map((row) => {
          // Relies on the company of each membership being a known customer. An empty city is left
          // out of the address together with its dash.
          const { name, city } = customerById(row['C_BPartner_ID'])!;
          return {
            UserID: row['AD_User_ID'],
            BusinessPartnerID: row['C_BPartner_ID'],
            BusinessPartner: name,
            Address: ['Avenida das Nações, 1200', city].filter(Boolean).join(' – '),
            Phone: row['Phone'],
            DocTypeTargetID: row['C_DocTypeTarget_ID'],
            DocDate: row['DateDoc'] ?? null,
            DocStatus: row['DocStatus'],
            isActive: true,
            isAgree: row['ZV_IsAgree'],
            isApproved: row['DocStatus'] === 'CO',
            Regulation: 'https://www.example.com/reference-programme/regulation.pdf',
          };
        }),
    },
    CustomersFromCrpService: { ...offeredCustomers, read: [...leaders, ...customerRoles] },
    ZV_CRP_V: { ...offeredCustomers, read: staff },
    ZV_CRPActivityType: { key: 'ZV_CRPActivityType_ID', rows: [...activityTypes] },
    ZV_CRPActivity: {
      key: 'ZV_CRPActivity_ID',
      read: staff,
      rows: sampleActivities,
      list: readableActivities,
      links: {
        ZV_CRPActivityType_ID_Ex: 'ZV_CRPActivityType',
        // Nests the company one level deeper, as an activity refers to its membership and this one
        // to the company.
        ZV_CRP_ID_Ex: (row) => ({ C_BPartner_ID_Ex: partnerLink(row) }),
      },
      create: { required: ['ZV_CRP_ID', 'ZV_CRPActivityType_ID', 'DateDoc', 'DocStatus'], run: fileActivity },
      update: { run: changeActivity },
    },
    ZV_CRPActivityBalance_v: {
      // Passes on only the call, as the lines are worked out from the activities and not from rows
      // of this entity.
      list: (_, call) => statementFor(call),
      links: {
        C_BPartner_ID_Ex: partnerLink,
        // A line without a known representative gets null as the name, so the link itself is still
        // an object.
        SalesRep_ID_Ex: ({ SalesRep_ID }) => ({ Name: personById(SalesRep_ID)?.name ?? null }),
        ZV_CRPActivityType_ID_Ex: 'ZV_CRPActivityType',
      },
    },
  },
  adds: {
    CReferenceLists: reference('ZV_CRPActivity', 'DocStatus', {
      DR: t('Draft', 'Rascunho', 'Borrador'),
      IP: t('In progress', 'Em andamento', 'En curso'),
      CO: t('Approved', 'Aprovado', 'Aprobado'),
      CL: t('Closed', 'Fechado', 'Cerrado'),
    }),
  },
  menu: [
    {
      folder: 'Reports/Reference programme',
      title: t('Join the programme', 'Adesão ao programa', 'Inscripción al programa'),
      route: ADDRESS.programmeJoining,
      icon: 'fas fa-user-check',
      roles: customerRoles,
    },
    {
      folder: 'Reports/Reference programme',
      title: t("Customer's points", 'Pontos do cliente', 'Puntos del cliente'),
      route: ADDRESS.customerPoints,
      icon: 'fas fa-star',
      roles: [...leaders, ...customerRoles],
    },
    {
      folder: 'Reports/Reference programme',
      title: t("Representative's points", 'Pontos do representante', 'Puntos del representante'),
      route: ADDRESS.representativePoints,
      icon: 'fas fa-medal',
      roles: leaders,
    },
  ],
};
