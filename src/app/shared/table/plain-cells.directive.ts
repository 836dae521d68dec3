import { Directive, ElementRef, inject, input, OnChanges, OnDestroy, Renderer2 } from '@angular/core';
import { DrawnColumn, Line } from './drawing';

interface Cell {
  element: HTMLElement;
  node: Text;
  /** The text and classes as last written. Remembering them is cheaper than asking the browser. */
  text: string;
  css: string;
}

/**
 * Draws neighbouring cells that hold nothing but text: `<ng-container [tesPlainCells]="columns" [line]="line" />`. The elements
 * are created by hand, because for 40,000 cells Angular's views and bindings would take longer than the cells themselves.
 */
@Directive({ selector: 'ng-container[tesPlainCells]' })
export class PlainCellsDirective implements OnChanges, OnDestroy {
  readonly columns = input.required<readonly DrawnColumn[]>({ alias: 'tesPlainCells' });
  readonly line = input.required<Line>();

  private readonly anchor = inject<ElementRef<Comment>>(ElementRef).nativeElement;
  /** Creates the cells through Angular, which marks them for the table's component styles. */
  private readonly renderer = inject(Renderer2);
  private readonly cells: Cell[] = [];
  private blank?: HTMLElement;

  ngOnChanges(): void {
    const [columns, line] = [this.columns(), this.line()];
    this.keepFirst(columns.length);
    columns.forEach(({ index }, at) => {
      const cell = (this.cells[at] ??= this.append());
      const text = String(line.cells[index] ?? '');
      const css = line.classes[index];
      if (text !== cell.text) cell.node.data = cell.text = text;
      if (css !== cell.css) cell.element.className = cell.css = css;
    });
  }

  ngOnDestroy(): void {
    this.keepFirst(0);
  }

  private keepFirst(count: number): void {
    for (const { element } of this.cells.splice(count)) element.remove();
  }

  private append(): Cell {
    const element = (this.blank ??= this.blankCell()).cloneNode(true) as HTMLElement;
    this.anchor.parentNode!.insertBefore(element, this.anchor);
    return { element, node: element.firstChild as Text, text: '', css: '' };
  }

  private blankCell(): HTMLElement {
    const element: HTMLElement = this.renderer.createElement('td');
    element.setAttribute('role', 'cell');
    element.append(document.createTextNode(''));
    return element;
  }
}
