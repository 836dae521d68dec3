/*
 * Builds the columns of the employee report, both for the table and for cards. The columns come in
 * four groups: personal data, pay, costs and documents. Pay and documents appear only under
 * conditions supplied by the caller, and the costs need the texts service for their messages.
 * employeeColumns joins the groups and then derives the cards from the result, so a change to a
 * column reaches both views unless onCard replaces it.
 */
import { TextKey } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { formatMoney } from '@shared/format/formats';
import { formatFixed, formatGrouped } from '@shared/format/numbers';
import { Column, FieldOf } from '@shared/table/table-column';
import { EmployeeReportRow as Row } from './employee-reads';

export const HR = 'REPORT.HUMAN_RESOURCES';
export const EMPLOYEE = `${HR}.EMPLOYEE` as const;

/**
 * Just the two members used here, so a caller can pass anything that offers them.
 */
type Texts = Pick<TextsService, 'translateLabel' | 'language'>;

/** Tells how a person's cost compares with the base cost. */
function situationMessage({ situationCost, idealCost }: Row, texts: Texts): string {
  // Any value other than the three known ones, null included, gets the text for NULL. Returning
  // here also narrows the type to BIGGER or SMALLER, so the key built below is a known one.
  if (situationCost !== 'BIGGER' && situationCost !== 'SMALLER')
    return texts.translateLabel(`${EMPLOYEE}.SITUATION_${situationCost === 'EQUALS' ? 'EQUALS' : 'NULL'}`);
  // If no amount can be formatted, the message ends without one instead of showing "null" or
  // "undefined".
  const base = formatMoney(idealCost, 'BRL', true, texts.language()) ?? '';
  return texts.translateLabel(`${EMPLOYEE}.SITUATION_${situationCost}`) + base;
}

/**
 * EQUALS has no entry, so looking it up gives undefined and the icon gets no colour class.
 */
const situationColours = new Map<Row['situationCost'], string>([
  ['BIGGER', 'red-icon'],
  ['SMALLER', 'blue-icon'],
  [null, 'grey-icon'],
]);

function percentage(share: unknown): string {
  // Number(null) and Number('') are both 0, so without this check a missing share would look like
  // a real zero. A share of 0.125 becomes 12.5 and is shown with two decimals.
  const digits = share === null || share === '' ? '' : formatGrouped(Number(share) * 100, { least: 2, most: 2 });
  // An empty text is returned as it is, so that no lone percent sign appears.
  return digits && `${digits}%`;
}

/**
 * Turns sorting off, which is the rule for the columns of this report. The extra settings are
 * spread last and can therefore override the ones before.
 */
const plain = (caption: TextKey, field: FieldOf<Row>, more?: Column<Row>): Column<Row> => ({
  caption,
  field,
  sortBy: false,
  ...more,
});
const date = (caption: TextKey, field: FieldOf<Row>) => plain(caption, field, { type: 'date' });
const money = (caption: TextKey, field: FieldOf<Row>) => plain(caption, field, { type: 'money' });
const figure = (caption: TextKey, field: FieldOf<Row>) => plain(caption, field, { class: 'numeric-cell' });

/**
 * ID and name are written out instead of using plain, which would switch off their sorting.
 */
const personnel: Column<Row>[] = [
  { caption: `${HR}.ID`, field: 'empId', width: 80 },
  { caption: `${HR}.NAME`, field: 'collaborator', sortKey: 'Colaborador', width: 280 },
  plain(`${HR}.ROLE`, 'jobTitle'),
  plain(`${EMPLOYEE}.DEPARTMENT`, 'department'),
  plain(`${EMPLOYEE}.MODULE`, 'module'),
  plain('APP.COMPANY', 'base'),
  plain(`${HR}.PLACE_WORK`, 'placeOfWork'),
  plain(`${EMPLOYEE}.BUSINESS_UNIT`, 'businessUnit'),
  plain(`${EMPLOYEE}.APPORTIONMENT_GROUP`, 'apportionmentGroup'),
  plain(`${HR}.WORKING_GROUP`, 'workingGroup'),
  plain(`${EMPLOYEE}.WORKING_GROUP_FUNCTION`, 'workingGroupFunction'),
  plain(`${EMPLOYEE}.PROFILE`, 'profile'),
  plain(`${EMPLOYEE}.SENIORITY`, 'seniority'),
  plain(`${EMPLOYEE}.LEVEL`, 'level'),
  plain(`${EMPLOYEE}.STATUS`, 'status'),
  plain(`${EMPLOYEE}.ALLOCABLE`, 'allocable'),
  date(`${EMPLOYEE}.BIRTHDATE`, 'birthDate'),
  date(`${EMPLOYEE}.STARTING_DATE`, 'startDate'),
  date(`${EMPLOYEE}.TERMINATION_DATE`, 'endDate'),
  plain(`${EMPLOYEE}.TERMINATION_REASON`, 'demissionReason'),
  plain(`${HR}.CONTRACT`, 'position'),
];

