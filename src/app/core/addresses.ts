/**
 * The address of every screen, used by routes, links, the stand-in backend and the browser tests. The backend's menu contains
 * them too (as "/#/app/…"), so they must not change. The comment behind each address names the folder of its code, below
 * `src/app/`. This file must not import anything, because code outside the browser reads it too.
 */
export const ADDRESS = {
  // Around the screens
  home: '/app/6e1962e3-cf80-4e52-99b4-58f6314b2138', // layout/home
  reload: '/app/5a716308-9d3b-4711-9608-87fa1d343925', // layout/reload.component.ts
  profile: '/app/527927ef-52de-435a-bc97-43557047764d', // pages/profile
  resume: '/app/90f08f61-2b1d-40b8-ba9b-e5fb5374ab74', // custom/pages/resume
  help: '/app/b44eb915-1e03-49c5-bbb4-02d0d54e8433', // pages/help
  feedback: '/app/b92c83f3-8e0c-4f9b-97b7-2ac9935fac5b', // pages/help/feedback
  about: '/app/b2867e76-75d4-409a-bd2e-37b0ef0b33fe', // pages/help/about
  maintenance: '/app/2c7cb8c6-2cc0-4460-97c2-f43467e96c76', // pages/help/maintenance

  // Tickets
  ticketCreate: '/app/bd230223-b087-44a5-9770-8e17f1e33b59', // custom/pages/support/form/new-ticket
  ticketDisplay: '/app/96edd170-e77c-47ad-b2c4-daaa9c17d8d3', // custom/pages/support/list-page
  ticketChange: '/app/f17ff0d6-9105-44a9-80cf-13da41556773', // custom/pages/support/list-page
  brisvaleTicketCreate: '/app/bf5a925f-2a76-4a8e-9d4a-56678ac0866b', // custom/pages/support-brisvale
  brisvaleTicketDisplay: '/app/db2c7e87-3b26-4751-b06b-baa1021c0fcb', // custom/pages/support-brisvale
  brisvaleTicketChange: '/app/4b92dce5-ec80-4a92-9561-be447b2bf433', // custom/pages/support-brisvale

  // Requests and other documents
  requestCreate: '/app/07a72000-3ccb-4a5a-b1ea-92459bcc986d', // pages/document/request/request-create.component.ts
  requestChange: '/app/bca83a8e-ecb8-49a5-a090-d8a20fe82e5d', // pages/document/request/request-list.component.ts
  requestDisplay: '/app/3dc758b4-f9c9-4876-82ed-779c15c1460f', // pages/document/request/request-list.component.ts
  inbox: '/app/c2087645-b9f6-4c41-84da-c1a87ca3f7c8', // pages/document/workflow
  programmeJoining: '/app/c5ce0c38-cab7-4f44-ae03-a394abbb4fad', // pages/document/crp-signin
  budgetImport: '/app/cb5597bd-0f20-4870-81a9-e5184c87d1f8', // pages/document/budget-importer
  welcomeLetter: '/app/b4fe9f48-2961-4a5f-85d2-f614810e561c', // pages/document/welcome-letter
  hoursClosure: '/app/9dac0c3b-59e8-4698-ad19-ccc841c169ed', // pages/document/closure/hours-closure
  paymentClosure: '/app/07431324-5534-49a4-aa8c-0654afd0ee36', // pages/document/closure/payment-hours-closure
  organizationalStructure: '/app/64a3050b-12d7-42ee-9a8f-ae2834da0754', // pages/document/organizational-structure

  // Reports on tickets
  aging: '/app/e50fa064-46a2-4aaf-a786-6648838297fb', // custom/pages/report/tickets/aging-report
  ticketsStatus: '/app/d1b5bc83-1562-4dee-84f3-73d6fb9beaee', // custom/pages/report/tickets/tickets-status-report
  ratings: '/app/0ad37e4a-acca-4fb2-9d4b-c0e62f197393', // custom/pages/report/tickets/rating-report
  brisvaleRatings: '/app/37212356-3570-4846-9e79-81ddbbd09a30', // custom/pages/report/tickets/rating-report-brisvale
  brisvaleKpis: '/app/49bbd2c3-3fb2-4e43-a388-1e081826d8b8', // custom/pages/report/tickets/brisvale-kpis
  consolidatedTickets: '/app/9867e06e-b5af-4f91-a4f0-d14020adb033', // custom/pages/report/tickets/consolidated-tickets-report
  qat: '/app/0b7aa2d1-31d7-48b5-bf82-4b7d7e4252eb', // custom/pages/report/tickets/qat-report
  notesAudit: '/app/3d77ed33-ab55-457c-83cb-bce1fbb87f5e', // custom/pages/report/tickets/notes-audit-report
  costBilled: '/app/b943d0ac-18c2-45f1-a66a-9b440e6e1076', // custom/pages/report/tickets/cost-billed-report
  metricCalculator: '/app/8d7702aa-6fbc-4f4d-a012-0f3755fbc8a4', // custom/pages/report/tickets/metric-report

  // Reports on contracts
  contractSupplements: '/app/b93fa65b-4458-45c9-9b1d-3030ce6994e5', // custom/pages/report/contracts/report-contract
  outsourcingContracts: '/app/03fe5b3a-8b33-4c56-be95-75422ffcda23', // custom/pages/report/contracts/report-contract-outsourcing
  managerMeetings: '/app/1969061b-28d1-41c7-8ca8-fedff2e6fa3d', // custom/pages/report/contracts/report-meeting
  teamMeetings: '/app/47f66425-89f8-46f1-b098-517ec2831e1f', // custom/pages/report/contracts/report-team-meeting
  monthlyClosure: '/app/0ff2ae29-6568-481b-8868-04c3208968ec', // custom/pages/report/contracts/report-monthly-closed
  hoursConsumption: '/app/f9d93d6e-a9ee-4f01-a841-40ac4d0fba1a', // custom/pages/report/contracts/report-hours-consumption
  contractBankHours: '/app/f81325cd-f275-4c0c-831d-eb87ccf4c43c', // custom/pages/report/contracts/report-bank-hours

  // Reports on hours
  appointmentDetails: '/app/2daf60ac-2d81-4930-8cb7-955e71986a46', // custom/pages/report/hours/report-appointment-detail
  projectBalance: '/app/09324d37-a427-402e-b322-1c254f38a7fa', // custom/pages/report/hours/report-balance
  timeTracking: '/app/c568936d-1467-4a86-adb8-26ba20b029f9', // custom/pages/report/hours/report-time-tracking
  thirdPartnerPayment: '/app/69ee6566-b243-48d2-bfb1-9bad7f1f1ca3', // custom/pages/report/hours/report-third-partner-payment
  apportionment: '/app/a6d20797-cddb-43f1-8ce8-6395a33ed8e8', // custom/pages/report/hours/report-apportionment

  // Reports on people
  employees: '/app/15d6613c-bcac-4324-b92d-8a731e3e476f', // custom/pages/report/people/report-employee
  employeeBankHours: '/app/be57e641-6088-4042-8526-827a1270f29b', // custom/pages/report/people/over-activity
  certifications: '/app/53e72d8e-6730-4190-a5df-ad99a1d3ece7', // custom/pages/report/people/report-certifications
  benefits: '/app/e03a4475-87ab-48c0-ad37-faec98442572', // custom/pages/report/people/report-benefits
  timeClock: '/app/88e2fc98-6651-4103-a5f4-daa8facebd86', // custom/pages/report/people/report-timesheet-control
  resumes: '/app/d5d45aee-7ad1-409d-959f-98aca154072f', // custom/pages/report/people/report-resume
  timesheetAdjustments: '/app/bcd6d4e1-dfe3-417c-bd3c-636b4b24f0e6', // custom/pages/report/people/timesheet-adjustment-report

  // Reports on finance
  accountsReceivable: '/app/2fe7879c-a9cf-43ed-b3c9-d3fa1311d6bc', // custom/pages/report/finance/report-accounts
  invoices: '/app/daf3260b-1141-43de-af18-4945849f9190', // custom/pages/report/finance/report-invoice
  pendingBilling: '/app/b4a15f6d-9a79-4ddf-9934-a291be6f2f14', // custom/pages/report/sales/report-billing
  dailyReimbursements: '/app/13c99715-9853-4d01-a06c-3d2a6def96bf', // custom/pages/report/finance/report-daily-reimbursement

  // Reports on sales
  salesOrders: '/app/4a15aab4-4418-4efa-a97e-8810d495d0da', // custom/pages/report/sales/report-order
  quotations: '/app/49c1d948-8ea0-4bf5-be11-740c54a07fa5', // custom/pages/report/sales/report-quotation
  salesGoals: '/app/e07b73f2-b4a7-46f8-92ce-bc0ca3afd939', // custom/pages/report/sales/report-goal
  goalImport: '/app/32c4ae4b-d486-437e-a5d2-ed0ceb925fc4', // custom/pages/report/sales/import-goal
  customers: '/app/cba50423-5024-4ba7-a449-fd8d9788ca07', // custom/pages/report/sales/report-customer
  customerPoints: '/app/31e3a14b-c19e-40d9-be42-911bc3d6a865', // custom/pages/report/sales/report-crp
  representativePoints: '/app/241bb5c2-4507-4d00-b9a3-ea753269c955', // custom/pages/report/sales/report-crp

  // Dashboards
  webStoreMonitor: '/app/a111ad6b-51d6-4012-9bae-15e205f706b9', // custom/pages/dashboard/monitor
  taxMonitor: '/app/f9dab64b-a416-4e66-a6c7-aeae32d5a02b', // custom/pages/dashboard/tax-monitor
  salesDashboard: '/app/b08672cc-3b94-44d7-8c97-c0e75928c647', // custom/pages/dashboard/sales
  costDashboard: '/app/5768aa20-393b-4e00-a8f5-0f136c6ed68d', // custom/pages/dashboard/costs
  capacityDemand: '/app/e7a9c9dd-d9c9-4b36-9c1b-e895cf1aa4be', // custom/pages/dashboard/capacity
  supportDashboard: '/app/14f9bb8d-6fab-4f75-8ca2-5a3670a6fb5e', // custom/pages/dashboard/support
  incomeStatement: '/app/1e4a7ea6-4858-441f-ae2e-f824bf276b27', // custom/pages/dashboard/income-statement
  secondIncomeStatement: '/app/aeb0c3ea-fbf4-435b-b2b4-cee679d26955', // custom/pages/dashboard/income-statement
  consultantIndicators: '/app/7c543d19-9a0b-4677-84cd-e4b84f7ff852', // custom/pages/dashboard/consultants
  managerIndicators: '/app/f6422f48-9e90-4d25-bc7a-deeef45060ab', // custom/pages/dashboard/managers
  connectionHistory: '/app/fd23c33b-a22e-4b0d-af9e-9b9ec9f9f1cb', // custom/pages/dashboard/connections

  // Administration
  externalSystems: '/app/7d29f128-285f-47a3-82f8-be6288f7a024', // pages/crud/external-system
  certificates: '/app/dca64b6e-04b6-4b9b-abd2-4927f3cc5343', // pages/crud/certificate
  organizationImport: '/app/48da55d3-1bf6-4d63-bf9c-eeb87b321bbb', // pages/crud/organization-import
  accessRoles: '/app/951f1e02-0dd2-4874-8b3b-11d9e9d6dfee', // pages/crud/access-role
  businessPartners: '/app/647ecf30-4e01-4708-a029-d173c6e99344', // pages/crud/business-partner
  partnerUsers: '/app/d1c765ae-f411-46e5-8c43-6f133ae9cb1f', // pages/crud/business-partner-user
  internalUsers: '/app/1ab86ff2-4950-4366-854c-3a750af6bc2a', // pages/crud/user
  userGroups: '/app/c072cbd7-1de7-429f-9e1f-c61d63cc3d77', // pages/crud/user-group
  approvers: '/app/166b107e-4d79-4f41-a4af-a75ff317b03b', // custom/pages/crud/approvers
  periodsSystem1: '/app/a21f8b22-89a1-4cb9-95bf-665165d53129', // custom/pages/crud/periods
  periodsSystem2: '/app/63744e9e-a7c2-4fd9-baac-143186fb9532', // custom/pages/crud/periods
};

/** The address without "/app/", as route tables need it. */
export const routePath = (address: string): string => address.slice('/app/'.length);

/** The route of a screen: `screenRoute(ADDRESS.help, () => import('./help.component').then((m) => m.HelpComponent))`. */
export const screenRoute = <Load>(address: string, loadComponent: Load) => ({
  path: routePath(address),
  loadComponent,
});
