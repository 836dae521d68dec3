import { Observable } from 'rxjs';
import { Answer } from '@core/backend/answer';
import { HttpClientService } from '@core/backend/http-client.service';
import { ACTIVE, anyOf, bare, filter, orderBy, plain, text, top } from '@core/backend/query';
import { mapRead, Read } from '@core/backend/read';
import { lookup } from '@forms/option-list';

// The customer reference programme (CRP). Customers become members, and earn or spend points by activities.

/** The statuses of memberships and activities that matter to the screens. */
export const CRP_DRAFT = 'DR';
export const CRP_SENT = 'IP';

/** Whether an activity earns points ("I", incentive) or spends them ("R", rescue). */
export type Movement = 'I' | 'R';

/** The membership of the signed-in user. */
export interface CustomerReference {
  UserID: number;
  BusinessPartnerID: number;
  BusinessPartner: string | null;
  Address: string | null;
  Phone: string | null;
  DocTypeTargetID: number;
  DocStatus: string | null;
  isAgree: boolean | null;
  isApproved: boolean | null;
  /** Address of the programme's rules. */
  Regulation: string | null;
}

export interface Membership {
  AD_User_ID: number;
  C_BPartner_ID: number;
  C_DocTypeTarget_ID: number;
  DateAcct: string;
  DateDoc: string;
  DocStatus: string;
  ZV_IsAgree: boolean;
}

export const getCustomerReference = (): Read<CustomerReference[]> => ({
  entity: 'CustomerReferences',
  query: filter('isActive eq true'),
});

export const saveCustomerReference = (http: HttpClientService, membership: Membership): Observable<Answer> =>
  http.odataPost('ZV_CRP', membership, { system: 'zv' });

/** A customer in the programme. `Id` is the id of the membership, by which all other requests identify the customer. */
export interface ProgrammeCustomer {
  Id: number;
  name: string;
}

function customersFrom(entity: string): Read<ProgrammeCustomer[]> {
  const read: Read<{ ZV_CRP_ID: number; Description: string; C_BPartner_ID_Ex?: { Name: string } | null }[]> = {
    entity,
    query: [...filter(ACTIVE), '$select=ZV_CRP_ID,Description,IsSalesRep'],
  };
  return mapRead(read, (rows) =>
    rows.map((row) => ({ Id: row.ZV_CRP_ID, name: row.C_BPartner_ID_Ex?.Name ?? row.Description })),
  );
}

/** The customers whose points the user may see. */
export const getCustomersByBPartner = () => customersFrom('CustomersFromCrpService');
export const customersWithPoints = lookup(getCustomersByBPartner, { id: 'Id', text: 'name' });

/** The customers for whom the user may create an activity. */
export const getCustomers = () => customersFrom('ZV_CRP_V');
export const customersForActivities = lookup(getCustomers, { id: 'Id', text: 'name' });

export interface ActivityType {
  ZV_CRPActivityType_ID: number;
  Name: string;
  Description: string | null;
  /** HTML. */
  Help: string | null;
}

/**
 * The types of activities that can be created for a movement. Without a movement it returns all types, including deactivated
 * ones.
 */
export const getSolicitationTypes = (movement: Movement | null): Read<ActivityType[]> => ({
  entity: 'ZV_CRPActivityType',
  query: [
    ...(movement ? filter(ACTIVE, text('ZV_MovementType', movement), text('ZV_PartnerType', 'E')) : []),
    '$select=ZV_CRPActivityType_ID,Name,Description,Help',
  ],
});

/** How many points are spent for one real or one hour. */
export const getActivityTypePoints = (type: number): Read<{ ZV_Points: number | null }[]> => ({
  entity: 'ZV_CRPActivityType',
  query: ['$select=ZV_Points', ...filter(`ZV_CRPActivityType_ID eq ${plain(type)}`)],
});

