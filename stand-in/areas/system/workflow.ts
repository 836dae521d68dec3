/*
 * Runs the inbox of activities that wait for a user's decision. The list adds a readable state to
 * the stored rows, and a choice goes to decide, which closes the activity, sets the status of its
 * document and then tells the other areas. The activities added here point to the XML documents in
 * WFExternals by table name and record id. The unread counts of the notes module read the same
 * Processed field that decide sets.
 */
import {
  activity,
  ADDRESS,
  answer,
  type Area,
  breaksRule,
  type Call,
  clock,
  noRight,
  notFound,
  phrase,
  reference,
  type Row,
  staff,
  t,
  userId,
} from '../../area';

/**
 * Keyed by the code in WF_State. The same texts feed the reference list and Status_Name, so a new
 * state needs an entry only here.
 */
const states = {
  OS: t('Waiting', 'Aguardando', 'En espera'),
  CC: t('Completed', 'Concluído', 'Completado'),
  CA: t('Aborted', 'Cancelado', 'Cancelado'),
};

export const workflowStates = reference('AD_WF_Activity', 'WFState', states);

/**
 * These texts end up inside the XML of hours, where a bare & would be malformed. That is why type
 * spells it as &amp;, while the quotes and the line break in remark are allowed in element
 * content.
 */
const words = {
  type: t('Hours of the team &amp; its guests', 'Horas da equipe &amp; convidados', 'Horas del equipo &amp; invitados'),
  period: t('Period', 'Período', 'Período'),
  lastMonth: t('Last month', 'Mês passado', 'Mes pasado'),
  team: t('Team', 'Equipe', 'Equipo'),
  support: t('Application support', 'Suporte a aplicações', 'Soporte de aplicaciones'),
  remarks: t('Remarks', 'Observações', 'Observaciones'),
  remark: t(
    'Two days were booked on contract #2.\nPlease look at "overtime" first.',
    'Dois dias foram apontados no contrato #2.\nVeja primeiro as "horas extras".',
    'Dos días se apuntaron en el contrato #2.\nVea primero las "horas extras".',
  ),
  hours: t('Booked hours', 'Horas apontadas', 'Horas apuntadas'),
  employee: t('Employee', 'Colaborador', 'Empleado'),
  booked: t('Booked', 'Apontadas', 'Apuntadas'),
  planned: t('Planned', 'Previstas', 'Planeadas'),
};
/**
 * The XML declaration has to follow the backtick directly, since XML allows nothing before it, not
 * even a line break.
 */
const hours = phrase`<?xml version="1.0" encoding="UTF-8"?>
<wf><body>
  <type>${words.type}</type>
  <label><text>${words.period}</text><value>${words.lastMonth}</value></label>
  <label><text>${words.team}</text><value>${words.support}</value></label>
  <textfield><text>${words.remarks}</text><value>${words.remark}</value></textfield>
  <Grid><Header>${words.hours}</Header>
    <Columns><Column>${words.employee}</Column><Column>${words.booked}</Column><Column>${words.planned}</Column></Columns>
    <items>
      <item><value>Nuno Figueiredo</value><value>168</value><value>160</value></item>
      <item><value>Inês Junqueira</value><value>152</value><value>160</value></item>
    </items>
  </Grid>
  <url>https://hours.example.com/approve?team=7&amp;month=last</url>
</body></wf>`;

