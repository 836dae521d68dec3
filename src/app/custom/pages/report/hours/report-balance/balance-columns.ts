import { inject } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { Column, FieldOf } from '@shared/table/table-column';
import { twoDecimals } from '../resource-reports';

/** One line of a project's order, with its consultant. The backend sends the dates as formatted texts. */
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

/** A line with the colour of its mark, by which the search box finds it too. */
export type BalanceRow = BalanceLine & { colour: 'green' | 'red' };

export const BALANCE = 'REPORT.RESOURCE_MANAGEMENT.BALANCE_REPORT';

/** Adds the colour of the mark. It depends on the exact balance, so a line that shows "0,00" may still be green. */
export const withColour = (line: BalanceLine): BalanceRow => ({
  ...line,
  colour: Number(line.Balance) > 0 ? 'green' : 'red',
});

/** Each column with its minimum width in the wide layout and its exact width in the phone layout. */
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

/** The columns of both layouts. Only in the phone layout do headings sort, and does a tap on the mark explain it. */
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
