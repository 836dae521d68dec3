/*
 * Creates the web stores, their checks, the latest run of each check, and the results and output
 * of those runs. `queryRows` builds a check for each environment, process and kind of check, and
 * puts the run inside it. The results and output pages are derived from these runs through `runs`,
 * so record counts and states match in all tables. A process's state decides which of its checks
 * are in trouble.
 */
import { ADDRESS, type Area, clock, type Make, phrase, type Row, staff, t, type Texts } from '../../area';

const colour = (Name: string, ZV_ColorHexa: string, ZV_Priority: number): Row => ({
  Name,
  Value: Name,
  Description: null,
  ZV_ColorHexa,
  ZV_ColorHexaFont: '#ffffff',
  ZV_Priority,
  IsActive: true,
});
/**
 * `result` compares with the `red` object itself, so a copy of it wouldn't notify anyone.
 */
const [red, orange, green, grey] = [
  colour('Red', '#b3261e', 1),
  colour('Orange', '#b45309', 10),
  colour('Green', '#1a7a48', 100),
  colour('Grey', '#5a6878', 500),
];
const ownColours = [colour('Blue', '#1d5fa6', 900), colour('Teal', '#0f6c81', 900), colour('Violet', '#5b4b9a', 900)];

/**
 * The state of a process. A "failed" one has been in trouble for hours, which is why it flashes. A "slow" one is in alert
 * without an error.
 */
type State = 'fine' | 'failed' | 'slow' | 'never run';

/**
 * Environments take processes from the start of this list, so the order matters: two processes are
 * a fine and a failed one, and the third adds a slow one.
 */
const processes: [name: Texts, icon: string, state: State][] = [
  [t('Orders', 'Pedidos', 'Pedidos'), 'shopping-cart', 'fine'],
  [t('Payments', 'Pagamentos', 'Pagos'), 'credit-card', 'failed'],
  [t('Stock', 'Estoque', 'Existencias'), 'boxes', 'slow'],
  [t('Invoices', 'Notas fiscais', 'Facturas'), 'file-invoice', 'fine'],
  [t('Scheduled jobs', 'Tarefas agendadas', 'Tareas programadas'), 'time', 'fine'],
  [t('Shipping', 'Entregas', 'Envíos'), 'truck', 'fine'],
  [t('Prices', 'Preços', 'Precios'), 'tags', 'fine'],
  [t('Returns', 'Devoluções', 'Devoluciones'), 'undo', 'never run'],
];

const checks = [
  t('Waiting in the queue', 'Aguardando na fila', 'En espera en la cola'),
  t('Refused by the back office', 'Recusados pela retaguarda', 'Rechazados por el sistema central'),
  t('Sent twice', 'Enviados em duplicidade', 'Enviados dos veces'),
  t('Without an answer', 'Sem resposta', 'Sin respuesta'),
  t('Changed by hand', 'Alterados manualmente', 'Modificados a mano'),
];

/**
 * The one with 0 processes has no checks at all, which shows the empty state of the page.
 */
const environments = [
  { Name: 'Aurora Foods – Production', proactive: true, processes: 8 },
  { Name: 'Aurora Foods – Staging', proactive: false, processes: 2 },
  { Name: 'Marketplace', proactive: true, processes: 3 },
  { Name: 'Outlet', proactive: false, processes: 0 },
];

/**
 * The colours repeat after three processes, so the fourth is blue again. The id differs between
 * environments even for the same process.
 */
const processRow = (id: number, at: number): Row => ({
  ZV_MonWStoreQueryProcess_ID: id,
  Name: processes[at][0],
  Description: t('Store and back office', 'Loja e retaguarda', 'Tienda y sistema central'),
  Help:
    at % 2 ? null : t('Checked every ten minutes.', 'Verificado a cada dez minutos.', 'Se verifica cada diez minutos.'),
  SeqNo: String((at + 1) * 2),
  ZV_Icon: processes[at][1],
  ZV_MonWStoreQueryColor_ID_Ex: ownColours[at % ownColours.length],
  IsActive: true,
});

function queryRows({ int, today }: Make): Row[] {
  const ago = (seconds: number) => clock(new Date(today.getTime() - seconds * 1000));
  const run = (id: number, state: State, step: number): Row => {
    // A failed run began more than two hours ago, the others two to ten minutes ago. As a run
    // lasts 90 seconds at most, it has ended before now. Only the first two checks of a process
    // that isn't fine are in trouble.
    const [began, troubled] = [(state === 'failed' ? 7200 : 0) + int(120, 600), state !== 'fine' && step < 2];
    // Of a failed process, only the second check ends with an error. The first is merely in alert,
    // with many records.
    const failed = state === 'failed' && step === 1;
    return {
      ZV_MonWStoreRet_ID: id,
      ZV_MonWStoreQuery_ID: id,
      Description: failed
        ? t('The gateway closed the connection.', 'O gateway encerrou a conexão.', 'La pasarela cerró la conexión.')
        : null,
      DocStatus: failed ? 'E' : 'CO',
      StartTime: ago(began),
      EndTime: ago(began - int(2, 90)),
      ZV_IsSatisfiedReturn: !troubled,
      // A page has fifty records, so these are three pages, one or none.
      ZV_TotalRecord: step === 0 && troubled ? int(101, 150) : step < 2 ? int(1, 9) : 0,
      IsActive: true,
    };
  };
  return environments.flatMap((environment, place) =>
    processes.slice(0, environment.processes).flatMap(([name, , state], at) =>
      checks.map((check, step) => {
        // One id serves both the check and its run. The fifth process of the first environment has
        // 1042 for its third check. The ids stay unique only with at most ten checks for a process
        // and a hundred processes in an environment.
        const id = (place + 1) * 1000 + at * 10 + step;
        return {
          ZV_MonWStoreQuery_ID: id,
          ZV_MonWStore_ID: 1000001 + place,
          Name: check,
          Description: name,
          Help: step % 2 ? null : phrase`${name}: ${check}`,
          SeqNo: (step + 1) * 10,
          ZV_MonWStoreRet_ID: state === 'never run' ? null : id,
          ZV_MonWStoreRet_ID_Ex: state === 'never run' ? null : run(id, state, step),
          ZV_MonWStoreQueryColor_ID_Ex: grey,
          ZV_MonWStoreQueryProcess_ID_Ex: processRow((place + 1) * 100 + at, at),
          IsActive: true,
        };
      }),
    ),
  );
}

