/*
 * Defines the expense document: its fields, rules, lookups and the way it is stored. The type
 * decides how the amount arises: it is either typed, or calculated as quantity times the unit
 * value of the chosen day. `inUnits` makes that choice and `amountOf` applies it, and display,
 * rules and request body all go through them, so that they agree on one amount. Changing the date
 * or the type loads the unit value again. A new expense is sent together with its files and its
 * request in one body.
 */
import { inject } from '@angular/core';
import { ACTIVE, bare, filter, orderBy } from '@core/backend/query';
import { Read, tidied } from '@core/backend/read';
import { TextsService } from '@core/texts/texts.service';
import { formatDateFilter, formatDateFromService, isValidDate } from '@core/values/dates';
import { currentUserId } from '@core/storage/storage';
import { OptionList } from '@forms/option-list';
import { validateAccess } from '../../request/request.service';
import { RequestFormData } from '../contract';
import { DocumentDefinition } from '../document-definition';
import { DocumentContext } from '../document-form';
import { byKey, injectMoney, lastOf, ownName } from '../document-parts';

interface Expense {
  ZVX_ExpenseType_ID: number;
  Qty: number | null;
  Amt: number | null;
  DateDoc: string | null;
}

interface ExpenseType {
  ZVX_ExpenseType_ID: number;
  Name: string;
  ZVX_IsAttachmentRequired: boolean;
  /** "Q" if a quantity is entered, "V" if the value itself is. */
  ZVX_EntryType: string;
}

/**
 * What the form holds while it is edited. For types in units `value` is not the amount; use
 * `amountOf`.
 */
interface Values {
  date: Date | null;
  type: number | null;
  quantity: number | null;
  /** The entered or stored value. For types with a quantity it is calculated. */
  value: number | null;
}

const TEXT = 'REQUEST.INNER.REIMBUSABLE_EXPENSE';
/** Id of the role that handles all expenses. */
const ROLE = 1000067;

const getTypes = (): Read<ExpenseType[]> =>
  tidied({
    entity: 'ExpenseTypes',
    query: [
      '$select=ZVX_ExpenseType_ID,Name,ZVX_IsAttachmentRequired,ZVX_EntryType',
      ...filter(ACTIVE),
      ...orderBy('Name', 'asc'),
    ],
  });

/**
 * The user id is read at each call, not when the definition is created. `tidied` turns a name such
 * as "Ada  Lima" into "Ada Lima" before it goes into the stored description.
 */
const getUser = () =>
  tidied(
    byKey<{ Name: string }>('AD_User', 'AD_User_ID', '$select=AD_Client_ID,AD_Org_ID,Name')(Number(currentUserId())),
  );

/**
 * The value depends on type and day, for example `id eq 1 and date eq 2024-01-03T00:00:00Z`.
 */
const getUnitValue = (type: number, date: Date): Read<{ Amt: number | null }[]> => ({
  entity: 'ExpenseTypeValue',
  query: ['$select=Amt', ...filter(bare('id', type), bare('date', formatDateFilter(date)))],
});

/**
 * Joins the three parts under the names that the backend expects. Files and request carry the same
 * table id. Without files, `Attachments` is an empty array.
 */
const withRequest = (
  Reimbursable: object,
  { attachments, tableID, priority, group, requestType, description }: RequestFormData,
) => ({
  Reimbursable,
  Attachments: attachments.map((file) => ({
    AD_Table_ID: tableID,
    Attachment_Data: file.File_Content,
    Attachment_Name: file.File_Name,
  })),
  Request: {
    AD_Role_ID: ROLE,
    AD_Table_ID: tableID,
    Priority: priority,
    R_Group_ID: group,
    R_RequestType_ID: requestType,
    Summary: description,
  },
});

/**
 * Null, 0 and negative numbers all fail. As a type guard it also rules out null for the code that
 * follows.
 */
const isPositive = (number: number | null): number is number => number !== null && number > 0;

