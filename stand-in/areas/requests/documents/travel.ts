/*
 * Supplies travel requests and the two lists that their form needs: the active users with their
 * supervisors, and the projects for which somebody can travel. Everything hangs on projectsOf,
 * which makes projects up from managers and contracts instead of reading them from a store. The
 * samples take their first project from it and UserProject serves the same list, so a sample's
 * order number is one that the form also offers to its author.
 */
import {
  type Area,
  contracts,
  employeeById,
  ignored,
  managers,
  personById,
  type Row,
  staff,
  users,
} from '../../../area';
import { summaryOf } from '../samples';
import { documentEntity, personIn } from './document';

/**
 * Counts inactive people too: a manager whose only report has left still supervises.
 */
const supervises = (id: number) => users.some(({ manager }) => manager === id);

/**
 * The projects for which somebody can travel. Supervisors have several with different managers, everybody else has one of his
 * supervisor's.
 */
function projectsOf(id: number): Row[] {
  // Somebody who is not an employee has no projects, and the caller gets an empty list instead of
  // an error.
  const traveller = employeeById(id);
  if (!traveller) return [];
  // The index runs over the leads: the second project, at 1, takes contract 2, a name ending in
  // 2002 and order 1002002, and is the only one not charged to the customer. With three leads,
  // contracts needs at least five entries.
  const leads = supervises(id) ? managers.slice(0, 3).map((manager) => manager.id) : [traveller.manager];
  return leads.map((ZV_Manager_ID, at) => ({
    Project_Name: `${contracts[at * 2].partner.name} ${2001 + at}`,
    AD_Org_ID: traveller.organization.id,
    AD_Org_Name: traveller.organization.name,
    ZV_BusinessUnit_ID: traveller.unit.id,
    ZV_BusinessUnitName: traveller.unit.name,
    ZV_Manager_ID,
    ZV_ChargeCustomer: at !== 1,
    C_Order_ID: 1002001 + at,
  }));
}

export const area: Area = {
  zv: {
    ZV_Logistic: documentEntity({
      table: 'ZV_Logistic',
      workflow: true,
      // Day numbers count forward from departure. A trip in state IP or DR leaves 20 days from now
      // and returns on day 3, 23 days from now; a decided one of age 40 left 30 days ago and
      // returned 27 days ago. DateTo is first set to midnight and then rewritten to 23:59:59, so
      // that the last day belongs to the trip.
      sample: (sample, { daysAgo }) => {
        const { author, age, nth, state } = sample;
        // The author has to be an employee; otherwise the list is empty and reading the project's
        // fields below throws.
        const [project] = projectsOf(author);
        // Trips that nobody has approved yet are still to come.
        const on = (day: number, hour: number) => daysAgo((['IP', 'DR'].includes(state) ? -20 : age - 10) - day, hour);
        // Only the sample with nth 0 has a hotel, a rented car and a road trip. For the others
        // ifAll puts null in the dates and places, in step with the flags that are false.
        const all = nth === 0;
        const ifAll = <T>(value: T) => (all ? value : null);
        return {
          AD_User_ID: author,
          AD_Org_ID: project['AD_Org_ID'],
          ZV_BusinessUnit_ID: project['ZV_BusinessUnit_ID'],
          ZV_Manager_ID: personById(author)!.manager,
          ProjectName: project['Project_Name'],
          C_Order_ID: project['C_Order_ID'],
          Comments: summaryOf(sample),
          DateFrom: on(0, 0),
          DateTo: on(3, 0).replace('00:00:00', '23:59:59'),
          // The author has changed this by hand, so it differs from the project's own value.
          ZV_ChargeCustomer: false,
          ZV_IsAirlineTicket: true,
          ZV_OutwardFlight: on(0, 7.5),
          ZV_OutwardTrip: 'São Paulo – Porto Alegre',
          ZV_ReturnFlight: on(3, 19),
          ZV_ReturnTrip: 'Porto Alegre – São Paulo',
          ZV_IsBaggageDispatch: all,
          ZV_IsAccommodation: all,
          ZV_CheckIn: ifAll(on(0, 14)),
          ZV_CheckOut: ifAll(on(3, 11)),
          ZV_AccommodationLocation: ifAll('Centro Histórico'),
          ZV_IsRentCar: all,
          ZV_RentCarCheckIn: ifAll(on(0, 10)),
          ZV_RentCarCheckOut: ifAll(on(3, 17)),
          ZV_RentCarPickUp: ifAll('Aeroporto, Terminal 1'),
          ZV_RentCarReturn: ifAll('Aeroporto, Terminal 2'),
          ZV_IsRoadTicket: all,
          ZV_OutwardRoadDate: ifAll(on(1, 6)),
          ZV_OutwardRoadTrip: ifAll('Porto Alegre – Pelotas'),
          ZV_ReturnRoadDate: ifAll(on(1, 20)),
          ZV_ReturnRoadTrip: ifAll('Pelotas – Porto Alegre'),
        };
      },
      required: [
        'AD_User_ID',
        'AD_Org_ID',
        'ZV_BusinessUnit_ID',
        'ZV_Manager_ID',
        'C_Order_ID',
        'DateFrom',
        'DateTo',
        'DocStatus',
      ],
      links: {
        ZV_BusinessUnit_ID_Ex: 'ZV_BusinessUnit',
        AD_Org_ID_Ex: 'AD_Org',
        AD_User_ID_Ex: personIn('AD_User_ID'),
        ZV_Manager_ID_Ex: personIn('ZV_Manager_ID'),
      },
    }),
    User: {
      read: staff,
      rows: () =>
        users
          .filter(({ active }) => active)
          .map(({ id, name, manager }) => ({
            ID: id,
            Name: name,
            Supervisor_ID: manager,
            Is_Supervisor: supervises(id) ? 'Y' : 'N',
          })),
    },
    UserProject: {
      read: staff,
      params: { AD_User_ID: ignored },
      // The conversion to a number matters: supervises compares ids with ===, so a text would
      // match nobody and a supervisor would get a single project.
      list: (_, { named }) => projectsOf(Number(named['AD_User_ID']?.[0])),
    },
  },
};
