import { bare, filter } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { Screen } from '@core/screen/screen';
import { SelectField } from '@forms/field';
import { lookup, OptionList } from '@forms/option-list';

export interface Employee {
  Ad_User_ID: number;
  /** The person's code in ticket reports. */
  S_User_ID: string;
  Name: string;
  /** Type of employee; "CS" means consultant. */
  Tipo_Lider: string;
}

export const getDeliveryManager = (): Read<Employee[]> => ({ entity: 'EmployeeList' });
const getEmployee = (manager: number | string): Read<Employee[]> => ({
  entity: 'EmployeeList',
  query: filter(bare('Filter_Supervisor_ID', manager)),
});

export const deliveryManagers = lookup(getDeliveryManager, { id: 'Ad_User_ID', text: 'Name' });

/** A delivery manager and optionally one of his consultants. After returning from a ticket, only their ids are known. */
export interface Team {
  manager: Partial<Employee> | null;
  consultant: Partial<Employee> | null;
}

export const noTeam: Team = { manager: null, consultant: null };

/** The person whose tickets are shown: the consultant if one is chosen, otherwise the manager. */
export const person = ({ manager, consultant }: Team) => consultant ?? manager;

interface StoredTeam {
  Type_S_User?: string;
  S_User_ID?: string;
  DM?: number;
}

export function teamOf({ Type_S_User: Tipo_Lider, S_User_ID, DM: Ad_User_ID }: StoredTeam): Team {
  const who = S_User_ID ? { S_User_ID, Tipo_Lider } : {};
  const isConsultant = Tipo_Lider === 'CS';
  return {
    manager: Ad_User_ID ? { Ad_User_ID, ...(isConsultant ? {} : who) } : null,
    consultant: isConsultant ? who : null,
  };
}

/** Stores a team as part of a search, for returning from a ticket. */
export const storedTeam = {
  Type_S_User: { write: (form: Team) => person(form)?.Tipo_Lider, read: (_: unknown, all: StoredTeam) => teamOf(all) },
  S_User_ID: { write: (form: Team) => person(form)?.S_User_ID },
  DM: { write: ({ manager }: Team) => manager?.Ad_User_ID ?? null },
};

type TeamTexts = 'DASHBOARD.OUTSOURCING.DASHBOARD' | 'REPORT.OUTSOURCING.TICKET_STATUS' | 'REPORT.OUTSOURCING.QAT';

/** Fields for a manager and his consultant, with the captions of the given screen. */
export function teamFields(screen: Screen, texts: TeamTexts) {
  const managers = deliveryManagers(screen);
  const consultants = new OptionList(screen, getEmployee, { id: 'S_User_ID', text: 'Name' });
  const loadLists = ({ manager }: Team) => consultants.loadFor(manager?.Ad_User_ID);
  const select = { kind: 'native', holdsRow: true } as const;
  return {
    loadLists,
    manager: {
      ...select,
      of: 'manager',
      id: 'manager',
      label: `${texts}.DELIVERY_MANAGER`,
      options: managers,
      changed: (form) => {
        loadLists(form);
        return { consultant: null };
      },
    } satisfies SelectField<Team>,
    consultant: {
      ...select,
      of: 'consultant',
      id: 'consultant',
      label: `${texts}.CONSULTANT`,
      options: consultants,
      locked: ({ manager }) => !manager,
    } satisfies SelectField<Team>,
    /** Completes the manager for a search. After returning from a ticket only his id is known, and the list has the rest. */
    asked: <F extends Team>(form: F): F => ({
      ...form,
      manager: managers.find(form.manager?.Ad_User_ID) ?? form.manager,
    }),
  };
}
