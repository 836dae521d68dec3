/*
 * Runs the monthly closing of contracts: it lists closures with their balances, takes adjustments,
 * starts reprocessing, and moves a closure from role to role until its period is closed. Closures
 * and adjustments are separate stored tables, linked by the closure's id. Requests get closures
 * through currentClosures, and the amounts of a month come from the ledger. Each change is checked
 * against the closure's current status first, and requests that touch several rows are checked as
 * a whole before anything is written.
 */
import {
  ADDRESS,
  type Area,
  asked,
  breaksRule,
  type Call,
  ignored,
  leaders,
  type Make,
  MONTHS,
  notFound,
  periodsSoFar,
  type RoleName,
  type Row,
  sum,
  t,
} from '../../../area';
import { adjustmentsOf, currentClosures, ledgerOf, processed } from './ledger';
import { agreementOf, agreements } from './terms';

const ID = 'ZVX_ContractClosureProcess_ID';
/**
 * In milliseconds, as it is added to Date.now().
 */
const REPROCESSING_TAKES = 5000;

const readers: RoleName[] = [...leaders, 'analyst'];
const adjusters: RoleName[] = ['manager', 'admin'];

/**
 * The status that follows a decision. The keys consist of the role, the current status and the decision ("C" confirms, "R"
 * rejects).
 */
const steps: Partial<Record<string, string>> = { 'manager DM C': 'BU', 'director BU C': 'BP', 'director BU R': 'DM' };

const manual = t(
  'Hours booked on the wrong contract',
  'Horas lançadas no contrato errado',
  'Horas cargadas al contrato equivocado',
);
const automatic = t(
  'Credit for a missed deadline',
  'Crédito por prazo não cumprido',
  'Crédito por un plazo incumplido',
);

/**
 * Reasons given to the user when a rule is broken. Each is thrown before the request has changed
 * anything.
 */
const refusals = {
  frozen: t(
    'This closure is being reprocessed, or its next month is no draft any more.',
    'Este fechamento está em reprocessamento, ou o mês seguinte não é mais um rascunho.',
    'Este cierre se está reprocesando, o el mes siguiente ya no es un borrador.',
  ),
  adjustment: t(
    'An adjustment needs a value other than 0 and a reason of at most 500 characters.',
    'Um ajuste precisa de um valor diferente de 0 e de um motivo de até 500 caracteres.',
    'Un ajuste necesita un valor distinto de 0 y un motivo de hasta 500 caracteres.',
  ),
  gone: t('This adjustment does not exist any more.', 'Este ajuste não existe mais.', 'Este ajuste ya no existe.'),
  decision: t(
    'This closure does not wait for that decision from your role.',
    'Este fechamento não aguarda essa decisão do seu perfil.',
    'Este cierre no espera esa decisión de su perfil.',
  ),
  closing: t(
    'Only closures of this period that the customer is aware of can be closed.',
    'Só podem ser encerrados fechamentos deste período dos quais o cliente está ciente.',
    'Solo pueden cerrarse los cierres de este período que el cliente conoce.',
  ),
};

/**
 * The closures: one for each running contract and month. Only the latest two months are still open, and only they have
 * adjustments.
 */
function sampleClosures({ today }: Make) {
  // The tables of closures and adjustments both call this function separately and match by id. It
  // therefore takes only today's date from the generator and no random values, which would let the
  // two results drift apart.
  const periods = periodsSoFar(MONTHS, today);
  const running = agreements.filter(({ active }) => active);
  return periods.flatMap((period, nth) =>
    running.map((contract, place) => {
      // Counts back from the latest period: of 12, the last has 0 and the one before it 1, and
      // these two are open.
      const back = periods.length - 1 - nth;
      const open = back < 2;
      const keys = { C_Period_ID: period.id, ZV_ContractSupplement_ID: contract.supplement };
      // Month and contract each have their own digits: the third month (nth 2) and fifth contract
      // (place 4) give 1,002,005. This holds for fewer than 1000 contracts.
      const id = 1_000_001 + nth * 1000 + place;
      // Fixed remainders spread the cases: place 0 gets a manual adjustment, place 1 an automatic
      // one, place 9 both and place 2 none. The position is appended to the closure's id, so the
      // two at place 9 end in 0 and 1.
      const adjustments = [
        ...(open && place % 3 === 0 ? [{ Value: contract.inHours ? 4.5 : 2, Type: 'M', Name: manual }] : []),
        ...(open && place % 4 === 1 ? [{ Value: 1, Type: 'A', Name: automatic }] : []),
      ].map((adjustment, at) => ({ Adjustment_ID: id * 10 + at, Process_ID: id, ...keys, ...adjustment }));
      // The status rotates with contract and month: place 2 is BP in the latest month and DR in
      // the one before. Every seventh contract, like all closed months, has no draft after it, and
      // changeable refuses these.
      const closure = {
        [ID]: id,
        ...keys,
        ZV_Contract_ID: contract.id,
        Reference: String(contract.id),
        ZVX_ClosureStatus: open ? ['DM', 'BU', 'BP', 'DR', 'PD', 'RP'][(place + back) % 6] : 'PD',
        Is_Next_Month_Draft: open && place % 7 !== 6 ? 'Y' : 'N',
        readyAt: null,
        ...processed(adjustments),
      };
      return { closure, adjustments };
    }),
  );
}

