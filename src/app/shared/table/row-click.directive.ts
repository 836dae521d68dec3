import { Directive, input, output } from '@angular/core';
import { TableRow } from './table-column';

/** Controls inside a row have clicks of their own. */
const CONTROLS = 'a, button, input, label, select, textarea, [contenteditable]';

/** Lets the rows of a table body be opened by click or tap, and with the keyboard: arrows move between them, Enter opens. */
@Directive({
  selector: 'tbody[tesRowClick]',
  host: { '[class.clickable]': 'clickable()', '(click)': 'clicked($event)', '(keydown)': 'pressed($event)' },
})
export class RowClickDirective {
  /** The rows as the body shows them, one element each. */
  readonly tesRowClick = input.required<readonly TableRow[]>();
  readonly clickable = input(true);
  readonly open = output<TableRow>();

  protected clicked({ target }: Event): void {
    const element = target as Element;
    if (!this.clickable() || element.closest(CONTROLS)) return;
    // Who drags over a text wants to copy it.
    if (getSelection()?.type === 'Range') return;
    this.openRow(element.closest('tr'));
  }

  protected pressed(event: KeyboardEvent): void {
    const row = event.target as Element;
    if (!this.clickable() || !row.matches('tr')) return;
    if (event.key === 'Enter') this.openRow(row);
    else if (event.key === 'ArrowDown') (row.nextElementSibling as HTMLElement | null)?.focus();
    else if (event.key === 'ArrowUp') (row.previousElementSibling as HTMLElement | null)?.focus();
    else return;
    event.preventDefault();
  }

  private openRow(element: Element | null): void {
    const row = element && this.tesRowClick()[(element as HTMLTableRowElement).sectionRowIndex];
    if (row) this.open.emit(row);
  }
}
