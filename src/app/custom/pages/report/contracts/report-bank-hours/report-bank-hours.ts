/*
 * Describes the report on a contract's bank of hours: the form, the statement with one row per
 * bank entry, the summary above it and the detail of an entry. A search asks for the banks of the
 * chosen contract and shows the entries of the first one. Opening an entry leads to its movements
 * if it has any. The helpers `month` and `hours` give the tables the same formats, and a contract
 * left in the session by another screen fills the form.
 */
import { session } from '@core/storage/storage';
import { TextsService } from '@core/texts/texts.service';
import { Detail } from '@lists/columns';
import { Define } from '@lists/list';
import { Contract, ownContracts } from '@lookups/ticket-lists';
import { Caption, Column, FieldOf } from '@shared/table/table-column';
import { FigureSettings } from '@shared/table/table-settings';
import { contractField } from '../contract-lists';
import {
  Bank,
  BankEntry,
  convertToNumber,
  getBankHours,
  getTotalMovementHours,
  monthOf,
  Movement,
  threeDecimals,
} from './bank';

const BANK = 'REPORT.OUTSOURCING.BANK_HOURS';

const month = <R>(caption: Caption, field: FieldOf<R>): Column<R> => ({
  caption,
  field,
  type: 'date',
  // The cast is needed because FieldOf admits every field of a row. Use this helper for fields
  // that hold a date string or null.
  text: (row) => monthOf(row[field] as string | null),
});

/**
 * Keeps the figure as the column's value and shows it with three decimals, so "1234,5" appears as
 * "1234.500". Text that isn't a number is shown as it is.
 */
const hours = <R>(caption: Caption, value: (row: R) => number | string | null): Column<R> => ({
  caption,
  value,
  type: 'number',
  text: (row) => threeDecimals(value(row)),
});

/**
 * These two columns are shared by the statement and the detail of an entry, so a change affects
 * both.
 */
const balance = hours<BankEntry>(`${BANK}.HOURS_BALANCE`, (entry) => entry.Qty_Original_Hour);
const expired: Column<BankEntry> = { caption: `${BANK}.EXPIRED_HOURS`, field: 'Expired_Hours', type: 'number' };

export const bankHours: Define<{ contract: Contract | null }, BankEntry, Bank[]> = (list) => {
  const { screen } = list;
  // Another screen may have stored a contract that is to be shown here at once.
  const showHandedOver = (contracts: readonly Contract[]) => {
    // Runs with the loaded contracts, so a stored contract is accepted only if it is among them.
    // Otherwise the form and the stored value stay as they are.
    const contract = contracts.find(({ Contract_ID }) => Contract_ID === session.get('bankHourContract'));
    if (!contract) return;
    // Removed once it is used, so that a later visit doesn't pick up the same contract again. The
    // form must hold the contract before the panel begins.
    session.remove('bankHourContract');
    list.form.set({ contract });
    list.panel.begin();
  };
  return {
    panel: 'open',
    start: { contract: null },
    fields: [{ ...contractField(ownContracts(screen, { loaded: showHandedOver })), holdsRow: true, required: true }],
    ready: ({ contract }) => !!contract,
    searchWhileLoading: true,
    runs: 'on search',
    // The assertion relies on `ready` and on the required field, which demand a contract.
    request: ({ contract }) => getBankHours(contract!.Contract_ID),
    // Takes the first bank of the answer. If there is none, the result is undefined; a bank
    // without entries may give null.
    rows: ([bank]) => bank?.Hour_Bank,
    columns: [
      month(`${BANK}.REFERENCE_MONTH`, 'Reference_Month'),
      month(`${BANK}.EXPIRATION`, 'Expiration_Period'),
      balance,
      hours<BankEntry>(`${BANK}.CONSUMPTION`, getTotalMovementHours),
      expired,
    ],
    naturalOrder: true,
    pages: false,
    search: false,
    // An entry without movements isn't opened; a message appears instead. Clearing the screen
    // first removes the message of an earlier click.
    open: (entry) => {
      screen.clear();
      if (entry.Hour_Bank_Movement?.length) {
        list.opened.set(entry);
        // When the user returns to the statement, its rows have the backend's order again.
        list.table.order.set(null);
      } else screen.tell('info', `${BANK}.NO_MOVEMENTS`);
    },
  };
};

/**
 * Expects a bank and its contract merged into one row, because the title comes from the contract
 * and the figures from the bank.
 */
export const summaryTable = (texts: TextsService): FigureSettings<Bank & Contract> => ({
  columns: [
    { caption: `${BANK}.CONTRACT`, field: 'Title' },
    hours<Bank & Contract>(`${BANK}.BASELINE`, (bank) => bank.Baseline),
    // These two words are the same in every language.
    { caption: `${BANK}.CONTRACT_TYPE`, text: (bank) => (bank.Contract_Unit_Type === 'H' ? 'Horas' : 'Ticket') },
    {
      caption: `${BANK}.BANK_VALIDITY`,
      // A missing number of days leaves just the word for days, instead of "null" in front of it.
      text: (bank) => `${bank.Bank_Hour_Expiration_Days ?? ''} ${texts.translateLabel(`${BANK}.DAYS`)}`,
    },
    hours<Bank & Contract>(`${BANK}.LIMIT`, (bank) => bank.Bank_Hour_Limit),
    { caption: `${BANK}.AVAILABLE_HOURS`, type: 'number', value: (bank) => convertToNumber(bank.Available_Hours) },
  ],
});

export const entryDetail = (texts: TextsService): Detail<BankEntry> => ({
  title: (entry) => `${texts.translateLabel(`${BANK}.EXPIRING`)}: ${monthOf(entry.Expiration_Period)}`,
  abreast: true,
  groups: [
    { caption: `${BANK}.DETAILS`, fields: [balance, expired] },
    {
      caption: `${BANK}.MOVEMENT_STATEMENT`,
      fields: [hours<BankEntry>(`${BANK}.TOTAL`, getTotalMovementHours)],
      template: 'movements',
    },
  ],
});

export const movementTable: FigureSettings<Movement> = {
  columns: [
    month(`${BANK}.PERIOD`, 'Period'),
    {
      caption: `${BANK}.CONSUMED_HOURS`,
      type: 'number',
      // Turns "2,5" into 2.5, so that the column gets a number where the backend sent a string.
      value: (movement) => convertToNumber(movement.Qty_Movement_Hour),
    },
  ],
};