/** Approves or rejects an activity, and with it the document that it is about. */
function decide(call: Call) {
  const { key, body, user, store } = call;
  // The comparison is strict, so the id has to arrive as a number: the string "1000203" is
  // refused.
  if (body['AD_User_ID'] !== user.id) throw noRight('decide for somebody else');
  // Looks for the activity and its owner together, so somebody else's activity is reported as not
  // found.
  const activity = store
    .rows('WFActivities')
    .find((row) => row['AD_WF_Activity_ID'] === key['AD_WF_Activity_ID'] && row['AD_User_ID'] === user.id);
  if (!activity) throw notFound(t('This activity', 'Esta atividade', 'Esta actividad'));
  const decided = t(
    'This activity has been decided already.',
    'Esta atividade já foi decidida.',
    'Esta actividad ya fue decidida.',
  );
  // Has to come before any change, because a decision is final.
  if (activity['Processed']) throw breaksRule(decided);

  // Anything but 'Y' counts as a rejection.
  const approved = body['User_Choice'] === 'Y';
  // Changes the stored row itself, so lists and counts see it at once. The state is 'CC' for a
  // rejection as well; the outcome shows in the document's status and in what the other areas are
  // told.
  Object.assign(activity, { Processed: true, WF_State: 'CC', Text_Msg: body['Text_Msg'] ?? '', Updated: clock() });
  const table = store.table('zv', activity['AD_Table_Name'] ?? '');
  // Matches the record by the first key of its table. An unknown table or record leaves document
  // undefined, and the activity is decided all the same.
  const document = table?.rows.find((row) => row[table.keys[0]] === activity['AD_Record_ID']);
  // Rows without a DocStatus, such as those of WFExternals, don't get one.
  if (document && 'DocStatus' in document) document['DocStatus'] = approved ? 'CO' : 'NA';
  // Runs last, so each area finds the activity and the document already updated.
  for (const area of store.listAreas()) area.decided?.(activity, approved, call);
  return answer(
    null,
    approved
      ? t('The document was approved.', 'O documento foi aprovado.', 'El documento fue aprobado.')
      : t('The document was rejected.', 'O documento foi rejeitado.', 'El documento fue rechazado.'),
  );
}

/**
 * Returns a copy, so the derived name isn't written to the store.
 */
const withStateName = (row: Row): Row => ({ ...row, Status_Name: states[row['WF_State'] as keyof typeof states] });

export const area: Area = {
  system: {
    WFActivities: {
      key: 'AD_WF_Activity_ID',
      own: 'AD_User_ID',
      // Puts the newest first. map has already made a new array, so sorting it leaves the order in
      // the store alone.
      list: (rows) => rows.map(withStateName).sort((a, b) => (a['Created'] < b['Created'] ? 1 : -1)),
      // Wraps all activities in a single row, which is why the test reads value[0].Activities.
      value: ({ rows }) => [{ Activities: rows }],
    },

    WFActivityTypes: {
      // Lists the tables that the user's activities are about, decided ones included. Rows without
      // a table name are left out.
      list: (_, { store, user }) => {
        const mine = store.rows('WFActivities').filter((row) => row['AD_User_ID'] === user.id && row['AD_Table_Name']);
        // The Map keeps one entry per table: three activities on one table give one type, with the
        // description of the last.
        const kinds = new Map(mine.map((row) => [row['AD_Table_Name'], row['Table_Description']]));
        return [...kinds].map(([Type, DisplayName]) => ({ Type, DisplayName }));
      },
    },

    WFActivityUserChoices: {
      key: 'AD_WF_Activity_ID',
      update: { required: ['User_Choice'], run: decide },
    },

    WFExternals: {
      key: 'ZV_WFExternal_ID',
      rows: [
        { ZV_WFExternal_ID: 1000001, ZV_DocumentDetailXML: hours },
        { ZV_WFExternal_ID: 1000002, ZV_DocumentDetailXML: '<wf><body><type>Damaged document</type>' },
      ],
    },
  },
  adds: {
    // The records have to match the ids in WFExternals. The second one leads to XML whose elements
    // are never closed, so the inbox also has a document that can't be parsed.
    WFActivities: ({ happened }) =>
      [1000001, 1000002].map((record, index) =>
        activity({
          to: userId('helena'),
          from: userId('nuno'),
          table: 'ZV_WFExternal',
          record,
          kind: t('Hours of the team', 'Horas da equipe', 'Horas del equipo'),
          documentNo: `H-${record}`,
          text: t(
            'Hours of last month, with "overtime" & travel',
            'Horas do mês passado, com "horas extras" & viagens',
            'Horas del mes pasado, con "horas extras" & viajes',
          ),
          created: happened(index, 9),
        }),
      ),
  },
  menu: [
    {
      folder: 'Requests',
      title: t('Inbox', 'Caixa de entrada', 'Bandeja de entrada'),
      help: t('Decide what waits for you.', 'Decida o que espera por você.', 'Decida lo que espera por usted.'),
      route: ADDRESS.inbox,
      uu: '928d1aa6-d9ae-43c6-9bab-7c6fbc3a7601',
      icon: 'fas fa-inbox',
      favourite: true,
      place: -1,
      roles: staff,
    },
  ],
};
