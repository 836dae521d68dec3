import { bare, filter } from '@core/backend/query';
import { Screen } from '@core/screen/screen';
import { OptionList } from '@forms/option-list';
import { Read } from '@core/backend/read';

export interface Employee {
  Ad_User_ID: number;
  /** The code by which ticket reports know him. */
  S_User_ID: string;
  Name: string;
  /** "CS" for a consultant. */
  Tipo_Lider: string;
}

export const getDeliveryManager = (): Read => ({ entity: 'EmployeeList' });
export const getEmployee = (manager: number | string): Read => ({
  entity: 'EmployeeList',
  query: filter(bare('Filter_Supervisor_ID', manager)),
});

/** The delivery managers, and the consultants of the chosen one: load them with his id. */
export const managersAndConsultants = (screen: Screen) => ({
  managers: new OptionList<Employee>(screen, getDeliveryManager, { id: 'Ad_User_ID', text: 'Name' }).load(),
  consultants: new OptionList<Employee, [number | string]>(screen, getEmployee, { id: 'S_User_ID', text: 'Name' }),
});
