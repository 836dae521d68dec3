/*
 * Handles expense claims, from the value of a unit to storing the expense together with its
 * request. One function knows the unit values, and the samples, the check and the value lookup all
 * use it, so that they agree. A new claim comes through its own service, which checks the fields,
 * the amount and the receipt before it stores anything. Later changes go through the shared
 * document rules, which call the same check.
 */
import {
  answer,
  type Area,
  breaksRule,
  type Call,
  clock,
  ignored,
  isCustomer,
  missingFields,
  noRight,
  type Person,
  type Row,
  t,
} from '../../../area';
import { told, file } from '../life';
import { summaryOf } from '../samples';
import { documentEntity, listEntity, newDocument, requireCaller } from './document';

const TABLE = 'ZVX_ReimbursableExpense';

/**
 * The position gives the id, from 1, and unitValue and the receipt rule count on it. The first
 * three types have a unit value; the others are claimed by amount.
 */
const types = [
  [t('Kilometres by own car', 'Quilômetros com carro próprio', 'Kilómetros en carro propio'), 'Q', false],
  [t('Daily meal allowance', 'Diária de alimentação', 'Viático de alimentación'), 'Q', false],
  [t('Toll', 'Pedágio', 'Peaje'), 'Q', true],
  [t('Taxi', 'Táxi', 'Taxi'), 'V', true],
  [t('Parking', 'Estacionamento', 'Parqueadero'), 'V', true],
  [t('Public transport', 'Transporte público', 'Transporte público'), 'V', false],
].map(([Name, ZVX_EntryType, ZVX_IsAttachmentRequired]) => ({ Name, ZVX_EntryType, ZVX_IsAttachmentRequired }));

/** The value of one unit on a day. Kilometres are worth more since the first of this month. */
function unitValue(type: number, date: string, today: Date): number | undefined {
  const month = clock(today).slice(0, 7);
  // Comparing texts is enough: "2024-03-01" sorts after "2024-03", and "2024-02-29" before it.
  // Types without a unit value give undefined.
  return [date >= month ? 1.25 : 1.1, 48.5, 10.333][type - 1];
}

/**
 * Rounds to cents before amounts are compared: three tolls at 10.333 make 30.999, which becomes
 * 31.
 */
const amountOf = (quantity: number, unit: number) => Number((quantity * unit).toFixed(2));
const hasAccess = (user: Person) => !isCustomer(user) && user.login !== 'tiago';

/**
 * The amount must be above zero for every type. If the type has a unit value, it must also equal
 * the rounded product exactly.
 */
function check({ AD_User_ID, ZVX_ExpenseType_ID, DateDoc, Qty, Amt }: Row, call: Call): void {
  if (!hasAccess(call.user)) throw noRight('claim expenses');
  requireCaller(AD_User_ID, call);
  const unit = unitValue(ZVX_ExpenseType_ID, DateDoc, call.store.today);
  if (Amt > 0 && (unit === undefined || Amt === amountOf(Qty, unit))) return;
  throw breaksRule(
    t(
      'The value does not fit the quantity.',
      'O valor não corresponde à quantidade.',
      'El valor no corresponde a la cantidad.',
    ),
  );
}

const required = ['AD_User_ID', 'ZVX_ExpenseType_ID', 'DateDoc', 'Amt', 'DocStatus'];

const { key, rows, list, update } = documentEntity({
  table: TABLE,
  workflow: true,
  // There is one pair of type and quantity for each nth from 0 to 3. The last, three meal
  // allowances, comes to 145.5; taxi and parking have no unit value and get a fixed amount.
  sample: (sample, { daysAgo, today }) => {
    const [type, Qty] = [
      [1, 140],
      [4, 0],
      [5, 0],
      [2, 3],
    ][sample.nth];
    const unit = unitValue(type, daysAgo(sample.age), today);
    return {
      AD_User_ID: sample.author,
      Comments: summaryOf(sample),
      ZVX_ExpenseType_ID: type,
      Qty,
      Amt: unit ? amountOf(Qty, unit) : 86.4,
    };
  },
  required,
  check,
});

/** Stores an expense with its files and its request. If one of them is refused, nothing is stored. */
function claim(call: Call) {
  const { store, body } = call;
  const { Reimbursable, Attachments = [], Request } = body;
  // A zero counts as given here, so an amount of 0 is refused by the check instead.
  const missing = required.filter((name) => (Reimbursable[name] ?? '') === '');
  if (missing.length) throw missingFields(missing);
  check(Reimbursable, call);
  if (types[Reimbursable['ZVX_ExpenseType_ID'] - 1]?.ZVX_IsAttachmentRequired && !Attachments.length)
    throw breaksRule(
      t('This expense needs a receipt.', 'Esta despesa exige comprovante.', 'Este gasto requiere un comprobante.'),
    );
  const id = store.newId();
  const Files = Attachments.map((one: Row) => ({
    File_Name: one['Attachment_Name'],
    File_Content: one['Attachment_Data'],
  }));
  // The expense is stored first, so that the request can refer to it by id. If filing throws, pop
  // takes it out again, which relies on its still being the last row of the table.
  store.rows(TABLE).push({ ...newDocument(Reimbursable, call), [`${TABLE}_ID`]: id });
  try {
    const request = file({ ...call, body: { ...Request, Record_ID: id, Files } });
    return answer({ DocStatus: Reimbursable['DocStatus'] }, told(request)).beside({ [`${TABLE}_ID`]: id });
  } catch (refusal) {
    store.rows(TABLE).pop();
    throw refusal;
  }
}

export const area: Area = {
  zv: {
    [TABLE]: { key, rows, list },
    ReimbursableExpenses: { rowsOf: TABLE, list, update },
    CreateReimbursableExpenseService: { create: { required: ['Reimbursable', 'Request'], run: claim } },
    ExpenseTypes: listEntity('ZVX_ExpenseType_ID', types),
    ExpenseTypeValue: {
      params: { id: ignored, date: ignored },
      // Unknown types and those without a unit value get an empty list instead of an error.
      list: (_, { named, store }) => {
        const Amt = unitValue(Number(named['id']?.[0]), String(named['date']?.[0]), store.today);
        return Amt ? [{ Amt }] : [];
      },
    },
    AccessValidation: {
      list: (_, { user }) => [{ ComponentType: 'M', ComponentName: 'ReimbursableExpense', HasAccess: hasAccess(user) }],
    },
  },
};
