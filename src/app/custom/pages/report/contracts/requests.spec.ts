/*
 * Pins the text of the requests that the contract reports make. Each case builds a read from
 * sample values and compares its text with the expected one, so nothing has to be sent. As whole
 * texts are compared, a change in the order of the conditions, in quotes or in blanks fails a
 * case, even if the backend would treat both alike.
 */
import { expect, it } from 'vitest';
import { textOf } from '@core/backend/testing';
import { getBusinessPartner } from './contract-lists';
import { getBankHours } from './report-bank-hours/bank';
import * as outsourcing from './report-contract-outsourcing/outsourcing-reads';
import * as supplements from './report-contract/supplement-reads';
import { getReportHour } from './report-hours-consumption/hour-report';
import * as meetings from './report-meeting/report-meeting';
import {
  getAdjustments,
  getDetails,
  getMonthlyClosed,
  reprocessContract,
} from './report-monthly-closed/closure-requests';
import * as team from './report-team-meeting/report-team-meeting';

/**
 * These are 1 and 31 March, as months count from zero. They are midnight in local time, yet the
 * expected texts have the same day with a Z. Converting them to UTC would therefore break the
 * cases in a time zone with an offset.
 */
const [first, last] = [new Date(2024, 2, 1), new Date(2024, 2, 31)];
/**
 * The page number is sent as it is: page 3 gives `skip eq 3`, not a number of rows to skip. The
 * download takes only the sorting from here.
 */
const page = { hits: 200, page: 3, sort: 'BPartner', order: 'desc' as const };
const chosen = {
  unit: '1',
  partners: ['12', '11'],
  supplementType: '2',
  status: 'CO',
  contractType: 'A',
  salesType: '3',
  from: first,
  to: last,
};
/**
 * Used for the list and for its download, so both have to select the same rows. Partners give one
 * condition each, in the order chosen. The dates are quoted here, unlike those of the team
 * meetings.
 */
const conditions =
  "BusinessUnit eq 1 and BusinessPartner eq 12 and BusinessPartner eq 11 and SupplementType eq 2 and DocStatus eq 'CO' and ContractType eq 'A' and SalesType eq 3 and DateFrom eq '2024-03-01T00:00:00Z' and DateTo eq '2024-03-31T00:00:00Z'";

// Some cases guard details that are easily lost. The text 'null' as a contract adds no condition,
// but as a reference it is searched for. A quote within a value is doubled. Closures drop the
// leading zeros of a contract, so '0001020' becomes '1020', and '000' still sends a condition with
// an empty text, whereas null sends none. The hour report and the bank hours keep their zeros. The
// years given to the meetings and to the hour report don't appear in the text, as the period is
// enough.
it.each([
  [
    supplements.getContract(chosen, page),
    `ContractSupplementService?$filter=${conditions} and top eq 200 and skip eq 3 and OrderBy eq 'BPartner desc'`,
  ],
  [
    supplements.download(chosen, page),
    `ContractSupplementDownload?$filter=${conditions} and OrderBy eq 'BPartner desc' and FileType eq 'XLS'`,
  ],
  [
    supplements.getBusinessUnitsContract(),
    'ZV_BusinessUnit?$filter=IsActive eq true&$select=ZV_BusinessUnit_ID,Name&$orderby=Name',
  ],
  [
    supplements.getSupplementType('A'),
    "ZV_ContractSupplementType?$select=ZV_ContractSupplementType_ID,Name&$filter=ZV_ContractType eq 'A'",
  ],
  [supplements.getSalesType(), 'ZV_SalesType?$select=ZV_SalesType_ID,Name&$orderby=ZV_SalesType_ID'],
  [
    getBusinessPartner(),
    'C_BPartner?$filter=IsEmployee eq false and IsVendor eq true and IsCustomer eq true&$select=C_BPartner_ID,Name,Value&$orderby=Name',
  ],

  [outsourcing.getProjectList(outsourcing.start), 'ReportContractOutsourcing?'],
  [
    outsourcing.getProjectList({ ...outsourcing.start, contract: 'null', reference: 'null' }),
    "ReportContractOutsourcing?$filter=Filter_SAP_Reference eq 'null'",
  ],
  [
    outsourcing.getProjectList({
      partners: ['2', '1'],
      manager: '3',
      executive: '4',
      reference: "O'1",
      status: 'CO',
      contract: 'C1',
    }),
    "ReportContractOutsourcing?$filter=Filter_BP_ID eq 2 and Filter_BP_ID eq 1 and Filter_DM_ID eq 3 and Filter_AE_ID eq 4 and Filter_SAP_Reference eq 'O''1' and Filter_Status_ID eq 'CO' and Filter_Contract_ID eq 'C1'",
  ],

  [
    meetings.getProjectList({ year: '9', period: '31', manager: '7', contract: '0012', status: 'RE' }),
    "MeetingDM?$filter=indicador eq 'N' and periodo eq 31 and dmId eq 7 and reference eq '0012' and status eq 'RE'",
  ],
  [
    meetings.getQuarters('9'),
    'C_Period?$filter=IsActive eq true and C_Year_ID eq 9&$select=C_Period_ID,Name,PeriodNo&$orderby=PeriodNo asc',
  ],
  [
    team.getProjectList({
      manager: '7',
      status: 'RE',
      plannedFrom: first,
      plannedTo: last,
      realizedFrom: new Date(2024, 3, 1),
      realizedTo: new Date(2024, 3, 2),
    }),
    "MeetingTeam?$filter=userIdDM eq 7 and status eq 'RE' and datePlanIni eq 2024-03-01T00:00:00Z and datePlanFin eq 2024-03-31T00:00:00Z and dateRealIni eq 2024-04-01T00:00:00Z and dateRealFin eq 2024-04-02T00:00:00Z",
  ],

  [getMonthlyClosed('12', null), 'ContractClosureProcess?$filter=C_Period_ID eq 12'],
  [getMonthlyClosed('12', '0001020'), "ContractClosureProcess?$filter=Contract_ID eq '1020' and C_Period_ID eq 12"],
  [getMonthlyClosed('12', '000'), "ContractClosureProcess?$filter=Contract_ID eq '' and C_Period_ID eq 12"],
  [getDetails(55), 'ZVXContractClosureProcess(55)?'],
  [
    getAdjustments({ C_Period_ID: 12, ZV_ContractSupplement_ID: 7 }),
    'ContractClosureAdjustment?$filter=C_Period_ID eq 12 and ZV_ContractSupplement_ID eq 7',
  ],
  [reprocessContract(55), 'ReprocessContractClosure?$filter=Contract_Closure_Process_ID eq 55'],

  [
    getReportHour({ year: '9', period: '12', contract: '0000123' }),
    "ReportHourV2?$filter=Filter_Contract eq '0000123' and Filter_Period_ID eq 12 [120 s]",
  ],
  [getBankHours('0000123'), "BankHour?$filter=Filter_Reference eq '0000123'"],
])('request %#', (read, expected) => expect(textOf(read)).toBe(expected));
