/*
 * Makes up sample connections for the people who may sign in and serves them in two ways: as plain
 * rows to their owner, and grouped by person to leaders. The second way stores nothing of its own
 * but reads the rows of the first, so a newly created connection appears in both.
 */
import { ADDRESS, type Area, clock, leaders, people, personById, type Row, t } from '../../area';

const places = [
  { city: 'São Paulo', latitude: -23.55, longitude: -46.63 },
  { city: 'Bogotá', latitude: 4.71, longitude: -74.07 },
  { city: 'Porto Alegre', latitude: -30.03, longitude: -51.22 },
  { city: 'Medellín', latitude: 6.24, longitude: -75.58 },
];

/**
 * An id that belongs to nobody gives undefined instead of an error.
 */
const loginOf = (id: unknown) => personById(id)?.login;

/** From where and with which device people have connected. */
export const area: Area = {
  zv: {
    ZVX_ConnectionHistory: {
      key: 'ZVX_ConnectionHistory_ID',
      own: 'AD_User_ID',
      rows: ({ many, pick, int, money, happened }) =>
        people
          .filter(({ may }) => may)
          .flatMap((person) =>
            many(12, (i) => {
              // Picked once per entry, so that the city in the address and the coordinates agree.
              // The id leaves room for 100 entries per person: 1000203 starts at 100020300.
              const place = pick(places);
              return {
                ZVX_ConnectionHistory_ID: person.id * 100 + i,
                AD_User_ID: person.id,
                ZVX_IP: `192.0.2.${int(1, 254)}`,
                ZVX_IPLocation: `${int(1, 900)} Main Street${i % 5 ? '' : ' <back entrance>'}, ${place.city}`,
                ZVX_DeviceType: pick(['C', 'S', 'T']),
                ZVX_Latitude: String(place.latitude + money(0, 0.05)),
                ZVX_Longitude: String(place.longitude + money(0, 0.05)),
                ZVX_IsApp: pick(['Y', 'N']),
                ZVX_Accuracy: i % 4 === 3 ? 0 : int(5, 4000),
                Created: happened(i, int(7, 20)),
              };
            }),
          ),
      create: { run: (_, save) => save({ Created: clock() }) },
    },

    UserHistoricService: {
      read: leaders,
      params: {
        // Goes from the row's user to his manager and compares that login, so it keeps the
        // connections of a manager's direct reports.
        Manager: (row, login) => loginOf(personById(row['AD_User_ID'])?.manager) === login,
        Subordinate: (row, login) => loginOf(row['AD_User_ID']) === login,
      },
      list: (_, { store }) => store.rows('ZVX_ConnectionHistory'),
      // Grouping starts from people, so the users come in that order, and those without a matching
      // row are dropped. The result is a single object with all users in it.
      value: ({ rows }) => {
        const users = people.map(({ id, name }) => ({
          Name: name,
          Positions: rows.filter((row: Row) => row['AD_User_ID'] === id),
        }));
        return [{ Users: users.filter(({ Positions }) => Positions.length) }];
      },
    },
  },
  menu: [
    {
      folder: 'Dashboards',
      title: t('Connection history', 'Histórico de conexões', 'Historial de conexiones'),
      route: ADDRESS.connectionHistory,
      icon: 'fas fa-map-marked-alt',
      roles: leaders,
      place: 9,
    },
  ],
};
