/** One box of the alert panel; `msg` is markup that is shown through the sanitiser. */
export interface AlertEntry {
  type: 'info' | 'warning' | 'danger';
  msg: string;
}
