/*
 * Defines the list and form for the periods of one system. The system number travels from the
 * register into the request, the columns and the form, where it decides what is shown and is sent
 * along on saving. Business units are looked up once per register and serve both the column, which
 * shows their names, and the form's options. A stored period and a new one share a form, told
 * apart by IdPeriod, and the body for creating extends the one for changing.
 */
import { inject } from '@angular/core';
import { bare, filter } from '@core/backend/query';
import { mapRead, Read, tidied } from '@core/backend/read';
import { local } from '@core/storage/storage';
import { TextsService } from '@core/texts/texts.service';
import { joined } from '@core/values/lists';
import { lookup, Options, someOf } from '@forms/option-list';
import { usualHits } from '@lists/list';
import { pageClauses, PageRecord } from '@lists/page';
import { RecordDefinition, Register } from '@lists/register';
import { getBusinessUnits } from '@lookups/timesheets';
import { DateFormatPipe } from '@shared/format/date-format.pipe';
import { Column } from '@shared/table/table-column';

/**
 * Periods belong to one of two systems. Only in the first do they have a business unit, and flags besides "active" that can be
 * changed.
 */
type System = 1 | 2;

interface Period {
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

/**
 * Partial, because a new period starts without an id, dates or the names of who created and
 * changed it. Only base is always there, though it may be null.
 */
type PeriodValues = Partial<Period> & { base: BasePeriod | null };

const PERIODS = 'CRUD.PERIODS';

/**
 * Asks for one page of the system's periods, with the usual number of hits. An answer without a
 * record or without periods gives an empty list.
 */
const getPeriods = (system: System): Read<Period[]> =>
  mapRead<PageRecord<'Periods', Period>, Period[]>(
    {
      entity: 'PeriodReportService',
      query: filter(bare('SystemId', system), pageClauses({ hits: usualHits(), page: 1 })),
    },
    ([record]) => record?.Periods ?? [],
  );

const basePeriods = lookup(() => tidied<BasePeriod>({ entity: 'BasePeriodService' }), {
  id: 'Value',
  text: 'Description',
});

/**
 * Puts the code before the name, so that a unit with the code "10" and the name "North" reads "10
 * - North". The code alone remains the value.
 */
const unitsWithCodes = lookup(
  () =>
    mapRead(getBusinessUnits(), (units) =>
      units.map(({ Value, Name }) => ({ Value, Name: joined(' - ', Value, Name) })),
    ),
  { id: 'Value', text: 'Name' },
);

export const periodRegister = (system: System) =>
  new Register<object, Period, PeriodValues>(({ screen }) => {
    // Both lists are made once here and shared, so the column's names and the form's options come
    // from the same units.
    const [units, bases] = [unitsWithCodes(screen), basePeriods(screen)];
    return {
      panel: 'collapsed',
      start: {},
      runs: 'on open',
      // The request takes no search values: the system is fixed when the register is made.
      request: () => getPeriods(system),
      columns: periodColumns(system, (code) => units.textOf(code)),
      ticks: false,
      search: false,
      none: 'SYSTEM.NO_DATA',
      record: ({ stored }) => ({
        ...periodForm(system, {
          bases,
          // A unit that the list doesn't have, or not yet, is offered by its code, so that the form shows what Save will send.
          units: someOf(units, (rows) => {
            // Read inside the callback, so that the record stored at that moment counts. If its
            // code "X9" isn't among the units, the rows gain an entry with "X9" as both value and
            // name. A new period or a known code leaves the rows as they are.
            const code = stored()?.BusinessUnit;
            return code && !units.find(code) ? [...rows, { Value: code, Name: code }] : rows;
          }),
        }),
        // The list shows what was saved, so the backend's message about it isn't needed.
        ended: () => screen.msgs.set(null),
      }),
    };
  });

/** The form has no required fields: the backend tells what is missing. */
function periodForm(
  system: System,
  { bases, units }: Record<'bases' | 'units', Options>,
): RecordDefinition<Period, PeriodValues> {
  // Injected here, so this function has to be called in an injection context, not later from an
  // event handler.
  const [texts, dates] = [inject(TextsService), inject(DateFormatPipe)];
  // Shared by the three additional flags and the business unit. Where they are hidden, their
  // values still go into the body: false and null for a new period.
  const shown = system === 1;
  // A missing id and an id of 0 both count as new, and the start values have none.
  const isStored = ({ IdPeriod }: PeriodValues) => !!IdPeriod;
  /** Fields that the form doesn't show are sent back as they were read. */
  const changed = (values: PeriodValues) => ({
    Description: values.Description,
    Active: values.Active,
    SystemId: system,
    BusinessUnit: values.BusinessUnit ?? null,
    IsPeriodOpenToManagers: values.OpenManagers,
    Login: local.text('login'),
    ClosureBH: values.ClosureBH,
    IsOpenRM: values.OpenRM,
  });
  return {
    entity: 'PeriodReportService',
    system: 'zv',
    key: 'IdPeriod',
    code: 'IdPeriod',
    caption: `${PERIODS}.PERIOD`,
    // Uses the same request as the list, so both see the periods of this system only.
    all: () => getPeriods(system),
    // The base period serves only to create a period, so a stored one has none.
    fromRecord: (row: Period) => ({ ...row, base: null }),
    // Adds to the common body an id of 0 and the base period's value. The form holds the whole
    // chosen row, so a row with Value 12 is sent as 12, and no choice as null.
    created: (values) => ({ ...changed(values), PeriodId: 0, BasePeriod: values.base?.Value ?? null }),
    changed,
    start: {
      Description: null,
      Active: false,
      OpenManagers: false,
      OpenRM: false,
      ClosureBH: false,
      BusinessUnit: null,
      base: null,
    },
    sections: [
      { fields: [{ kind: 'text', of: 'Description', id: 'descr', label: `${PERIODS}.DESCRIPTION`, locked: isStored }] },
      {
        fields: [
          { kind: 'check', of: 'Active', id: 'active', label: `${PERIODS}.ACTIVE` },
          { kind: 'check', of: 'ClosureBH', id: 'closureBh', label: `${PERIODS}.CLOSURE_HB`, shown },
          { kind: 'check', of: 'OpenManagers', id: 'openmanager', label: `${PERIODS}.OPEN_MANAGERS`, shown },
          { kind: 'check', of: 'OpenRM', id: 'openrm', label: `${PERIODS}.OPEN_RM`, shown },
        ],
      },
      {
        fields: [
          {
            kind: 'single',
            of: 'base',
            holdsRow: true,
            id: 'period',
            label: `${PERIODS}.PERIOD`,
            options: bases,
            unsorted: true,
            // The opposite of the next field's condition: a new period chooses a base period, a
            // stored one shows its dates in that place.
            shown: (values) => !isStored(values),
          },
          {
            kind: 'fact',
            id: 'period-dates',
            label: `${PERIODS}.PERIOD`,
            // Formats both dates and joins them with the translated word between spaces, in the
            // order first day, last day.
            text: ({ InitialDate, FinalDate }) =>
              [InitialDate, FinalDate]
                .map((date) => dates.transform(date, 'date'))
                .join(` ${texts.translateLabel(`${PERIODS}.UNTIL`)} `),
            shown: isStored,
          },
          {
            kind: 'single',
            of: 'BusinessUnit',
            id: 'business-unit',
            label: `${PERIODS}.BUSINESS_UNIT`,
            options: units,
            shown,
          },
        ],
      },
    ],
  };
}

/**
 * The unit's name comes through a function rather than a finished table, so that it is looked up
 * when a text is needed and not when the columns are built.
 */
const periodColumns = (system: System, unitName: (code: string | null) => string | undefined): Column<Period>[] => [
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
    // Falls back to the code while the units are still loading or when none has this code.
    text: ({ BusinessUnit }) => unitName(BusinessUnit) ?? BusinessUnit,
    width: 250,
    // Periods of the second system have no business unit, so the column would be empty.
    shown: () => system === 1,
  },
];
