/*
 * Pins down the exact requests of the reference programme without calling a backend. textOf turns
 * each read into one text, the entity followed by its query, which must match completely,
 * including the order of the query parts. The last test instead feeds rows to a read's conversion
 * and checks the customers that come out.
 */
import { expect, it } from 'vitest';
import { Read } from '@core/backend/read';
import { textOf } from '@core/backend/testing';
import {
  getActivity,
  getActivityTypePoints,
  getBalance,
  getBalanceByCustomerAndType,
  getCustomerReference,
  getCustomers,
  getCustomersByBPartner,
  getSolicitationTypes,
  PointsOwner,
  StatementFilter,
} from './reference-programme';

const CUSTOMERS = '$filter=IsActive eq true&$select=ZV_CRP_ID,Description,IsSalesRep';
const TYPES = '$select=ZV_CRPActivityType_ID,Name,Description,Help';

// The title numbers the cases by %#, since a read is an object. The two cases for
// getSolicitationTypes show that a null movement drops the whole filter, even the condition on
// IsActive, while 'R' adds three conditions.
it.each<[Read, string]>([
  [getCustomerReference(), 'CustomerReferences?$filter=isActive eq true'],
  [getCustomersByBPartner(), `CustomersFromCrpService?${CUSTOMERS}`],
  [getCustomers(), `ZV_CRP_V?${CUSTOMERS}`],
  [getSolicitationTypes(null), `ZV_CRPActivityType?${TYPES}`],
  [
    getSolicitationTypes('R'),
    `ZV_CRPActivityType?$filter=IsActive eq true and ZV_MovementType eq 'R' and ZV_PartnerType eq 'E'&${TYPES}`,
  ],
  [getActivityTypePoints(5), 'ZV_CRPActivityType?$select=ZV_Points&$filter=ZV_CRPActivityType_ID eq 5'],
  [
    getBalanceByCustomerAndType(42),
    'ZV_CRPActivityBalance_v?$select=Balance&$filter=ZV_CRP_ID eq 42&$orderby=Created desc&$top=1',
  ],
  [
    getActivity(9),
    'ZV_CRPActivity?$filter=ZV_CRPActivity_ID eq 9&$expand=ZV_CRPActivityType_ID_Ex($select=ZV_CRPActivityType_ID,ZV_MovementType,Name),ZV_CRP_ID_Ex($expand=C_BPartner_ID_Ex($select=C_BPartner_ID,Name);$select=C_BPartner_ID_Ex)&$select=Qty,Description',
  ],
])('the programme asks (%#)', (read, request) => expect(textOf(read)).toBe(request));

// Each case gives the filter, the owner of the points, and the conditions and point columns
// expected for them. In the first, a single type or status still gets brackets. In the second, the
// customer 'null' and the empty list of types add no condition, nor do the absent dates.
it.each<[StatementFilter, PointsOwner, string, string]>([
  [
    { customer: 42, types: [5], statuses: ['IP'], from: '2024-03-01T00:00:00Z', to: '2024-03-01T23:59:59Z' },
    'customer',
    "ZV_CRP_ID eq 42 and (ZV_CRPActivityType_ID eq 5) and (DocStatus eq 'IP') and DateDoc ge 2024-03-01T00:00:00Z and DateDoc le 2024-03-01T23:59:59Z and (ZV_IncentivePoints gt 0 or ZV_RescuedPoints gt 0)",
    'ZV_IncentivePoints,ZV_RescuedPoints,validpoints,Balance',
  ],
  [
    { customer: 'null', types: [], statuses: ['DR', 'IP'], representative: 7 },
    'representative',
    "(DocStatus eq 'DR' or DocStatus eq 'IP') and SalesRep_ID eq 7 and (ZV_AEIncentivePoints gt 0 or ZV_AERescuedPoints gt 0)",
    'ZV_AEIncentivePoints,ZV_AERescuedPoints,ZV_AEBalance,aevalidpoints',
  ],
])('the statement for %o', (asked, owner, conditions, points) =>
  expect(textOf(getBalance(asked, owner))).toBe(
    `ZV_CRPActivityBalance_v?$filter=${conditions}&$select=ZV_CRPActivity_ID,DocumentNo,DocStatus,DateDoc,${points}` +
      '&$expand=C_BPartner_ID_Ex($select=C_BPartner_ID,Name),SalesRep_ID_Ex($select=Name),ZV_CRPActivityType_ID_Ex($select=ZV_CRPActivityType_ID,Name)',
  ),
);

it("names a customer after his partner's record where the row carries it", () => {
  // Only the second row has a partner record, so the first falls back to its Description.
  const value = [
    { ZV_CRP_ID: 1, Description: 'Short' },
    { ZV_CRP_ID: 2, Description: 'Short', C_BPartner_ID_Ex: { Name: 'In full' } },
  ];
  // convert is optional in a read; if it were missing, the result would be undefined and the
  // comparison would fail.
  expect(getCustomers().convert?.({ value })).toEqual([
    { Id: 1, name: 'Short' },
    { Id: 2, name: 'In full' },
  ]);
});