export interface StoredActivity {
  Qty: number | null;
  Description: string | null;
  ZV_CRPActivityType_ID_Ex: { ZV_CRPActivityType_ID: number; ZV_MovementType: Movement; Name: string } | null;
  ZV_CRP_ID_Ex: { C_BPartner_ID_Ex: { C_BPartner_ID: number; Name: string } | null } | null;
}

export const getActivity = (id: number): Read<StoredActivity[]> => ({
  entity: 'ZV_CRPActivity',
  query: [
    ...filter(`ZV_CRPActivity_ID eq ${plain(id)}`),
    '$expand=ZV_CRPActivityType_ID_Ex($select=ZV_CRPActivityType_ID,ZV_MovementType,Name),' +
      'ZV_CRP_ID_Ex($expand=C_BPartner_ID_Ex($select=C_BPartner_ID,Name);$select=C_BPartner_ID_Ex)',
    '$select=Qty,Description',
  ],
});

/** A line of the statement. It has either the customer's points or the representative's (fields with "AE"). */
export interface StatementRow {
  ZV_CRPActivity_ID: number;
  DocumentNo: string;
  DocStatus: string;
  DateDoc: string | null;
  C_BPartner_ID_Ex?: { Name: string } | null;
  SalesRep_ID_Ex?: { Name: string } | null;
  ZV_CRPActivityType_ID_Ex?: { Name: string } | null;
  ZV_IncentivePoints?: number;
  ZV_RescuedPoints?: number;
  validpoints?: number;
  Balance?: number;
  ZV_AEIncentivePoints?: number;
  ZV_AERescuedPoints?: number;
  aevalidpoints?: number;
  ZV_AEBalance?: number;
}

export interface StatementFilter {
  customer?: number | string | null;
  types?: readonly (number | string)[] | null;
  statuses?: readonly string[] | null;
  representative?: number | string | null;
  /** Dates in the backend's format. */
  from?: string | null;
  to?: string | null;
}

const POINTS = {
  customer: {
    some: '(ZV_IncentivePoints gt 0 or ZV_RescuedPoints gt 0)',
    fields: 'ZV_IncentivePoints,ZV_RescuedPoints,validpoints,Balance',
  },
  representative: {
    some: '(ZV_AEIncentivePoints gt 0 or ZV_AERescuedPoints gt 0)',
    fields: 'ZV_AEIncentivePoints,ZV_AERescuedPoints,ZV_AEBalance,aevalidpoints',
  },
};

export type PointsOwner = keyof typeof POINTS;

export const getBalance = (asked: StatementFilter, owner: PointsOwner): Read<StatementRow[]> => ({
  entity: 'ZV_CRPActivityBalance_v',
  query: [
    ...filter(
      bare('ZV_CRP_ID', asked.customer),
      anyOf('ZV_CRPActivityType_ID', asked.types, { as: bare, brackets: 'always' }),
      anyOf('DocStatus', asked.statuses, { brackets: 'always' }),
      bare('SalesRep_ID', asked.representative),
      asked.from ? `DateDoc ge ${plain(asked.from)}` : null,
      asked.to ? `DateDoc le ${plain(asked.to)}` : null,
      POINTS[owner].some,
    ),
    `$select=ZV_CRPActivity_ID,DocumentNo,DocStatus,DateDoc,${POINTS[owner].fields}`,
    '$expand=C_BPartner_ID_Ex($select=C_BPartner_ID,Name),SalesRep_ID_Ex($select=Name),' +
      'ZV_CRPActivityType_ID_Ex($select=ZV_CRPActivityType_ID,Name)',
  ],
});

/** The customer's current balance, which is in his newest line. The result is empty if he has none. */
export const getBalanceByCustomerAndType = (customer: number): Read<{ Balance: number | null }[]> => ({
  entity: 'ZV_CRPActivityBalance_v',
  query: ['$select=Balance', ...filter(`ZV_CRP_ID eq ${plain(customer)}`), ...orderBy('Created', 'desc'), ...top(1)],
});
