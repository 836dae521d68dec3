import { Directive, input, output } from '@angular/core';

/** Controls inside a row have clicks of their own. */
const CONTROLS = 'a, button, input, label, select, textarea, [contenteditable]';
/** What has a help text. */
const EXPLAINED = '.explained';

/**
 * Lets the rows of a table body be opened by click or tap, and with the keyboard: up and down move between them, Enter
 * opens, right and left move through the help texts of a row.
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
  /** The rows as the body shows them, one element each. */
  readonly tesRowClick = input.required<readonly R[]>();
  /** Whether the row at this position opens. */
  readonly opens = input<(index: number) => boolean>(() => true);
  readonly open = output<R>();

  private tapped = false;

  /** Not every browser tells this with the click. */
  protected pointed({ pointerType }: PointerEvent): void {
    this.tapped = pointerType === 'touch';
  }

  protected clicked({ target }: Event): void {
    const element = target as Element;
    // A finger can't hover, so its tap asks for the help.
    if (element.closest(CONTROLS) || (this.tapped && element.closest(EXPLAINED))) return;
    // Who drags over a text wants to copy it.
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