const result = (Name: Texts, Operation: string, ZV_Value: number, itsColour: Row): Row => ({
  Name,
  Description: t('Records found', 'Registros encontrados', 'Registros encontrados'),
  Help: itsColour === red ? t('Call whoever is on duty.', 'Acione o plantão.', 'Llame al turno de guardia.') : null,
  Operation,
  ZV_Value,
  ZV_Notify: itsColour === red,
  ZV_MonWStoreQueryColor_ID_Ex: itsColour,
});

/**
 * Returns the conditions that a run meets. A satisfied run meets just the normal one. An error
 * meets both attention and critical, so it has two rows in `ZV_MonWStoreRetResult`.
 */
function resultsOf({ ZV_IsSatisfiedReturn, DocStatus }: Row): Row[] {
  if (ZV_IsSatisfiedReturn) return [result(t('Normal', 'Normal', 'Normal'), '<', 10, green)];
  const attention = result(t('Attention', 'Atenção', 'Atención'), '>', 0, orange);
  return DocStatus === 'E' ? [attention, result(t('Critical', 'Crítico', 'Crítico'), '>=', 1, red)] : [attention];
}

/**
 * Checks that have never run hold null instead of a run and are left out here, so they have
 * neither results nor output.
 */
const runs = ({ rows }: Make): Row[] =>
  rows('ZV_MonWStoreQuery').flatMap((query) => query['ZV_MonWStoreRet_ID_Ex'] ?? []);

const PAGE = 50;

/**
 * Splits the records of a run into pages. A run with 120 records has pages of 50, 50 and 20, and
 * one without records has no page. `ZV_TotalRecord` is the count of the page here, not that of the
 * run.
 */
const outputRows = (make: Make): Row[] =>
  runs(make).flatMap(({ ZV_MonWStoreRet_ID, ZV_TotalRecord }) =>
    make.many(Math.ceil(ZV_TotalRecord / PAGE), (page) => {
      const records = Math.min(PAGE, ZV_TotalRecord - page * PAGE);
      // The record ids continue from page to page: the second page begins at 70050.
      const lines = make.many(
        records,
        (i) => `<record id="${70_000 + page * PAGE + i}" attempts="${make.int(1, 5)}" />`,
      );
      return {
        ZV_MonWStoreRet_ID,
        ZV_PageNumber: page + 1,
        ZV_TotalRecord: records,
        ZV_QueryResult: lines.join('\n'),
        IsActive: true,
      };
    }),
  );

/** The checks that run against the web stores. */
export const area: Area = {
  system: {
    ZV_MonWStore: {
      key: 'ZV_MonWStore_ID',
      read: staff,
      rows: environments.map(({ Name, proactive }, place) => ({
        ZV_MonWStore_ID: 1000001 + place,
        Name,
        ZV_IsProActiveMonitoring: proactive,
        IsActive: true,
      })),
    },
    ZV_MonWStoreQuery: { key: 'ZV_MonWStoreQuery_ID', read: staff, rows: queryRows },
    ZV_MonWStoreRetResult: {
      read: staff,
      rows: (make) =>
        runs(make).flatMap((run) =>
          resultsOf(run).map((met) => ({
            ZV_MonWStoreRet_ID: run['ZV_MonWStoreRet_ID'],
            ZV_MonWStoreQueryResult_ID_Ex: met,
            IsActive: true,
          })),
        ),
    },
    ZV_MonWStoreRetItem: { read: staff, rows: outputRows },
  },
  menu: [
    {
      folder: 'Dashboards',
      title: t('Web store monitor', 'Monitor de lojas virtuais', 'Monitor de tiendas virtuales'),
      route: ADDRESS.webStoreMonitor,
      icon: 'fas fa-heartbeat',
      roles: staff,
      place: 9,
    },
    {
      folder: 'Dashboards',
      title: t('Tax monitor', 'Monitor fiscal', 'Monitor fiscal'),
      route: ADDRESS.taxMonitor,
      icon: 'fas fa-landmark',
      roles: staff,
      place: 9,
    },
  ],
};
