/**
 * The address of every screen, for routes, links, the stand-in backend and the browser tests. The backend's menu names them
 * with "/#" in front, so they cannot change. This file imports nothing: code outside the browser reads it too.
 */
export const ADDRESS = {
  // Around the screens
  home: '/app/6e1962e3-cf80-4e52-99b4-58f6314b2138',
  reload: '/app/5a716308-9d3b-4711-9608-87fa1d343925',
  profile: '/app/527927ef-52de-435a-bc97-43557047764d',
  resume: '/app/90f08f61-2b1d-40b8-ba9b-e5fb5374ab74',
  help: '/app/b44eb915-1e03-49c5-bbb4-02d0d54e8433',
  feedback: '/app/b92c83f3-8e0c-4f9b-97b7-2ac9935fac5b',
  about: '/app/b2867e76-75d4-409a-bd2e-37b0ef0b33fe',
  maintenance: '/app/2c7cb8c6-2cc0-4460-97c2-f43467e96c76',

  // Tickets
  ticketCreate: '/app/bd230223-b087-44a5-9770-8e17f1e33b59',
  ticketDisplay: '/app/96edd170-e77c-47ad-b2c4-daaa9c17d8d3',
  ticketChange: '/app/f17ff0d6-9105-44a9-80cf-13da41556773',
  brisvaleTicketCreate: '/app/bf5a925f-2a76-4a8e-9d4a-56678ac0866b',
  brisvaleTicketDisplay: '/app/db2c7e87-3b26-4751-b06b-baa1021c0fcb',
  brisvaleTicketChange: '/app/4b92dce5-ec80-4a92-9561-be447b2bf433',

  // Requests and other documents
  requestCreate: '/app/07a72000-3ccb-4a5a-b1ea-92459bcc986d',
  requestChange: '/app/bca83a8e-ecb8-49a5-a090-d8a20fe82e5d',
  requestDisplay: '/app/3dc758b4-f9c9-4876-82ed-779c15c1460f',
  inbox: '/app/c2087645-b9f6-4c41-84da-c1a87ca3f7c8',
  programmeJoining: '/app/c5ce0c38-cab7-4f44-ae03-a394abbb4fad',
  budgetImport: '/app/cb5597bd-0f20-4870-81a9-e5184c87d1f8',
  welcomeLetter: '/app/b4fe9f48-2961-4a5f-85d2-f614810e561c',
  hoursClosure: '/app/9dac0c3b-59e8-4698-ad19-ccc841c169ed',
  paymentClosure: '/app/07431324-5534-49a4-aa8c-0654afd0ee36',
  organizationalStructure: '/app/64a3050b-12d7-42ee-9a8f-ae2834da0754',

  // Reports on tickets
  aging: '/app/e50fa064-46a2-4aaf-a786-6648838297fb',
  ticketsStatus: '/app/d1b5bc83-1562-4dee-84f3-73d6fb9beaee',
  ratings: '/app/0ad37e4a-acca-4fb2-9d4b-c0e62f197393',
  brisvaleRatings: '/app/37212356-3570-4846-9e79-81ddbbd09a30',
  brisvaleKpis: '/app/49bbd2c3-3fb2-4e43-a388-1e081826d8b8',
  consolidatedTickets: '/app/9867e06e-b5af-4f91-a4f0-d14020adb033',
  qat: '/app/0b7aa2d1-31d7-48b5-bf82-4b7d7e4252eb',
  notesAudit: '/app/3d77ed33-ab55-457c-83cb-bce1fbb87f5e',
  costBilled: '/app/b943d0ac-18c2-45f1-a66a-9b440e6e1076',
  metricCalculator: '/app/8d7702aa-6fbc-4f4d-a012-0f3755fbc8a4',

  // Reports on contracts
  contractSupplements: '/app/b93fa65b-4458-45c9-9b1d-3030ce6994e5',
  outsourcingContracts: '/app/03fe5b3a-8b33-4c56-be95-75422ffcda23',
  managerMeetings: '/app/1969061b-28d1-41c7-8ca8-fedff2e6fa3d',
  teamMeetings: '/app/47f66425-89f8-46f1-b098-517ec2831e1f',
  monthlyClosure: '/app/0ff2ae29-6568-481b-8868-04c3208968ec',
  hoursConsumption: '/app/f9d93d6e-a9ee-4f01-a841-40ac4d0fba1a',
  contractBankHours: '/app/f81325cd-f275-4c0c-831d-eb87ccf4c43c',

  // Reports on hours
  appointmentDetails: '/app/2daf60ac-2d81-4930-8cb7-955e71986a46',
  projectBalance: '/app/09324d37-a427-402e-b322-1c254f38a7fa',
  timeTracking: '/app/c568936d-1467-4a86-adb8-26ba20b029f9',
  thirdPartnerPayment: '/app/69ee6566-b243-48d2-bfb1-9bad7f1f1ca3',
  apportionment: '/app/a6d20797-cddb-43f1-8ce8-6395a33ed8e8',

  // Reports on people
  employees: '/app/15d6613c-bcac-4324-b92d-8a731e3e476f',
  employeeBankHours: '/app/be57e641-6088-4042-8526-827a1270f29b',
  certifications: '/app/53e72d8e-6730-4190-a5df-ad99a1d3ece7',
  benefits: '/app/e03a4475-87ab-48c0-ad37-faec98442572',
  timeClock: '/app/88e2fc98-6651-4103-a5f4-daa8facebd86',
  resumes: '/app/d5d45aee-7ad1-409d-959f-98aca154072f',
  timesheetAdjustments: '/app/bcd6d4e1-dfe3-417c-bd3c-636b4b24f0e6',

  // Reports on finance
  accountsReceivable: '/app/2fe7879c-a9cf-43ed-b3c9-d3fa1311d6bc',
  invoices: '/app/daf3260b-1141-43de-af18-4945849f9190',
  pendingBilling: '/app/b4a15f6d-9a79-4ddf-9934-a291be6f2f14',
  dailyReimbursements: '/app/13c99715-9853-4d01-a06c-3d2a6def96bf',

  // Reports on sales
  salesOrders: '/app/4a15aab4-4418-4efa-a97e-8810d495d0da',
  quotations: '/app/49c1d948-8ea0-4bf5-be11-740c54a07fa5',
  salesGoals: '/app/e07b73f2-b4a7-46f8-92ce-bc0ca3afd939',
  goalImport: '/app/32c4ae4b-d486-437e-a5d2-ed0ceb925fc4',
  customers: '/app/cba50423-5024-4ba7-a449-fd8d9788ca07',
  customerPoints: '/app/31e3a14b-c19e-40d9-be42-911bc3d6a865',
  representativePoints: '/app/241bb5c2-4507-4d00-b9a3-ea753269c955',

  // Dashboards
  webStoreMonitor: '/app/a111ad6b-51d6-4012-9bae-15e205f706b9',
  taxMonitor: '/app/f9dab64b-a416-4e66-a6c7-aeae32d5a02b',
  salesDashboard: '/app/b08672cc-3b94-44d7-8c97-c0e75928c647',
  costDashboard: '/app/5768aa20-393b-4e00-a8f5-0f136c6ed68d',
  capacityDemand: '/app/e7a9c9dd-d9c9-4b36-9c1b-e895cf1aa4be',
  supportDashboard: '/app/14f9bb8d-6fab-4f75-8ca2-5a3670a6fb5e',
  incomeStatement: '/app/1e4a7ea6-4858-441f-ae2e-f824bf276b27',
  secondIncomeStatement: '/app/aeb0c3ea-fbf4-435b-b2b4-cee679d26955',
  consultantIndicators: '/app/7c543d19-9a0b-4677-84cd-e4b84f7ff852',
  managerIndicators: '/app/f6422f48-9e90-4d25-bc7a-deeef45060ab',
  connectionHistory: '/app/fd23c33b-a22e-4b0d-af9e-9b9ec9f9f1cb',

  // Administration
  externalSystems: '/app/7d29f128-285f-47a3-82f8-be6288f7a024',
  certificates: '/app/dca64b6e-04b6-4b9b-abd2-4927f3cc5343',
  organizationImport: '/app/48da55d3-1bf6-4d63-bf9c-eeb87b321bbb',
  accessRoles: '/app/951f1e02-0dd2-4874-8b3b-11d9e9d6dfee',
  businessPartners: '/app/647ecf30-4e01-4708-a029-d173c6e99344',
  partnerUsers: '/app/d1c765ae-f411-46e5-8c43-6f133ae9cb1f',
  internalUsers: '/app/1ab86ff2-4950-4366-854c-3a750af6bc2a',
  userGroups: '/app/c072cbd7-1de7-429f-9e1f-c61d63cc3d77',
  approvers: '/app/166b107e-4d79-4f41-a4af-a75ff317b03b',
  periodsSystem1: '/app/a21f8b22-89a1-4cb9-95bf-665165d53129',
  periodsSystem2: '/app/63744e9e-a7c2-4fd9-baac-143186fb9532',
};

/** An address without "/app/", as a route table names it. */
export const routePath = (address: string): string => address.slice('/app/'.length);