export function expense(document: DocumentContext<Values>): DocumentDefinition<Values, Expense> {
  const { screen } = document;
  const texts = inject(TextsService);
  const money = injectMoney();
  const types = new OptionList(screen, getTypes, { id: 'ZVX_ExpenseType_ID', text: 'Name' });
  const user = new OptionList(screen, getUser, { id: 'Name', text: 'Name' });
  // Holds a single number rather than options to choose from. As a lookup of the form it is waited
  // for before a save, so an amount isn't calculated from a value that is still on its way.
  const unitValue = new OptionList(screen, getUnitValue, { id: 'Amt', text: 'Amt' });

  // False as long as no type is chosen or the type isn't in the loaded list; the value then counts
  // as typed.
  const inUnits = ({ type }: Values) => types.find(type)?.ZVX_EntryType === 'Q';
  // Calculates only while the document can be edited; otherwise the stored amount is shown, even
  // if the unit value has changed since. A missing quantity or unit value gives 0, which the rules
  // refuse. Rounded to cents: 3 × 10.333 = 30.999 becomes 31.
  const amountOf = (values: Values): number | null =>
    inUnits(values) && document.editable()
      ? Number(((values.quantity || 0) * (unitValue.rows()[0]?.Amt ?? 0)).toFixed(2))
      : values.value;
  // Empties the list if there is nothing to look up, so that the unit value of an earlier type or
  // day can't enter the calculation. `type` can't be null in the first branch, because `inUnits`
  // has found it.
  const loadUnitValue = (values: Values): void => {
    if (inUnits(values) && isValidDate(values.date)) unitValue.load(values.type!, values.date);
    else unitValue.empty();
  };
  // Shared by two fields for the same value, one to type it and one to show it. Their `shown`
  // conditions are opposites, so the id occurs once on the page.
  const value = {
    of: 'value',
    id: 'value',
    label: `${TEXT}.VALUE`,
    text: (values: Values) => money(amountOf(values)),
  } as const;

  return {
    start: () => ({ date: new Date(), type: null, quantity: 0, value: 0 }),
    access: validateAccess('M', 'ReimbursableExpense'),
    changeable: 'draft',
    lists: [types],
    editingLists: [user],
    lookups: [unitValue],
    opened: (values) => {
      document.form.dropUnlisted();
      // This value is calculated. Another type, for which it is typed, must not begin with it.
      if (inUnits(values)) document.form.set({ value: 0 });
      // Opening a draft changes no field, so no `changed` has asked for the unit value yet.
      // Without it the amount would stay 0.
      loadUnitValue(values);
    },
    // Gives the id of the type instead of true if a file is required.
    needsFile: ({ type }) => types.find(type)?.ZVX_IsAttachmentRequired && type,
    sections: [
      {
        legend: `${TEXT}.TITLE`,
        fields: [
          {
            kind: 'date',
            of: 'date',
            id: 'date-from',
            label: `${TEXT}.DOCUMENT_DATE`,
            required: true,
            changed: loadUnitValue,
          },
          {
            kind: 'native',
            of: 'type',
            holdsNumber: true,
            id: 'expenseType-select',
            name: 'expenseType',
            label: `${TEXT}.EXPENSE_TYPE`,
            options: types,
            required: true,
            // Drops the value typed for the previous type; the quantity is kept.
            changed: (values) => {
              loadUnitValue(values);
              return { value: 0 };
            },
          },
          {
            kind: 'number',
            of: 'quantity',
            id: 'quantity',
            label: `${TEXT}.QUANTITY`,
            min: 0,
            step: 1,
            required: true,
            shown: inUnits,
          },
          { ...value, kind: 'number', min: 0, step: 0.01, required: true, shown: (values) => !inUnits(values) },
          { ...value, kind: 'fact', shown: inUnits },
        ],
      },
    ],
    rules: [
      ownName('date'),
      (values) => !isPositive(amountOf(values)) && { at: 'value', message: `${TEXT}.VALUES_ERROR` },
      (values) => inUnits(values) && !isPositive(values.quantity) && { at: 'quantity', message: 'APP.FIELD_REQUIRED' },
    ],
    focus: lastOf<Values>('type', 'date', 'value', 'quantity'),
    store: {
      entity: 'ReimbursableExpenses',
      key: 'ZVX_ReimbursableExpense_ID',
      workflow: true,
      timeout: 120_000,
      withRequest: { entity: 'CreateReimbursableExpenseService', body: withRequest },
      // `DocStatus` isn't set here but added outside this definition. A quantity that is empty or
      // negative is stored as 0, and a missing user name leaves its place in the description
      // empty.
      body: (values, description) => ({
        AD_User_ID: Number(currentUserId()),
        Amt: amountOf(values),
        Comments: description,
        DateDoc: formatDateFilter(values.date!),
        Description: `${texts.translateLabel(`${TEXT}.DESCRIPTION`)}: ${user.rows()[0]?.Name ?? ''} - ${types.textOf(values.type)}`,
        DocAction: 'N',
        Qty: isPositive(values.quantity) ? values.quantity : 0,
        ZVX_ExpenseType_ID: values.type,
      }),
      read: byKey('ReimbursableExpenses', 'ZVX_ReimbursableExpense_ID'),
      fill: (record) => ({
        date: formatDateFromService(record.DateDoc),
        type: record.ZVX_ExpenseType_ID,
        quantity: record.Qty,
        value: record.Amt,
      }),
    },
  };
}
