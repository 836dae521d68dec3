/*
 * Lists the visits to the screens for administration. Most come in pairs built from `registers`:
 * one shows the list, the other opens its first row to reach the form. The rest are written out,
 * because they need a tab, a button or an uploaded file to bring up their content.
 */
import { ADDRESS } from '../../../src/app/core/addresses';
import { sampleSheet } from '../../../stand-in/company-sheet';
import { openRow, pressing, ROW, turnPage } from '../steps';
import type { Visit } from '../visit';

const CREATE = '.table-toolbar .btn-primary';
const FORM = 'main .panel input';
const ASSIGNED = 'assignment-list .cdk-drag';

const registers = {
  partners: ADDRESS.businessPartners,
  'partner users': ADDRESS.partnerUsers,
  'internal users': ADDRESS.internalUsers,
  groups: ADDRESS.userGroups,
  certificates: ADDRESS.certificates,
  'external systems': ADDRESS.externalSystems,
};

/** Registers with more than one page of sample data. */
const hasPages: string[] = [ADDRESS.businessPartners, ADDRESS.partnerUsers, ADDRESS.externalSystems];

/**
 * Six registers give twelve visits. "partners", for example, becomes "admin partners", which also
 * turns a page, and "admin partners form". A register outside `hasPages` gets no `fill`, since
 * `turnPage` needs a button for page 2.
 */
export const administration: Visit[] = [
  ...Object.entries(registers).flatMap(([name, route]) => [
    { name: `admin ${name}`, route, fill: hasPages.includes(route) ? turnPage : undefined, shows: ROW },
    { name: `admin ${name} form`, route, fill: openRow, shows: FORM },
  ]),
  { name: 'admin new certificate', route: ADDRESS.certificates, fill: pressing(CREATE), shows: '#file-password' },
  {
    name: 'admin members of a group',
    route: ADDRESS.userGroups,
    async fill(page, portal) {
      await openRow(page, portal);
      await page.getByRole('tab').nth(1).click();
    },
    shows: ASSIGNED,
  },
  { name: 'admin roles', route: ADDRESS.accessRoles, fill: turnPage, shows: ROW },
  { name: 'admin holders of a role', route: ADDRESS.accessRoles, fill: openRow, shows: ASSIGNED },
  {
    name: 'admin structure',
    route: ADDRESS.organizationalStructure,
    fill: pressing('tbody:last-child .chevron button'),
    shows: 'tr.branch',
  },
  {
    name: 'admin company import',
    route: ADDRESS.organizationImport,
    async fill(page, portal) {
      // The workbook is handed over from memory, so the test needs no file on the disk.
      const file = { name: 'companies.xlsx', mimeType: 'application/octet-stream', buffer: sampleSheet() };
      await page.locator('input[type=file]').setInputFiles(file);
      await pressing('tes-wizard .way-on')(page, portal);
    },
    shows: 'tes-wizard p.fw-bold',
  },
];