const pay = [
  money(`${EMPLOYEE}.SALARY`, 'salary'),
  plain(`${EMPLOYEE}.MULTIPLE_PPR`, 'multiplePPR', {
    type: 'number',
    // Shows a dash when formatting leaves an empty text.
    text: ({ multiplePPR }) => formatFixed(multiplePPR, 2) || '-',
  }),
  money(`${EMPLOYEE}.PPR_YEARLY`, 'yearlyPPR'),
  money(`${EMPLOYEE}.PPR_ANTICIPATION`, 'pprAnticipation'),
  money(`${EMPLOYEE}.PPR_ACQUITTANCE`, 'acquittancePPR'),
  money(`${EMPLOYEE}.BONUS_PHASE_I`, 'bonusFaseI'),
  money(`${EMPLOYEE}.BONUS_PHASE_II`, 'bonusFaseII'),
  money(`${EMPLOYEE}.AID_COSTS`, 'aidCosts'),
  money(`${EMPLOYEE}.BONUS_RETENTION`, 'retentionBonus'),
  money(`${EMPLOYEE}.DAILY_PROVISION`, 'dailyProvision'),
  money(`${EMPLOYEE}.REMUNERATION`, 'remuneration'),
  money(`${EMPLOYEE}.MONTHLY_DIVIDENDS`, 'monthlyDividends'),
  money(`${EMPLOYEE}.PLANED_VARIABLE`, 'plannedVariable'),
  money(`${EMPLOYEE}.TAX`, 'tax'),
];

/**
 * A function, unlike the other groups, because the messages about the cost situation are made with
 * the caller's texts.
 */
const costs = (texts: Texts) => [
  money(`${EMPLOYEE}.BENEFITS`, 'benefits'),
  money(`${EMPLOYEE}.ZV_COST`, 'zvCost'),
  plain(`${EMPLOYEE}.SITUATION`, 'situationCost', {
    class: 'checkbox-cell',
    // The cell holds only a coloured icon, so its meaning is given in the title.
    text: (row) => ({
      icon: 'fas fa-circle',
      class: situationColours.get(row.situationCost),
      title: situationMessage(row, texts),
    }),
    help: (row) => situationMessage(row, texts),
  }),
  plain(`${EMPLOYEE}.BONUS`, 'bonus', { type: 'number', text: ({ bonus }) => percentage(bonus) }),
  figure(`${EMPLOYEE}.SAP_CERTIFICATION`, 'sapCertification'),
  figure(`${EMPLOYEE}.OTHER_CERTIFICATION`, 'othersCertifications'),
  figure(`${EMPLOYEE}.TRAINING`, 'training'),
  plain(`${EMPLOYEE}.MANAGER`, 'manager', { width: 200 }),
];

const documents = [
  figure(`${EMPLOYEE}.DEPENDENTS`, 'dependentsAmount'),
  figure(`${EMPLOYEE}.IDENTIFICATION`, 'identificationNumber'),
  figure(`${EMPLOYEE}.ADP`, 'AdpNum'),
  plain(`${EMPLOYEE}.SOCIAL_SECURITY`, 'socialSecurityNumber'),
  plain(`${EMPLOYEE}.PIS`, 'pisNumber'),
  plain(`${EMPLOYEE}.GENDER`, 'sex'),
];

/** Adapts a column to cards, which show neither place of work nor contract, and the bonus as money. */
function onCard(column: Column<Row>): Column<Row>[] {
  const { field } = column;
  // An empty array makes flatMap drop the column, which is why this function returns arrays.
  if (field === 'placeOfWork' || field === 'position') return [];
  if (field === 'situationCost') return [{ ...column, class: 'numeric-cell' }];
  // The bonus is built anew, so its percentage text is gone. Settings added to the original, such
  // as shown, would be lost as well; the bonus has none, since it belongs to the costs.
  return [field === 'bonus' ? money(`${EMPLOYEE}.BONUS`, 'bonus') : column];
}

/**
 * Both conditions are passed on as functions and not called here, so the columns do not fix the
 * answer at the time they are built.
 */
export function employeeColumns(texts: Texts, hasAccess: () => boolean, showDetails: () => boolean) {
  // Pay and documents are constants shared by all callers. Each column is copied before it gets
  // its condition, so that one caller's condition does not end up in another's columns.
  const columns = [
    ...personnel,
    ...pay.map((column) => ({ ...column, shown: hasAccess })),
    ...costs(texts),
    ...documents.map((column) => ({ ...column, shown: showDetails })),
  ];
  // The cards are made from the finished columns and so inherit the conditions of pay and
  // documents.
  return { columns, cards: columns.flatMap(onCard) };
}
