/*
 * Supplies the welcome kit, its rows of environments and users, and a service that writes a
 * welcome letter as a PDF. Both kinds of row belong to a kit and share the same link back to it.
 * The letter does not depend on a kit: it is made on request from the data of an employee. Its
 * service and its menu entry both name leaders, and the two should change together, or people
 * would see an entry that they cannot use.
 */
import {
  ADDRESS,
  type Area,
  employeeById,
  type Entity,
  ignored,
  leaders,
  notFound,
  phrase,
  reference,
  t,
  users,
} from '../../../area';
import { pdfFile } from '../../../files';
import { summaryOf } from '../samples';
import { documentEntity, rowsEntity } from './document';

const links: Entity['links'] = {
  // The number is derived from the id, so kit 5 is WK-5, and it comes after the spread to win over
  // a stored DocumentNo. If the kit is not found, the spread adds nothing and only the number
  // remains.
  ZVX_WelcomeKit_ID_Ex: ({ ZVX_WelcomeKit_ID: id }, { store }) => ({
    ...store.rows('ZVX_WelcomeKit').find(({ ZVX_WelcomeKit_ID }) => ZVX_WelcomeKit_ID === id),
    DocumentNo: `WK-${id}`,
  }),
};

/** What a new colleague gets: access to the systems, and a letter. */
export const area: Area = {
  zv: {
    ZVX_WelcomeKit: documentEntity({
      table: 'ZVX_WelcomeKit',
      workflow: true,
      sample: (sample) => ({
        Description: summaryOf(sample),
        DocAction: 'N',
        Processed: false,
        ProcessedOn: 0,
        Processing: false,
      }),
      required: ['C_DocType_ID', 'Description', 'DocStatus'],
    }),
    ZVX_WelcomeKitEnv: rowsEntity({
      entity: 'ZVX_WelcomeKitEnv',
      of: 'ZVX_WelcomeKit',
      // Each kit gets the same two environments, D and Q, with at telling them apart: D has system
      // number 0 and D01, Q has 1 and Q01. The reference list below also names P, which no sample
      // uses.
      sample: () =>
        ['D', 'Q'].map((code, at) => ({
          ZVX_Environment: code,
          IP_Address: `192.0.2.${10 + at}`,
          Host: `${at ? 'test' : 'dev'}.example.com`,
          ZVX_SysNo: at,
          ZVX_SysID: `${code}01`,
          ZVX_SAPRouter: '/H/router.example.com',
          ClientValue: '100',
          UserName: 'support',
          Password: 'never told',
          ZVX_AbapKey: at ? '' : '12345678901234567890',
        })),
      required: ['ZVX_Environment', 'IP_Address', 'ZVX_SysID', 'ClientValue', 'UserName', 'Password'],
      secret: 'Password',
      links,
    }),
    ZVX_WelcomeKitUser: rowsEntity({
      entity: 'ZVX_WelcomeKitUser',
      of: 'ZVX_WelcomeKit',
      // Each kit takes the next two users: nth 0 gets those at 20 and 21, nth 1 those at 22 and
      // 23. Past the end of users the slice is shorter or empty, and so is the list of rows.
      sample: ({ nth }) =>
        users.slice(20 + nth * 2, 22 + nth * 2).map(({ name, email, position }, at) => ({
          Name: name,
          EMail: email,
          Phone: `(11) 5550-020${at}`,
          Phone2: `(11) 95550-020${at}`,
          Position: position.name,
          ZVX_IsAccessPortal: true,
          ZVX_IsAccessSolman: at === 0,
        })),
      required: ['Name', 'EMail', 'Phone', 'Phone2', 'Position'],
      links,
    }),
    GenerateWelcomePdfService: {
      read: leaders,
      params: { EmpId: ignored, FileType: ignored },
      list: (_, { named, language }) => {
        const employee = employeeById(named['EmpId']?.[0]);
        // This has to come before the lines, which read the employee's name, login and e-mail.
        if (!employee) throw notFound(t('This employee', 'Este colaborador', 'Este empleado'));
        const lines = [
          phrase`${t('Welcome', 'Boas-vindas', 'Le damos la bienvenida')}, ${employee.name}!`,
          t('We are glad to have you with us.', 'Que bom ter você conosco.', 'Nos alegra contar con usted.'),
          `Login: ${employee.login}`,
          `E-mail: ${employee.email}`,
        ];
        // The lines mix plain strings with texts in three languages, and nothing above picks one,
        // so the language goes along to pdfFile. The service answers with a list that holds this
        // single file.
        return [pdfFile(`welcome-${employee.login}`, lines, language)];
      },
    },
  },
  adds: {
    CReferenceLists: reference('ZVX_WelcomeKitEnv', 'ZVX_Environment', {
      D: t('Development', 'Desenvolvimento', 'Desarrollo'),
      Q: t('Test', 'Homologação', 'Pruebas'),
      P: t('Production', 'Produção', 'Producción'),
    }),
  },
  menu: [
    {
      folder: 'Requests',
      title: t('Welcome letter', 'Carta de boas-vindas', 'Carta de bienvenida'),
      route: ADDRESS.welcomeLetter,
      icon: 'fas fa-envelope-open-text',
      roles: leaders,
      place: 1,
    },
  ],
};
