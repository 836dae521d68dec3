import { bare, filter } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { Screen } from '@core/screen/screen';
import { lookup, OptionList } from '@forms/option-list';

export interface Employee {
  Ad_User_ID: number;
  /** The code by which ticket reports know him. */
  S_User_ID: string;
  Name: string;
  /** "CS" for a consultant. */
  Tipo_Lider: string;
}

export const getDeliveryManager = (): Read<Employee[]> => ({ entity: 'EmployeeList' });
export const getEmployee = (manager: number | string): Read<Employee[]> => ({
  entity: 'EmployeeList',
  query: filter(bare('Filter_Supervisor_ID', manager)),
});

export const deliveryManagers = lookup(getDeliveryManager, { id: 'Ad_User_ID', text: 'Name' });

/** The delivery managers, and the consultants of the chosen one: load them with his id. */
export const managersAndConsultants = (screen: Screen) => ({
  managers: deliveryManagers(screen),
  consultants: new OptionList(screen, getEmployee, { id: 'S_User_ID', text: 'Name' }),
});
