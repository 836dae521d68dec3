/*
 * Defines the register of user groups: the filters and table of the list, the fields of the form
 * and the body that is sent. Each register builds one set of option lists, which filters, columns
 * and form share, so an id gets its name from the same rows everywhere. What depends on the open
 * record is handled in the steps at the end of the record definition, which run as it is opened,
 * arrives and ends.
 */
import { bare, text } from '@core/backend/query';
import { Screen } from '@core/screen/screen';
import { lookup, OptionList, someOf } from '@forms/option-list';
import { ListDefinition } from '@lists/definition';
import { usualHits } from '@lists/list';
import { RecordDefinition, Register } from '@lists/register';
import { groupUsers } from '../assignment/kinds';
import { activeColumn, activeField, activeFilter, nameFilter, pagedList, needed } from '../common-parts';
import { listOf } from '../data/list-query';
import { getUserGroups, getUserGroupTypes, UserGroup } from '../data/groups';
import type { TabbedRegister } from '../record-tabs.component';

const TYPE = 'CRUD.USER_GROUP.USER_GROUP_TYPE';
const ADMIN = 'CRUD.USER_GROUP.ADMIN_GROUP';

/**
 * Without the casts, the last three fields would have the type null, and no chosen value would fit
 * them.
 */
const start = { name: '', type: null as string | null, admin: null as string | null, active: null as string | null };

const groupNames = { id: 'UserGroup_ID', text: 'Name' } as const;
/**
 * A group that has been deactivated is missing from these rows, even if a stored record still
 * names it as its admin group. The form needs `inactive` for that case.
 */
const activeGroups = lookup(() => getUserGroups({ active: true }), groupNames);
const groupTypes = lookup(getUserGroupTypes, { id: 'ZV_UserGroupType_ID', text: 'Name' });

/** The lists that filter panel, table and form share. */
const groupLists = (screen: Screen) => ({
  admins: activeGroups(screen, { keepsRows: true }),
  types: groupTypes(screen, { keepsRows: true }),
  /** The stored admin group of the open record, if it isn't active any more. */
  inactive: new OptionList(
    screen,
    (id: number) => listOf<Required<UserGroup>>('UserGroups', [bare('UserGroup_ID', id)]),
    groupNames,
  ),
});
type Lists = ReturnType<typeof groupLists>;

/**
 * Rows carry ids for type and admin group, and the columns look up the names in the shared lists.
 * That is why the list waits for both. If no name is found, the cell stays empty.
 */
const userGroups = ({ admins, types }: Lists): ListDefinition<typeof start, UserGroup> => ({
  ...pagedList,
  start,
  fields: [
    nameFilter,
    { kind: 'native', of: 'type', id: 'group-type-filter', label: TYPE, options: types },
    { kind: 'native', of: 'admin', id: 'admin-group-filter', label: ADMIN, options: admins },
    activeFilter(),
  ],
  waitsFor: [admins, types],
  request: getUserGroups,
  columns: [
    { caption: 'CRUD.CODE', field: 'Value' },
    { caption: 'CRUD.NAME', field: 'Name' },
    { caption: 'CRUD.DESCRIPTION', field: 'Description' },
    { caption: 'CRUD.HELP', field: 'Help', class: 'overflow-cell' },
    { caption: TYPE, field: 'UserGroupType_ID', text: (row) => types.textOf(row.UserGroupType_ID) ?? '' },
    { caption: ADMIN, field: 'UserGroupAdmin_ID', text: (row) => admins.textOf(row.UserGroupAdmin_ID) ?? '' },
    activeColumn,
  ],
  sort: { by: 'server', field: 'Name', order: 'asc' },
  pages: { by: 'server', hits: usualHits },
});

/**
 * The record holds these ids as numbers, unlike the filters above, whose values are text.
 */
const chosenId = { kind: 'native', holdsNumber: true, required: true } as const;

/**
 * The admin choice joins the active groups with the rows of `inactive`. If a record names group 5
 * and that one is no longer active, the choice offers the active groups plus group 5, so the
 * stored value can still be shown.
 */
const userGroup = ({ admins, types, inactive }: Lists): RecordDefinition<UserGroup, UserGroup> => ({
  entity: 'UserGroups',
  key: 'UserGroup_ID',
  code: 'Value',
  caption: 'CRUD.USER_GROUP.TITLE',
  createButton: 'APP.SAVE',
  start: {
    Value: '',
    Name: '',
    Description: '',
    Help: '',
    UserGroupType_ID: null,
    UserGroupAdmin_ID: null,
    IsActive: true,
  },
  sections: [
    {
      legend: 'SYSTEM.GENERAL',
      fields: [
        { kind: 'text', of: 'Value', id: 'group-code', label: 'CRUD.CODE' },
        { kind: 'text', of: 'Name', id: 'group-name', label: 'CRUD.NAME', ...needed },
        { kind: 'text', of: 'Description', id: 'group-description', label: 'CRUD.DESCRIPTION', ...needed },
        { kind: 'area', of: 'Help', id: 'group-help', label: 'CRUD.HELP', rows: 5 },
        { ...chosenId, of: 'UserGroupType_ID', id: 'user-group-type', label: TYPE, options: types },
        {
          ...chosenId,
          of: 'UserGroupAdmin_ID',
          id: 'group-admin',
          label: ADMIN,
          options: someOf(admins, (groups) => [...groups, ...inactive.rows()]),
        },
        activeField('user-active'),
      ],
    },
  ],
  // The form values already have the shape of the backend's record, so nothing needs converting
  // for a new group or a changed one.
  created: (group) => group,
  changed: (group) => group,
  sameAs: ({ Name, Description }) => [text('Name', Name), text('Description', Description)],
  // Drops the row that the previous record needed. Otherwise its inactive admin group would be
  // offered in this record, too.
  opened: () => inactive.empty(),
  // Passes the id on only if the active groups don't contain it. With active groups 1 and 2, a
  // stored admin 2 gives null and a stored admin 5 gives 5. Without this check, group 2 could
  // appear twice in the joined choice.
  arrived: ({ UserGroupAdmin_ID: id }) => inactive.loadFor(admins.find(id) ? null : id),
  // So that a new or renamed group is offered at once.
  ended: () => [admins, types].forEach((list) => list.load()),
});

export const userGroupRegister = (): Register<typeof start, UserGroup, UserGroup> =>
  new Register(({ screen }) => {
    // Created once per register and given to both definitions. With separate sets, the reload at
    // the end of a record would not reach the filters and the table.
    const lists = groupLists(screen);
    return { ...userGroups(lists), record: () => userGroup(lists) };
  });

/**
 * Holds the function that makes a register, not a register, so nothing is created when this module
 * is loaded.
 */
export const userGroupScreen: TabbedRegister<typeof start, UserGroup, UserGroup> = {
  create: userGroupRegister,
  form: { id: 'group', label: 'CRUD.USER_GROUP.SHORT_TITLE' },
  assignments: [{ id: 'users', label: 'CRUD.USER_GROUP.USERS', kind: groupUsers }],
};
