import { inject } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { Column, FieldOf } from '@shared/table/table-column';
import { twoDecimals } from '../resource-reports';

/** One line of a project's order, with its consultant. The backend has written the dates already. */
export interface BalanceLine {
  DocEntry: number;
  LineNum: number;
  OrderDate: string;
  Customer: string;
  Project: string;
  Manager: string;
  ProjectType: string;
  Consultant: string;
  Speciality: string;
  AuthorizedAmount: number | null;
  AccomplishedAmount: number | null;
  Balance: number | null;
  StartingDate: string;
  EndingDate: string;
}

/** The search box finds a row by the colour of its mark, too. */
export type BalanceRow = BalanceLine & { colour: 'green' | 'red' };

export const BALANCE = 'REPORT.RESOURCE_MANAGEMENT.BALANCE_REPORT';

/** By the balance before rounding: one that reads "0,00" may still be green. */
export const withColour = (line: BalanceLine): BalanceRow => ({
  ...line,
  colour: Number(line.Balance) > 0 ? 'green' : 'red',
});

/** Each with its least width on a desk, and its exact width on a tablet. */
const lineColumns: readonly [Column<BalanceRow>, wide: number, phone: number][] = [
  [{ caption: `${BALANCE}.DOC_NUMBER`, field: 'DocEntry', type: 'number' }, 70, 65],
  [{ caption: `${BALANCE}.LINE`, field: 'LineNum', type: 'number' }, 70, 59],
  [{ caption: `${BALANCE}.ORDER_DATE`, field: 'OrderDate' }, 100, 125],
  [{ caption: `${BALANCE}.CUSTOMER`, field: 'Customer' }, 300, 390],
  [{ caption: `${BALANCE}.PROJECT`, field: 'Project' }, 300, 320],
  [{ caption: `${BALANCE}.PROJECT_MANAGER`, field: 'Manager' }, 230, 175],
  [{ caption: `${BALANCE}.PROJECT_TYPE`, field: 'ProjectType' }, 150, 175],
  [{ caption: `${BALANCE}.CONSULTANT`, field: 'Consultant' }, 270, 230],
  [{ caption: `${BALANCE}.SPECIALITY`, field: 'Speciality' }, 200, 175],
  [{ caption: `${BALANCE}.AUTHORIZED_AMOUNT`, ...twoDecimals<BalanceRow>('AuthorizedAmount') }, 100, 100],
  [{ caption: `${BALANCE}.ACCOMPLISHED_AMOUNT`, ...twoDecimals<BalanceRow>('AccomplishedAmount') }, 100, 100],
  [{ caption: `${BALANCE}.BALANCE`, ...twoDecimals<BalanceRow>('Balance') }, 80, 75],
  [{ caption: `${BALANCE}.STARTING_DATE`, field: 'StartingDate' }, 100, 95],
  [{ caption: `${BALANCE}.ENDING_DATE`, field: 'EndingDate' }, 100, 95],
];

export const searchedFields: readonly FieldOf<BalanceRow>[] = ['colour', ...lineColumns.map(([{ field }]) => field!)];

/** Headings sort only in the phone layout, where the mark also explains itself on a tap. */
export function injectBalanceColumns(): Record<'wide' | 'phone', readonly Column<BalanceRow>[]> {
  const texts = inject(TextsService);
  const message = ({ colour }: BalanceRow) =>
    texts.translateLabel(`${BALANCE}.${colour === 'green' ? 'CONSULTANT_HAS_BALANCE' : 'CONSULTANT_HASNT_BALANCE'}`);
  const status: Column<BalanceRow> = {
    caption: `${BALANCE}.STATUS`,
    class: 'checkbox-cell',
    text: (row) => ({ icon: `fas fa-circle ${row.colour}-icon`, title: message(row) }),
  };
  return {
    wide: [
      { ...status, width: 70 },
      ...lineColumns.map(([column, width]) => ({ ...column, width, sortBy: false as const })),
    ],
    phone: [
      { ...status, width: 65, sortKey: 'status', help: (row) => ({ text: message(row), side: 'right' }) },
      ...lineColumns.map(([column, , width]) => ({ ...column, width })),
    ],
  };
}