/**
 * Turns a stored closure into a row of the report. The balances come from the month in the
 * contract's ledger that has the closure's period, and the consumption changes its sign on the
 * way.
 */
function listed(closure: Row, all: Row[], call: Call): Row {
  const contract = agreementOf(closure['ZV_Contract_ID'])!;
  const month = ledgerOf(contract, call, all).months.find(({ period }) => period.id === closure['C_Period_ID'])!;
  // The note and readyAt are for internal use and are dropped here. The status and the adjusted
  // quantity are taken out because they return under other names.
  const { ZVX_ClosureStatus, adjusted, note: _note, readyAt: _readyAt, ...keys } = closure;
  return {
    ...keys,
    Business_Partner: contract.partner.name,
    Contract: `${closure['Reference']} - ${contract.partner.name}`,
    Year: String(month.period.year),
    Month: month.period.number,
    Contract_Type: contract.name,
    Contract_Unit_Type: contract.inHours ? 'H' : 'T',
    Qty_Previous_Balance: month.previous,
    Baseline: contract.baseline,
    Qty_Consumption: -month.consumption,
    Qty_Bank_Hour: month.fromBank,
    Qty_Adjustment: adjusted,
    Qty_Result: month.result,
    Closure_Status: ZVX_ClosureStatus,
  };
}

/**
 * Accepts the id as text or number and searches the current closures, so callers judge the present
 * status. An unknown id throws, so the result is never empty.
 */
function closureOf(id: unknown, call: Call): Row {
  const closure = currentClosures(call).find((row) => row[ID] === Number(id));
  if (!closure) throw notFound(t(`Closure ${id}`, `O fechamento ${id}`, `El cierre ${id}`));
  return closure;
}

/**
 * Guards adjustments and reprocessing alike. A closure that is being reprocessed is frozen, and so
 * is one whose next month is no longer a draft.
 */
function changeable(id: unknown, call: Call): Row {
  const closure = closureOf(id, call);
  if (closure['ZVX_ClosureStatus'] === 'RP' || closure['Is_Next_Month_Draft'] === 'N')
    throw breaksRule(refusals.frozen);
  return closure;
}

/** Saves all adjustments of a request. If one of them is refused, none is saved. */
function saveAdjustments(call: Call): void {
  const rows = call.store.rows('ContractClosureAdjustment');
  // The first pass only checks and returns a function for each write. An error in any entry thus
  // leaves the loop before a single row has changed.
  const writes = ((call.body['Adjustments'] ?? []) as Row[]).map(
    ({ Action, Value, Name, Adjustment_ID, Process_ID }) => {
      const stored = rows.find((row) => row['Adjustment_ID'] === Adjustment_ID);
      if (Action !== 'I' && !stored) throw breaksRule(refusals.gone);
      // For a stored adjustment its own closure counts, whatever Process_ID the request contains.
      // Only an insert relies on the one sent.
      const closure = changeable(Action === 'I' ? Process_ID : stored!['Process_ID'], call);
      // Replaces the contents of the array in place, since reassigning it would leave the store's
      // rows untouched. The filter runs at the time of the write, so several removals in one
      // request add up.
      if (Action === 'E') return () => rows.splice(0, rows.length, ...rows.filter((row) => row !== stored));
      // Refuses 0, NaN and text as a value, and a reason that is missing, blank or over 500
      // characters. Removals have returned by now and need neither.
      if (typeof Value !== 'number' || !Value || !Name?.trim() || Name.length > 500)
        throw breaksRule(refusals.adjustment);
      if (Action !== 'I') return () => Object.assign(stored!, { Value, Name });
      // Period and supplement are copied from the closure, so a new adjustment carries the same
      // keys as the sample ones.
      const { C_Period_ID, ZV_ContractSupplement_ID } = closure;
      const keys = { Adjustment_ID: call.store.newId(), Process_ID, C_Period_ID, ZV_ContractSupplement_ID };
      return () => rows.push({ ...keys, Value, Type: 'M', Name });
    },
  );
  writes.forEach((write) => write());
}

