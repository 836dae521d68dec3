/*
 * Compares the text of each read with the expected query; no answer from a backend is needed.
 */
import { expect, it } from 'vitest';
import { Read } from '@core/backend/read';
import { textOf } from '@core/backend/testing';
import * as requests from './request.service';

// Conditions without a value are left out: no dates means no filter, and a null group leaves just
// the check for active entries. Given dates are joined with "and". The tests are named by index,
// as the queries are long.
it.each<[Read, string]>([
  [requests.getList({ maxHits: 100 }), 'Request?$top=100'],
  [
    requests.getList({ maxHits: 100, createdAtFrom: '2024-03-01T00:00:00Z', updatedAtTo: '2024-03-09T23:59:59Z' }),
    'Request?$filter=Filter_CreatedAt_From eq 2024-03-01T00:00:00Z and Filter_UpdatedAt_To eq 2024-03-09T23:59:59Z&$top=100',
  ],
  [
    requests.getGroups(100),
    'R_Group?$filter=IsActive eq true and R_Group_ID eq 100&$select=R_Group_ID,Name,AD_Role_ID&$orderby=Name',
  ],
  [
    requests.getRequestTypes(null),
    'ZV_RequestGroupType?$filter=IsActive eq true&$select=R_RequestType_ID_Ex&$expand=R_RequestType_ID_Ex($select=R_RequestType_ID,R_RequestType_UU,Name,Description,ZV_RelatedTable_ID;$expand=ZV_RelatedTable_ID_Ex($select=TableName))',
  ],
])('asks %#', (read, asked) => expect(textOf(read)).toBe(asked));
