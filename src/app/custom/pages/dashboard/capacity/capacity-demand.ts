/*
 * Holds the capacity dashboard's filter values, its requests and the step that turns the backend's
 * two parallel lists into one entry per module. Days left empty are sent as 0.
 */
import { anyOf, bare, filter, text } from '@core/backend/query';
import { Read } from '@core/backend/read';

export const CAPACITY = 'DASHBOARD.OUTSOURCING.CAPACITY_DEMAND';

/**
 * The type of the filter is derived from this object, so the casts give the empty lists and the
 * days their full types.
 */
export const start = {
  modules: [] as string[],
  supervisors: [] as string[],
  consultants: [] as string[],
  /** Days to look back; `projection` is the days to look ahead. Null while the field is empty. */
  analysis: 0 as number | null,
  projection: 0 as number | null,
  unit: 'DAYS',
};
export type Filter = typeof start;

/**
 * Without supervisors there is no condition, and the request asks for all users.
 */
export const getConsultants = (supervisors: readonly string[]): Read<{ AD_User_ID: number; Name: string }[]> => ({
  entity: 'AD_User',
  query: [...filter(anyOf('Supervisor_ID', supervisors, { as: bare, brackets: 'never' })), '$select=AD_User_ID,Name'],
});

export const getModules = (): Read<{ ZV_Module_ID: number; Name: string }[]> => ({
  entity: 'ZV_Module',
  query: ['$select=ZV_Module_ID,Name'],
});

/** A module's demand has the same index as its capacity. */
interface Overview {
  Capacities?: { Module: string; Total: number }[] | null;
  Demands?: { Total: number }[] | null;
}

const ids = { as: bare, brackets: 'always' } as const;

export const getOverviewChart = (form: Filter): Read<Overview[] | null> => ({
  entity: 'CapacityDemand',
  query: filter(
    bare('Filter_History_Days', form.analysis ?? 0),
    bare('Filter_Projection_Days', form.projection ?? 0),
    text('Filter_Return_Type', form.unit),
    anyOf('Filter_Supervisor_ID', form.supervisors, ids),
    anyOf('Filter_Ad_User_ID', form.consultants, ids),
    anyOf('Filter_Module_ID', form.modules, ids),
  ),
});

/**
 * Goes by the capacities: a demand beyond their number is ignored, and a capacity without a demand
 * gets null. Using ?? keeps a demand of 0.
 */
export const pairs = ({ Capacities, Demands }: Overview = {}) =>
  (Capacities ?? []).map(({ Module, Total }, at) => ({
    module: Module,
    capacity: Total,
    demand: Demands?.[at]?.Total ?? null,
  }));
