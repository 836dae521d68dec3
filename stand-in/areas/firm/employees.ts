/*
 * Turns the firm's people into the user table, the lists of supervisors, sales representatives and
 * delivery managers, and the filter lists of reports. The two supervisor lists share one array,
 * which is derived from the users. AD_User takes its rows from the same users, replaces the image
 * when a person has chosen a picture, and finds a supervisor by looking up another row of its own
 * table.
 */
import {
  type Area,
  breaksRule,
  byEmployee,
  type Employee,
  employeeFilters,
  employees,
  employeeStatuses,
  firmClient,
  head,
  ignored,
  leaders,
  managers,
  type Parameter,
  representatives,
  staff,
  t,
  users,
} from '../../area';
import { appId } from '../system/app';

/**
 * Nobody is marked as a supervisor: it is whoever at least one user names as manager.
 */
const supervisors = users.filter(({ id }) => users.some(({ manager }) => manager === id));

const userRow = ({ id, name, login, email, image, organization, department, unit, manager, active }: Employee) => ({
  AD_User_ID: id,
  AD_Client_ID: firmClient,
  Name: name,
  Description: name,
  Value: login,
  EMail: email,
  AD_Image_ID: image,
  AD_Org_ID: organization.id,
  ZV_Department_ID: department.id,
  ZV_BusinessUnit_ID: unit.id,
  Supervisor_ID: manager,
  IsActive: active,
});

const withLogin = ({ id, name, login }: Employee) => ({ Id: id, Name: name, Login: login });

/**
 * A parameter for filters that name the database in which the staff is stored, as those of the time clock and the connection
 * history do. Any other name is refused.
 */
export const staffDatabase: Parameter = (_row, code) => {
  // Throwing, instead of returning false, turns a wrong name into an error where the caller would
  // otherwise see an empty list.
  if (code === 'DUZ_ODE_ZU01') return true;
  throw breaksRule(t('There is no such database.', 'Este banco de dados não existe.', 'Esta base de datos no existe.'));
};

/** The firm's staff, in the different forms in which screens ask for it. */
export const area: Area = {
  zv: {
    AD_User: {
      key: 'AD_User_ID',
      rows: () => users.map(userRow),
      list: (rows, { store }) =>
        rows.map((row) => {
          // The picture is looked up in the store's people, and the row is copied rather than
          // changed, so the table keeps the original image.
          const chosen = store.people.find(({ id }) => id === row['AD_User_ID'])?.picture;
          return chosen ? { ...row, AD_Image_ID: chosen } : row;
        }),
      links: {
        // A user without a supervisor gets null, because no row has a matching id.
        Supervisor_ID_Ex: ({ Supervisor_ID }, { store }) =>
          store.rows('AD_User').find(({ AD_User_ID }) => AD_User_ID === Supervisor_ID) ?? null,
      },
    },
    Supervisor: { key: 'ID', rows: supervisors.map(({ id, name }) => ({ ID: id, Name: name })) },
    SalesRepresentative: {
      key: 'ID',
      read: leaders,
      rows: representatives.map(({ id, name }) => ({ ID: id, Name: name })),
    },

    /** The delivery managers and their head. With `Filter_Supervisor_ID`, it is the consultants of that manager instead. */
    EmployeeList: {
      params: { Filter_Supervisor_ID: ignored },
      // The given rows are left aside, and the list is built from the managers. An id that is no
      // manager's gives an empty list, not the default one.
      list: (_, { named }) => {
        const asked = named['Filter_Supervisor_ID']?.[0];
        const found = asked ? (managers.find(({ id }) => id === asked)?.consultants ?? []) : [...managers, head];
        return found.map(({ id, code, name }) => ({
          Ad_User_ID: id,
          S_User_ID: code,
          Name: name,
          Tipo_Lider: asked ? 'CS' : 'DM',
        }));
      },
    },

    FilterManager: {
      read: staff,
      rows: supervisors.map(withLogin),
      params: {
        Database: staffDatabase,
        // The supervisor's own unit does not count. He matches when at least one person who
        // reports to him belongs to the unit.
        BusinessUnit: ({ Id }, code) => users.some(({ manager, unit }) => manager === Id && unit.code === code),
      },
    },
    FilterCollaborator: {
      read: staff,
      rows: () => users.map(withLogin),
      params: {
        Database: staffDatabase,
        ...byEmployee('Id', {
          BusinessUnit: ({ unit }) => unit.code,
          Manager: ({ manager }) => manager,
          Status: ({ status }) => status.id,
        }),
      },
    },
    FilterCollaboratorService: {
      read: staff,
      // The sort works on the new array that map returns, so employees keeps its order.
      rows: () =>
        employees
          .map(({ id, name }) => ({ empId: id, collaborator: name }))
          .sort((a, b) => a.collaborator.localeCompare(b.collaborator)),
      params: employeeFilters,
    },

    StatusFilterService: { read: staff, rows: employeeStatuses.map(({ id, name }) => ({ statusID: id, name })) },
    FilterStatusEmployee: { read: staff, rows: employeeStatuses.map(({ id, name }) => ({ ID: id, NAME: name })) },
  },
  adds: {
    AppParameters: [
      {
        ZV_App_ID: appId,
        Value: 'HEADDELIVERYMANAGERLOGIN',
        Name: 'HEADDELIVERYMANAGERLOGIN',
        DefaultValue: head.code,
        IsActive: true,
      },
    ],
  },
};
