/*
 * Defines the form in which points of a customer are earned or spent. The choices depend on each
 * other: the movement decides which types are loaded, the customer brings the balance, and the
 * type of a rescue brings its rate. Amount times rate gives the points, which the rules compare
 * with the balance before anything is stored. Balance and rate are never part of the values; they
 * are read from the first row of their lists, so these lists have to be emptied or reloaded
 * whenever a choice they depend on changes.
 */
import { formatDateFilterCurrentTimeWithZone } from '@core/values/dates';
import { currentUserId } from '@core/storage/storage';
import { fixedOptions, OptionList } from '@forms/option-list';
import {
  ActivityType,
  customersForActivities,
  getActivity,
  getActivityTypePoints,
  getBalanceByCustomerAndType,
  getSolicitationTypes,
  Movement,
  ProgrammeCustomer,
  StoredActivity,
} from '@lookups/reference-programme';
import { DocumentDefinition } from '../document-definition';
import { DocumentContext } from '../document-form';
import { lastOf, ownName } from '../document-parts';

const start = {
  movement: null as Movement | null,
  customer: null as ProgrammeCustomer | null,
  type: null as ActivityType | null,
  /** Amount of the rescue: whole reais or whole hours. */
  amount: null as number | null,
  description: '',
};
type Values = typeof start;

const TEXT = 'REQUEST.INNER.CRP';
const DOCUMENT_TYPE = 1000069;

const isRescue = ({ movement }: Values): boolean => movement === 'R';

/**
 * The form for an activity in the customer reference programme: an incentive, which earns points, or a rescue, which spends
 * them.
 */