/** The monthly closures, from the delivery manager's adjustments to the closing of their period. */
export const area: Area = {
  zv: {
    ZVXContractClosureProcess: {
      key: ID,
      read: readers,
      rows: (make) => sampleClosures(make).map(({ closure }) => closure),
      list: (_, call) => currentClosures(call),
      // Answers with the first matching closure alone, and sums its adjustments afresh instead of
      // using a stored total.
      value: ({ rows: [closure] }, call) => ({
        [ID]: closure[ID],
        ZVX_ClosureStatus: closure['ZVX_ClosureStatus'],
        ZVX_QtyAdjustment: sum(adjustmentsOf(closure, call).map((row) => row['Value'])),
      }),
    },
    ContractClosureProcess: {
      rowsOf: 'ZVXContractClosureProcess',
      read: readers,
      list: (_, call) => currentClosures(call),
      params: { Contract_ID: 'Reference' },
      // The balances need the complete set of closures, so this fetches them again; the rows given
      // here may have been narrowed by a filter on the contract.
      value: ({ rows }, call) => {
        const all = currentClosures(call);
        return [{ Closures: rows.map((closure) => listed(closure, all, call)) }];
      },
    },
    ContractClosureAdjustment: {
      read: readers,
      rows: (make) => sampleClosures(make).flatMap(({ adjustments }) => adjustments),
      value: ({ rows }) => [{ Adjustments: rows }],
      create: { by: adjusters, required: ['Adjustments'], run: saveAdjustments },
    },
    ReprocessContractClosure: {
      params: { Contract_Closure_Process_ID: ignored },
      read: adjusters,
      // Reading this entity has an effect: it marks the closure as being reprocessed until five
      // seconds from now. A second request meanwhile is refused by changeable, because the status
      // is RP.
      value: (_, call) => {
        const closure = changeable(asked(call, 'Contract_Closure_Process_ID'), call);
        Object.assign(closure, { ZVX_ClosureStatus: 'RP', readyAt: Date.now() + REPROCESSING_TAKES });
        return [];
      },
    },
    WorkflowContractClosure: {
      read: readers,
      create: {
        required: ['Closure_ID', 'Action'],
        run: (call) => {
          const closure = closureOf(call.body['Closure_ID'], call);
          // A manager who confirms a closure in DM looks up "manager DM C" and gets BU. A
          // combination without an entry gives undefined and is refused, so the table alone
          // defines what is allowed.
          const next = steps[`${call.role.name} ${closure['ZVX_ClosureStatus']} ${call.body['Action']}`];
          if (!next) throw breaksRule(refusals.decision);
          closure['ZVX_ClosureStatus'] = next;
        },
      },
    },
    CloseContractsPeriod: {
      read: readers,
      create: {
        by: ['admin'],
        required: ['Period', 'Contracts'],
        run: (call) => {
          // Looks up every closure before any is changed, so an unknown id stops the whole
          // request.
          const closures = (call.body['Contracts'] as Row[]).map((each) =>
            closureOf(each['Contract_Closure_ID'], call),
          );
          const due = (row: Row) =>
            row['ZVX_ClosureStatus'] === 'BP' && row['C_Period_ID'] === Number(call.body['Period']);
          // An empty list needs its own test, because every() is true for it. One closure in
          // another status or period refuses them all.
          if (!closures.length || !closures.every(due)) throw breaksRule(refusals.closing);
          for (const closure of closures) closure['ZVX_ClosureStatus'] = 'PD';
        },
      },
    },
  },
  menu: [
    {
      folder: 'Reports/Contracts',
      title: t('Monthly closure', 'Fechamento mensal', 'Cierre mensual'),
      route: ADDRESS.monthlyClosure,
      icon: 'fas fa-calendar-check',
      roles: readers,
      place: 1,
    },
  ],
};
