/*
 * Describes the rows of the time tracking report and the table that shows them. Each column ties a
 * caption key to a field of the row; the holiday and the two cost columns also bring a function
 * that makes their text. Pages come from the server, in the sizes shared with the other resource
 * reports. The settings are built by a function because the holiday text needs the injected texts
 * service.
 */
import { inject } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { TableSettings } from '@shared/table/table-settings';
import { RESOURCE_PAGE_SIZES, twoDecimals } from '../resource-reports';

/** The hours that somebody has recorded for one day and project. */
export interface TimeTrackingRow {
  BuCodeAndName: string;
  ProjectNum: number;
  Consultant: string;
  AppointingAuthor: string;
  Module: string;
  Seniority: string;
  ProjectBusinessUnit: string;
  /** The day of the work. */
  AppointingDate: string | null;
  /** The day on which it was recorded. */
  RegisterDate: string | null;
  Customer: string;
  ProjectName: string;
  ProjectType: string;
  ProjectInternal: string;
  ProjectPhase: string;
  /**
   * Shown as a plain number column, without the fixed two decimals that `BaseHour` and `Cost` get.
   */
  AppointedHours: number | string;
  Unity: string;
  Item: string;
  ActivityDescription: string | null;
  ServiceCallNum: number | null;
  /** 0 unless the day is a holiday. */
  DayOff: number;
  Month: string;
  /**
   * This and `Cost` go through `twoDecimals`, which writes a decimal comma in every language, such
   * as "1234,50".
   */
  BaseHour: number | null;
  Cost: number | null;
}

/**
 * Prefix of the caption keys and also of the YES and NO texts in the holiday column, so changing
 * it moves all of them.
 */
export const ENTRY = 'REPORT.RESOURCE_MANAGEMENT.APPOINTMENT';

/**
 * Call this in an injection context, such as a field initializer or a factory, because `inject`
 * throws elsewhere. The service is then kept in the closure, so the holiday text can be made
 * later, outside that context.
 */
export function injectTimeTrackingTable(): TableSettings<TimeTrackingRow, unknown> {
  const texts = inject(TextsService);
  // The columns and the search fields are separate lists, so a new column isn't searched until its
  // field is named in both. Hours, unit, item, holiday, month and the two costs are shown but not
  // among the search fields.
  return {
    columns: [
      { caption: `${ENTRY}.COLLABORATOR_BUSINESS_UNIT`, field: 'BuCodeAndName', width: 230 },
      { caption: `${ENTRY}.PROJECT_NUMBER`, field: 'ProjectNum', width: 150 },
      { caption: `${ENTRY}.COLLABORATOR`, field: 'Consultant', width: 260 },
      { caption: `${ENTRY}.COLLABORATOR_APPOINTER`, field: 'AppointingAuthor', width: 260 },
      { caption: `${ENTRY}.MODULE`, field: 'Module', width: 120 },
      { caption: `${ENTRY}.COLLABORATOR_SENIORITY`, field: 'Seniority', width: 105 },
      { caption: `${ENTRY}.PROJECT_BUSINESS_UNIT`, field: 'ProjectBusinessUnit', width: 260 },
      { caption: `${ENTRY}.DATE_APPOINTING`, field: 'AppointingDate', type: 'date', width: 160 },
      { caption: `${ENTRY}.REGISTRY_DATE`, field: 'RegisterDate', type: 'date', width: 130 },
      { caption: `${ENTRY}.CLIENT`, field: 'Customer', width: 350 },
      { caption: `${ENTRY}.PROJECT`, field: 'ProjectName', width: 260 },
      { caption: `${ENTRY}.PROJECT_TYPE`, field: 'ProjectType', width: 200 },
      { caption: `${ENTRY}.PROJECT_INTERNAL`, field: 'ProjectInternal', width: 150 },
      { caption: `${ENTRY}.PHASE`, field: 'ProjectPhase', width: 60 },
      { caption: `${ENTRY}.QUANTITY`, field: 'AppointedHours', type: 'number', width: 100 },
      { caption: `${ENTRY}.UNIT`, field: 'Unity', width: 75 },
      { caption: `${ENTRY}.ITEM`, field: 'Item', width: 180 },
      { caption: `${ENTRY}.DESCRIPTION`, field: 'ActivityDescription', class: 'overflow-cell', width: 200 },
      { caption: `${ENTRY}.TICKET_NUMBER`, field: 'ServiceCallNum', type: 'number', width: 150 },
      {
        caption: `${ENTRY}.HOLIDAY`,
        field: 'DayOff',
        // Only the number 0 reads as NO; any other value, null included, reads as YES. The label
        // is looked up when the cell's text is made, not when the settings are built.
        text: ({ DayOff }) => texts.translateLabel(`${ENTRY}.${DayOff === 0 ? 'NO' : 'YES'}`),
        width: 70,
      },
      { caption: `${ENTRY}.MONTH`, field: 'Month', width: 65 },
      { caption: `${ENTRY}.BASE_COST`, ...twoDecimals<TimeTrackingRow>('BaseHour'), width: 100 },
      { caption: `${ENTRY}.TOTAL_COST`, ...twoDecimals<TimeTrackingRow>('Cost'), width: 102 },
    ],
    sort: false,
    pages: { by: 'server', sizes: RESOURCE_PAGE_SIZES },
    search: {
      pattern: true,
      fields: [
        'BuCodeAndName',
        'ProjectNum',
        'Consultant',
        'AppointingAuthor',
        'Module',
        'Seniority',
        'AppointingDate',
        'ProjectBusinessUnit',
        'RegisterDate',
        'Customer',
        'ProjectName',
        'ProjectType',
        'ProjectInternal',
        'ProjectPhase',
        'ActivityDescription',
        'ServiceCallNum',
      ],
    },
    keeps: ['search text'],
    toolsWithoutRows: true,
    frozen: 1,
    height: 70,
  };
}
