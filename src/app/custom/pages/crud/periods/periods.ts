import { HttpClientService } from '@core/backend/http-client.service';
import { bare, filter, plain } from '@core/backend/query';
import { mapRead, Read, send, tidied } from '@core/backend/read';
import { CreateOnce } from '@core/screen/create-once';
import { SaveChanges } from '@core/screen/save-changes';
import { Screen } from '@core/screen/screen';
import { local } from '@core/storage/storage';
import { joined } from '@core/values/lists';
import { onNewest } from '@core/values/on-newest';
import { lookup } from '@forms/option-list';
import { usualHits } from '@lists/list';
import { pageClauses, PageRecord } from '@lists/page';
import { getBusinessUnits } from '@lookups/timesheets';
import { Column } from '@shared/table/table-column';

/**
 * Periods belong to one of two systems. Only in the first do they have a business unit, and flags besides "active" that can be
 * changed.
 */
export type System = 1 | 2;

export interface Period {
  IdPeriod: number;
  Description: string | null;
  InitialDate: string | null;
  FinalDate: string | null;
  Current: boolean;
  Active: boolean;
  OpenManagers: boolean;
  OpenRM: boolean;
  ClosureBH: boolean;
  CreatedBy: string | null;
  RegisterDate: string | null;
  ModifiedBy: string | null;
  ModifiedDate: string | null;
  /** Code of the business unit. */
  BusinessUnit: string | null;
}

/** The period from which a new one gets its dates. */
interface BasePeriod {
  Value: number | string;
  Description: string;
}

export type PeriodValues = Pick<
  Period,
  'Description' | 'Active' | 'OpenManagers' | 'OpenRM' | 'ClosureBH' | 'BusinessUnit'
> & { base: BasePeriod | null };

export type PeriodPage = PageRecord<'Periods', Period>;

export const PERIODS = 'CRUD.PERIODS';
const ENTITY = 'PeriodReportService';

export const emptyPeriod: PeriodValues = {
  Description: null,
  Active: false,
  OpenManagers: false,
  OpenRM: false,
  ClosureBH: false,
  BusinessUnit: null,
  base: null,
};

export const getPeriods = (system: System): Read<PeriodPage> => ({
  entity: ENTITY,
  query: filter(bare('SystemId', system), pageClauses({ hits: usualHits(), page: 1 })),
});

export const basePeriods = lookup(() => tidied<BasePeriod>({ entity: 'BasePeriodService' }), {
  id: 'Value',
  text: 'Description',
});

export const unitsWithCodes = lookup(
  () =>
    mapRead(getBusinessUnits(), (units) =>
      units.map(({ Value, Name }) => ({ Value, Name: joined(' - ', Value, Name) })),
    ),
  { id: 'Value', text: 'Name' },
);

/** The body of a save. Fields that the form doesn't show are sent back as they were read. */
const buildPeriodObject = (values: Omit<PeriodValues, 'base'>, system: System) => ({
  Description: values.Description,
  Active: values.Active,
  SystemId: system,
  BusinessUnit: values.BusinessUnit ?? null,
  IsPeriodOpenToManagers: values.OpenManagers,
  Login: local.text('login'),
  ClosureBH: values.ClosureBH,
  IsOpenRM: values.OpenRM,
});

function insertPeriod(http: HttpClientService, values: PeriodValues, system: System) {
  const body = { ...buildPeriodObject(values, system), PeriodId: 0, BasePeriod: values.base?.Value ?? null };
  return http.odataPost(ENTITY, body, { system: 'zv' });
}

/**
 * Creates periods. One whose answer got lost is recognised by its description and by not being `listed`, because it has no code
 * of its own.
 */
export const periodCreation = (
  screen: Screen,
  http: HttpClientService,
  system: System,
  listed: () => readonly Period[],
) =>
  new CreateOnce<PeriodValues, Period>(screen, {
    create: (values) => insertPeriod(http, values, system),
    find: (sent) => {
      const isNew = ({ IdPeriod, Description }: Period) =>
        (Description ?? '').trim() === (sent.Description ?? '').trim() &&
        !listed().some((period) => period.IdPeriod === IdPeriod);
      return send(
        http,
        mapRead(getPeriods(system), ([record]) => (record?.Periods ?? []).filter(isNew)),
      );
    },
    nameOf: ({ IdPeriod, Description }) => [IdPeriod, Description],
  });

/**
 * Saves what the user has changed in a period, which is `known` as he opened it. `tried` is what an earlier attempt sent whose
 * answer got lost.
 */
export function editPeriod(
  http: HttpClientService,
  saveChanges: SaveChanges,
  known: Period,
  values: PeriodValues,
  { system, tried }: { system: System; tried?: PeriodValues | null },
) {
  const { IdPeriod: id } = known;
  const body = (period: Omit<PeriodValues, 'base'>) => buildPeriodObject(period, system);
  const newest = mapRead(
    getPeriods(system),
    ([record]) => record?.Periods?.find(({ IdPeriod }) => IdPeriod === id) ?? null,
  );
  return saveChanges(send(http, newest), (now) => {
    const merged = onNewest(body(known), body(values), body(now), { sent: body(tried ?? values) });
    return http.put(`${ENTITY}(${plain(id)})`, merged, { system: 'zv' });
  });
}

export const periodColumns = (
  system: System,
  unitName: (code: string | null) => string | undefined,
): Column<Period>[] => [
  { caption: `${PERIODS}.ID`, field: 'IdPeriod', width: 50 },
  { caption: `${PERIODS}.DESCRIPTION`, field: 'Description', width: 100 },
  { caption: `${PERIODS}.DATE_INIT`, field: 'InitialDate', type: 'date', width: 100 },
  { caption: `${PERIODS}.DATE_FIN`, field: 'FinalDate', type: 'date', width: 90 },
  { caption: `${PERIODS}.ACTUAL`, field: 'Current', type: 'yes/no', width: 50 },
  { caption: `${PERIODS}.ACTIVE`, field: 'Active', type: 'yes/no', width: 50 },
  { caption: `${PERIODS}.OPEN_MANAGERS`, field: 'OpenManagers', type: 'yes/no', width: 80 },
  { caption: `${PERIODS}.OPEN_RM`, field: 'OpenRM', type: 'yes/no', width: 90 },
  { caption: `${PERIODS}.CLOSURE_HB`, field: 'ClosureBH', type: 'yes/no', width: 130 },
  { caption: `${PERIODS}.CREATED_BY`, field: 'CreatedBy', width: 150 },
  { caption: `${PERIODS}.REGISTER_DATE`, field: 'RegisterDate', type: 'date', width: 90 },
  { caption: `${PERIODS}.MODIFIED_BY`, field: 'ModifiedBy', width: 150 },
  { caption: `${PERIODS}.DATE_MODIFIED`, field: 'ModifiedDate', type: 'date', width: 100 },
  {
    caption: `${PERIODS}.BUSINESS_UNIT`,
    field: 'BusinessUnit',
    text: ({ BusinessUnit }) => unitName(BusinessUnit) ?? BusinessUnit,
    width: 250,
    shown: () => system === 1,
  },
];
