/*
 * Calculates the capacity and the demand of each module for a span of days around today, and
 * offers them to leaders as one record. Nothing is stored: each request goes to `overview`, which
 * narrows people and modules by the filters. Both figures start from the same number of heads, so
 * a filter on people changes capacity and demand alike.
 */
import { ADDRESS, type Area, breaksRule, type Call, employees, idOf, leaders, modules, type Row, t } from '../../area';

const HOURS_A_DAY = 8;

function overview({ named }: Call): Row {
  // A filter that wasn't sent lets everything pass. Once one is sent, an id of null passes only if
  // the list contains null.
  const among = (name: string, id: number | null) => named[name]?.includes(id) ?? true;
  // A missing number of days becomes NaN, for which `>= 0` is false, so the negated check below
  // refuses it; a check with `< 0` would let it through.
  const [back, ahead] = [Number(named['Filter_History_Days']?.[0]), Number(named['Filter_Projection_Days']?.[0])];
  const unit = { DAYS: 1, HOURS: HOURS_A_DAY }[String(named['Filter_Return_Type']?.[0])];
  if (!unit || !(back >= 0 && ahead >= 0)) {
    throw breaksRule(
      t(
        'Give the days and the return type.',
        'Informe os dias e o tipo de retorno.',
        'Indique los días y el tipo de retorno.',
      ),
    );
  }
  const people = employees.filter(
    ({ id, manager, active }) => active && among('Filter_Supervisor_ID', manager) && among('Filter_Ad_User_ID', id),
  );
  // Modules in which nobody is left after the filters are dropped, so they don't appear with
  // zeros.
  const staffed = modules
    .filter(({ id }) => among('Filter_Module_ID', id))
    .map((module) => ({ module, heads: people.filter((each) => each.module.id === module.id).length }))
    .filter(({ heads }) => heads);
  // People work on five of seven days. The 1 is for today.
  const total = (heads: number, share = 1) => Math.round(heads * share * unit * (back + ahead + 1) * (5 / 7));
  // With 30 days back and 15 ahead, 46 days count. Seven heads then give 7 × 46 × 5/7 = 230 days,
  // or 1840 hours. For the demand, a remainder of 40 gives a share of 1, which equals the
  // capacity.
  return {
    Capacities: staffed.map(({ module, heads }) => ({ Module: module.name, Total: total(heads) })),
    Demands: staffed.map(({ module, heads }) => ({
      Module: module.name,
      Total: total(heads, 0.6 + (idOf(module.code) % 70) / 100),
    })),
  };
}

export const area: Area = {
  zv: { CapacityDemand: { read: leaders, value: (_, call) => [overview(call)] } },
  menu: [
    {
      folder: 'Dashboards',
      title: t('Capacity and demand', 'Capacidade e demanda', 'Capacidad y demanda'),
      route: ADDRESS.capacityDemand,
      icon: 'fas fa-people-carry',
      roles: leaders,
      parameters: { ZV_Analysis: '30', ZV_Projection: '15' },
      place: 9,
    },
  ],
};
