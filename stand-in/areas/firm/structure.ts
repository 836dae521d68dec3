/*
 * Offers organizations, departments, modules, sales types and units as tables and as shorter
 * filter lists. The tables with the usual columns come from one helper, and the rest pick their
 * own. The rows are built once, when the module loads, and the business units appear in several
 * entities from the same array, so a change there reaches them all.
 */
import {
  accountingUnits,
  type Area,
  businessUnits,
  type Choice,
  companies,
  departments,
  type Entity,
  firmClient,
  ignored,
  leaders,
  modules,
  organizations,
  type Row,
  salesTypes,
} from '../../area';

/**
 * The key becomes the name of the id column. This also serves where rows are nested in another
 * row, as in ZV_BusinessUnitType.
 */
const rowsOf = (key: string, list: readonly Choice[]): Row[] =>
  list.map(({ id, code, name }) => ({
    [key]: id,
    Value: code,
    Name: name,
    Description: name,
    AD_Client_ID: firmClient,
    IsActive: true,
  }));

const table = (key: string, list: readonly Choice[]): Entity => ({ key, rows: rowsOf(key, list) });

/** The firm's structure, which many forms and filters offer. */
export const area: Area = {
  zv: {
    AD_Org: {
      key: 'AD_Org_ID',
      rows: organizations.map(({ id, name }, index) => ({
        AD_Org_ID: id,
        Value: `${index + 1}0`,
        Name: name,
        IsActive: true,
        IsSummary: false,
        AD_Client_ID: firmClient,
      })),
    },
    FilterBaseService: { rows: companies.map(({ id, name }) => ({ idBase: id, baseName: name })) },
    ZV_Department: table('ZV_Department_ID', departments),
    ZV_Module: table('ZV_Module_ID', modules),
    ZV_SalesType: { ...table('ZV_SalesType_ID', salesTypes), read: leaders },

    ZV_BusinessUnit: table('ZV_BusinessUnit_ID', businessUnits),
    ZV_BusinessUnitType: {
      read: leaders,
      rows: [{ Name: 'Revenue', ZV_IsRevenue: true, ZV_BusinessUnit: rowsOf('ZV_BusinessUnit_ID', businessUnits) }],
    },
    FilterBusinessUnits: { rows: businessUnits.map(({ code, name }) => ({ CODE: code, NAME: name })) },
    FilterBusinessUnitsService: {
      rows: [...accountingUnits, ...businessUnits].map(({ code, name }) => ({ Value: code, Name: name })),
      params: {
        // With false, all rows pass. With true, only codes of business units remain, which leaves
        // out the accounting units.
        OnlyConsultants: (row, only) => !only || businessUnits.some(({ code }) => code === row['Value']),
        ValidateByRole: ignored,
      },
    },
  },
};
