import { type Area, businessUnits, people, type Row, staff, t, type Texts } from '../../area';

const named = (key: string, names: (string | Texts)[]): Row[] =>
  names.map((Name, index) => ({ [key]: 1000000 + index, Value: `${index + 1}0`, Name, IsActive: true }));

const organizations = named('AD_Org_ID', [
  'ZV São Paulo',
  'ZV Bogotá',
  'ZV Porto Alegre',
  'Brisvale Services & Support',
]);
const departments = named('ZV_Department_ID', [
  t('Application support', 'Suporte a aplicações', 'Soporte de aplicaciones'),
  t('Projects "Phase 2"', 'Projetos "Fase 2"', 'Proyectos "Fase 2"'),
  t('Infrastructure & networks', 'Infraestrutura & redes', 'Infraestructura & redes'),
  t('Finance', 'Finanças', 'Finanzas'),
  t('People', 'Pessoas', 'Personas'),
]);

/** The firm's structure, which many forms and filters offer. Other areas refer to these rows. */
export const area: Area = {
  zv: {
    /** Everybody who works for the firm: the sample users and their colleagues. */
    AD_User: {
      key: 'AD_User_ID',
      rows: ({ many, personName, pick, chance }) => {
        const employee = (id: number, name: string, login: string, supervisor: number | null) => ({
          AD_User_ID: id,
          Name: name,
          Description: name,
          Value: login,
          EMail: `${login}@zv.example.com`,
          AD_Org_ID: pick(organizations)['AD_Org_ID'],
          ZV_Department_ID: pick(departments)['ZV_Department_ID'],
          ZV_BusinessUnit_ID: pick(businessUnits).id,
          Supervisor_ID: supervisor,
          IsActive: true,
        });
        const known = people.filter(({ roles }) => roles.some((role) => staff.includes(role)));
        return [
          ...known.map(({ id, name, login, manager }) => employee(id, name, login, manager)),
          ...many(80, (i) => ({
            ...employee(1000300 + i, personName(), `employee${i + 1}`, pick([1000203, 1000203, 1000206])),
            IsActive: !chance(0.1),
          })),
        ];
      },
    },
    Supervisor: {
      key: 'ID',
      rows: ({ rows }) => {
        const employees = rows('AD_User');
        const leads = (id: number) => employees.some((row) => row['Supervisor_ID'] === id);
        return employees
          .filter((row) => leads(row['AD_User_ID']))
          .map((row) => ({ ID: row['AD_User_ID'], Name: row['Name'] }));
      },
    },

    AD_Org: {
      key: 'AD_Org_ID',
      rows: organizations.map((row) => ({ ...row, IsSummary: false, AD_Client_ID: 1000000 })),
    },
    ZV_Department: { key: 'ZV_Department_ID', rows: departments },
    ZV_BusinessUnit: {
      key: 'ZV_BusinessUnit_ID',
      rows: businessUnits.map(({ id, code, name }) => ({
        ZV_BusinessUnit_ID: id,
        Value: code,
        Name: name,
        AD_Client_ID: 1000000,
        IsActive: true,
      })),
    },
    FilterBusinessUnitsService: {
      params: { OnlyConsultants: () => true, ValidateByRole: () => true },
      rows: businessUnits.map(({ code, name }) => ({ Value: code, Name: name })),
    },
  },
};
