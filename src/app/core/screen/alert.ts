/** A box in the alert panel. `msg` is HTML, which is sanitised when shown. */
export interface AlertEntry {
  type: 'info' | 'warning' | 'danger';
  msg: string;
}
