/*
 * Defines the benefits report: its filters, its requests and its columns. The choices of company,
 * unit and status narrow both the report and the list of people offered as a further filter, so
 * both requests share the same conditions. On opening, the three lists load in turn and the people
 * follow. After that, each change of a narrowing filter loads the people again and drops the
 * chosen ones.
 */
import { ACTIVE, bare, each, filter, orderBy, text } from '@core/backend/query';
import { Read, tidied } from '@core/backend/read';
import { TextKey } from '@core/texts/dictionaries';
import { Field } from '@forms/field';
import { entityList, lookup, Options } from '@forms/option-list';
import { Define } from '@lists/list';
import { Page } from '@lists/page';
import { companyNames } from '@lookups/staff';
import { Column } from '@shared/table/table-column';
import { withNested } from '../../nested-rows';
import { PeopleList } from '../people-list';

/** Each benefit has two columns with amounts. An entry holds the end of their captions, their two fields and their width. */
const AMOUNTS = [
  ['FOOD', 'vtFood', 'vcFood', 175],
  ['AUXCRECHE', 'vtAuxCreche', 'vcAuxCreche', 175],
  ['FUEL', 'vtFuel', 'vcFuel', 125],
  ['PARKING', 'vtParking', 'vcParking', 175],
  ['DRUGSTORE', 'vtDrugstore', 'vcDrugstore', 125],
  ['EDUCATION_FUND', 'vtEducationFund', 'vcEducationFund', 175],
  ['DENTAL_INSURANCE', 'vtDentalInsurance', 'vcDentalInsurance', 200],
  ['HEALTH_INSURANCE', 'vtHealthInsurance', 'vcHealthInsurance', 175],
  ['SOCIAL_SECURITY', 'vtSocialSecurity', 'vcSocialSecurity', 175],
  ['MEAL', 'vtMeal', 'vcMeal', 125],
  ['LIFE_INSURANCE', 'vtLifeInsurance', 'vcLifeInsurance', 175],
  ['TRANSPORT', 'vtVTTransport', 'vcVCTransport', 125],
] as const;

/**
 * The index [1 | 2] picks the two field names out of every entry of AMOUNTS. A new entry there
 * thus extends this type and the columns together.
 */
interface BenefitRow extends Record<(typeof AMOUNTS)[number][1 | 2] | 'totalBenefitsAmount', number | null> {
  empID: number;
  consultant: string;
  cpf: string;
  startDate: string | null;
  birthday: string | null;
  company: string;
  position: string;
  role: string;
  WorkPlace: string;
  WorkGroup: string;
  /** Nested rows, which only the Excel sheet shows. */
  accountDaugthers?: BenefitRow[] | null;
}

/**
 * Filter is derived from this object, so the casts matter: they give the empty arrays their
 * element type. An empty array adds no condition to a query.
 */
const start = {
  companies: [] as string[],
  units: [] as string[],
  statuses: [] as string[],
  logins: [] as string[],
};
type Filter = typeof start;

/**
 * Conditions shared by the report and the list of people. Statuses ['3'] and companies ['1', '2']
 * give "Filter_Status eq 3 and Filter_Company eq 1 and Filter_Company eq 2". Only units are quoted
 * as text.
 */
const placement = ({ statuses, units, companies }: Filter) => [
  ...each(bare, 'Filter_Status', statuses),
  ...each(text, 'Filter_BusinessUnit', units),
  ...each(bare, 'Filter_Company', companies),
];

/**
 * Leaves out the chosen logins, since this request supplies the very people to choose from.
 */
const getFilterFullNames = (form: Filter): Read<{ login: string; name: string }[]> => ({
  entity: 'FilterEmployeeService',
  query: filter(placement(form)),
});

/**
 * The sort order travels as one more filter condition, such as Filter_OrderBy eq 'consultant asc'.
 * The page number and size are not used.
 */
export const getBenefits = (form: Filter, { sort, order }: Page): Read<BenefitRow[]> => ({
  entity: 'BenefitReportService',
  query: filter(each(text, 'Filter_Login', form.logins), placement(form), text('Filter_OrderBy', `${sort} ${order}`)),
});

