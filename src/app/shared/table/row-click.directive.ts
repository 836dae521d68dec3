import { Directive, input, output } from '@angular/core';

/** Controls inside a row handle their own clicks. */
const CONTROLS = 'a, button, input, label, select, textarea, [contenteditable]';
/** Elements with a help text. */
const EXPLAINED = '.explained';

/**
 * Lets the rows of a table body be opened by click, tap or keyboard: the up and down keys move between rows, Enter opens one,
 * left and right move through the help texts of a row.
 */
@Directive({
  selector: 'tbody[tesRowClick]',
  host: {
    '(pointerdown)': 'pointed($event)',
    '(click)': 'clicked($event)',
    '(keydown)': 'pressed($event)',
  },
})
export class RowClickDirective<R> {
  /** The rows in the order in which the table body shows them, one `<tr>` each. */
  readonly tesRowClick = input.required<readonly R[]>();
  /** Whether the row at this position can be opened. */
  readonly opens = input<(index: number) => boolean>(() => true);
  readonly open = output<R>();

  private tapped = false;

  /** Remembers whether a finger was used, as not every browser tells this with the click. */
  protected pointed({ pointerType }: PointerEvent): void {
    this.tapped = pointerType === 'touch';
  }

  protected clicked({ target }: Event): void {
    const element = target as Element;
    // A finger can't hover, so a tap on an explained element opens its help, not the row.
    if (element.closest(CONTROLS) || (this.tapped && element.closest(EXPLAINED))) return;
    // Somebody who drags over a text wants to copy it, not to open the row.
    if (getSelection()?.type === 'Range') return;
    this.openRow(element.closest('tr'));
  }

  protected pressed(event: KeyboardEvent): void {
    const focused = event.target as HTMLElement;
    if (!focused.matches(`tr, ${EXPLAINED}`)) return;
    const row = focused.closest('tr')!;
    const stops = [row, ...row.querySelectorAll(EXPLAINED)];
    const neighbours: Record<string, Element | null | undefined> = {
      ArrowDown: row.nextElementSibling,
      ArrowUp: row.previousElementSibling,
      ArrowRight: stops[stops.indexOf(focused) + 1],
      ArrowLeft: stops[stops.indexOf(focused) - 1],
    };
    const next = neighbours[event.key] as HTMLElement | null | undefined;
    if (event.key === 'Enter') this.openRow(row);
    else if (next) next.focus();
    else return;
    event.preventDefault();
  }

  private openRow(element: HTMLTableRowElement | null): void {
    const index = element?.sectionRowIndex ?? -1;
    const row = this.tesRowClick()[index];
    if (row && this.opens()(index)) this.open.emit(row);
  }
}