export function programme(document: DocumentContext<Values>): DocumentDefinition<Values, StoredActivity> {
  const { screen } = document;
  const movements = fixedOptions({ I: `${TEXT}.MOVEMENT_I`, R: `${TEXT}.MOVEMENT_R` });
  const customers = customersForActivities(screen, { later: true });
  const types = new OptionList(screen, getSolicitationTypes, {
    id: 'ZV_CRPActivityType_ID',
    text: 'Name',
    // A single type is chosen for the user. With several rows, or none, the choice stays as it is.
    loaded: (rows) => rows.length === 1 && document.form.choose('type', rows[0]),
  });
  const balances = new OptionList(screen, getBalanceByCustomerAndType, { id: 'Balance', text: 'Balance' });
  const rates = new OptionList(screen, getActivityTypePoints, { id: 'ZV_Points', text: 'ZV_Points' });

  // Null means that no balance is loaded or that none exists. The field then stays blank, while
  // the rule counts it as 0, so that a rescue isn't let through without a known balance.
  const balance = () => balances.rows()[0]?.Balance ?? null;
  // Gives null if amount or rate is missing or 0, which the rules report as a missing amount.
  // Otherwise 7 units at a rate of 3 give 21, and a balance of 20 is then exceeded.
  const pointsOf = ({ amount }: Values): number | null => {
    const rate = rates.rows()[0]?.ZV_Points;
    // Rounded, because multiplying decimals is inexact and the user would see digits such as 0.30000000000000004.
    return amount && rate ? Number((amount * rate).toFixed(6)) : null;
  };
  const choice = { kind: 'native', required: true } as const;

  return {
    start,
    editingLists: [customers],
    // Balance and rate are only needed for a rescue.
    get lookups() {
      // A getter, because the answer changes with the movement, and because the form is then read
      // when the lists are asked for and not while this definition is still being built.
      return isRescue(document.form.values()) ? [balances, rates] : [];
    },
    // The lists are emptied before a single customer is chosen. In the other order, a balance
    // requested by that choice could be thrown away again.
    opened: () => {
      [types, balances, rates].forEach((list) => list.empty());
      if (customers.rows().length === 1) document.form.choose('customer', customers.rows()[0]);
    },
    warning: () =>
      document.creating() && !customers.rows().length ? `${TEXT}.MESSAGES.NO_CUSTOMERS_FOUND` : undefined,
    sections: [
      {
        legend: `${TEXT}.TITLE`,
        fields: [
          {
            ...choice,
            of: 'movement',
            id: 'movement',
            label: `${TEXT}.MOVEMENT`,
            options: movements,
            // The types belong to one movement, so the chosen type is cleared along with its rate.
            // If the rate stayed, points could still be worked out from a type that is no longer
            // chosen.
            changed: ({ movement }) => {
              types.loadFor(movement);
              rates.empty();
              return { type: null };
            },
          },
          {
            ...choice,
            of: 'customer',
            holdsRow: true,
            id: 'customer',
            label: 'APP.CUSTOMER',
            options: customers,
            // Without a customer the id is undefined, so the list isn't loaded for the previous
            // one.
            changed: ({ customer }) => balances.loadFor(customer?.Id),
          },
          {
            ...choice,
            of: 'type',
            holdsRow: true,
            id: 'activity-type',
            label: `${TEXT}.TYPE`,
            options: types,
            locked: () => !types.rows().length,
            checkedWhenLocked: true,
            // An incentive passes null instead of the type's id, since its points aren't worked
            // out here.
            changed: (values) => rates.loadFor(isRescue(values) ? values.type?.ZV_CRPActivityType_ID : null),
          },
          { kind: 'own', id: 'type-info', wide: true, shown: ({ type }) => !!(type?.Description || type?.Help) },
          {
            kind: 'fact',
            id: 'balance',
            label: `${TEXT}.BALANCE`,
            help: `${TEXT}.MESSAGES.POINTS_AVAILABLE`,
            shown: () => document.creating(),
            text: () => String(balance() ?? ''),
          },
          {
            kind: 'number',
            of: 'amount',
            id: 'costHours',
            label: `${TEXT}.COST_HOURS`,
            help: `${TEXT}.MESSAGES.VALUE_TO_RESCUE`,
            min: 0,
            whole: true,
            required: true,
            shown: isRescue,
          },
          {
            kind: 'fact',
            id: 'points',
            label: `${TEXT}.POINTS`,
            help: `${TEXT}.MESSAGES.POINTS_TO_RESCUE`,
            shown: (values) => document.creating() && isRescue(values),
            text: (values) => String(pointsOf(values) ?? ''),
          },
          {
            kind: 'area',
            of: 'description',
            id: 'detailing',
            label: 'REQUEST.SUMMARY',
            max: 2000,
            // Within a request this row is hidden. The text then comes from outside, which is why
            // body takes the description as an argument and doesn't read it from the values.
            shown: () => !document.inRequest(),
          },
        ],
      },
    ],
    rules: [
      ownName('movement'),
      (values) => isRescue(values) && !pointsOf(values) && { at: 'amount', message: 'APP.FIELD_REQUIRED' },
      (values) =>
        isRescue(values) &&
        (pointsOf(values) ?? 0) > (balance() ?? 0) && {
          at: 'amount',
          message: `${TEXT}.MESSAGES.POINTS_GREATER_BALANCE`,
        },
    ],
    focus: lastOf<Values>('amount'),
    store: {
      entity: 'ZV_CRPActivity',
      key: 'ZV_CRPActivity_ID',
      workflow: true,
      body: (values, description) => ({
        C_DocType_ID: DOCUMENT_TYPE,
        C_DocTypeTarget_ID: DOCUMENT_TYPE,
        DateDoc: formatDateFilterCurrentTimeWithZone(),
        Description: description,
        DetailInfo: description,
        DocAction: 'CO',
        ZV_CRPActivityType_ID: values.type?.ZV_CRPActivityType_ID,
        ZV_CRP_ID: values.customer?.Id,
        SalesRep_ID: Number(currentUserId()),
        AD_User_ID: Number(currentUserId()),
        ...(isRescue(values) ? { Qty: values.amount } : {}),
      }),
      read: getActivity,
      // Turns a stored activity back into form values. The movement isn't sent as a field of its
      // own by body, so it is taken from the type. If the type or the membership is missing, the
      // fields that depend on it stay empty.
      fill: ({ Qty, Description, ZV_CRPActivityType_ID_Ex: type, ZV_CRP_ID_Ex: membership }) => {
        const partner = membership?.C_BPartner_ID_Ex;
        // Description and Help of the type are set to null, which keeps the 'type-info' row hidden
        // for a stored document.
        return {
          movement: type?.ZV_MovementType ?? null,
          customer: partner ? { Id: partner.C_BPartner_ID, name: partner.Name } : null,
          type: type && { ...type, Description: null, Help: null },
          amount: Qty,
          description: Description ?? '',
        };
      },
    },
  };
}