const activeUnits = lookup(
  () =>
    tidied<{ Value: string; Name: string }>({
      entity: 'ZV_BusinessUnit',
      query: [...filter(ACTIVE), '$select=Value,Name', ...orderBy('Name')],
    }),
  { id: 'Value', text: 'Name' },
);

const employeeStatuses = entityList('FilterStatusEmployee', 'ID', 'NAME', tidied);

const HR = 'REPORT.HUMAN_RESOURCES';
const BENEFITS = `${HR}.BENEFITS` as const;

/**
 * Each entry of AMOUNTS yields two neighbouring columns of equal width: FOOD becomes VT_FOOD with
 * vtFood and VC_FOOD with vcFood, both 175 wide.
 */
const columns: Column<BenefitRow>[] = [
  { caption: `${HR}.ID`, field: 'empID', width: 80 },
  { caption: `${HR}.COLLABORATOR`, field: 'consultant', width: 280 },
  { caption: `${HR}.SOCIAL_SECURITY`, field: 'cpf', width: 130 },
  { caption: `${HR}.EMPLOYEE.STARTING_DATE`, field: 'startDate', type: 'date', width: 160 },
  { caption: `${HR}.BIRTHDATE`, field: 'birthday', type: 'date', width: 180 },
  { caption: `${HR}.COMPANY`, field: 'company', width: 410 },
  { caption: `${HR}.CONTRACT`, field: 'position', width: 175 },
  { caption: `${HR}.ROLE`, field: 'role', width: 175 },
  { caption: `${BENEFITS}.PLACE_WORK`, field: 'WorkPlace', width: 155 },
  { caption: `${BENEFITS}.WORK_GROUP`, field: 'WorkGroup', width: 160 },
  ...AMOUNTS.flatMap(([name, vt, vc, width]): Column<BenefitRow>[] => [
    { caption: `${BENEFITS}.VT_${name}`, field: vt, type: 'money', width },
    { caption: `${BENEFITS}.VC_${name}`, field: vc, type: 'money', width },
  ]),
  {
    caption: `${BENEFITS}.TOTAL_BENEFITS`,
    field: 'totalBenefitsAmount',
    type: 'money',
    class: 'bold-cell',
    width: 145,
  },
];

export const benefits: Define<Filter, BenefitRow> = (list) => {
  const { screen } = list;
  // Leaves the loading of these three lists to loadAfter below, which asks for one after the
  // other.
  const later = { later: true };
  const [units, statuses, companies] = [
    activeUnits(screen, later),
    employeeStatuses(screen, later),
    companyNames(screen, later),
  ];
  const people = new PeopleList(screen, getFilterFullNames, { id: 'login', text: 'name' });
  // The filters are read in a callback, because the user may change them while the other lists
  // load. The people are then asked for by the values of that moment.
  people.loadAfter([units, statuses, companies], () => list.form.values());
  // Builds a filter that also decides which people are on offer.
  const narrowing = (of: keyof Filter, id: string, label: TextKey, options: Options): Field<Filter> => ({
    kind: 'multiple',
    of,
    id,
    label,
    options,
    // The chosen people are dropped because they may not match the new filter. While the first
    // loading is still under way, follow does nothing, and loadAfter picks up the change at its
    // end.
    changed: (form) => {
      people.follow(form);
      return { logins: [] };
    },
  });
  return {
    panel: 'open',
    start,
    fields: [
      narrowing('companies', 'select-company', `${HR}.COMPANY`, companies),
      narrowing('units', 'businessUnit', 'APP.BUSINESS_UNIT', units),
      narrowing('statuses', 'status', 'APP.STATUS', statuses),
      { kind: 'multiple', of: 'logins', id: 'select-collaborator', label: `${HR}.COLLABORATOR`, options: people },
    ],
    // Clear keeps the companies and empties the rest. The people are loaded by the values about to
    // be returned, as the form need not hold them yet: with company 1 and status 3 chosen, only
    // the condition on company 1 remains.
    cleared: (form) => {
      const left = { ...start, companies: form.companies };
      people.follow(left);
      return left;
    },
    runs: 'on search',
    request: getBenefits,
    columns,
    fixedLayout: true,
    facets: ['position', 'role'],
    sort: { field: 'consultant', order: 'asc', by: 'server' },
    file: { name: 'relatorio-beneficios', rows: withNested },
  };
};
