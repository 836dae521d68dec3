import { afterNextRender, Directive, ElementRef, inject, Injector, output } from '@angular/core';

/** The old and new position of an item that was moved by pointer or keyboard. */
export interface Move {
  previousIndex: number;
  currentIndex: number;
}

const steps: Partial<Record<string, number>> = { ArrowLeft: -1, ArrowUp: -1, ArrowRight: 1, ArrowDown: 1 };

/** Lets the user move items by keyboard: Shift and an arrow key swap the focused item with its neighbour. */
@Directive({ selector: '[sortByKeys]', host: { '(keydown)': 'move($event)' } })
export class SortByKeysDirective {
  private readonly list = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);

  readonly sortByKeys = output<Move>();

  protected move(event: KeyboardEvent): void {
    const step = steps[event.key];
    if (!step || !event.shiftKey) return;
    event.preventDefault();
    // The favourites are inside a panel that can be moved too.
    event.stopPropagation();

    const focused = event.target as HTMLElement;
    const children = [...this.list.children];
    const shown = children.filter((child) => child.clientHeight);
    const place = shown.findIndex((child) => child.contains(focused));
    const neighbour = shown[place + step];
    if (!neighbour) return;
    this.sortByKeys.emit({ previousIndex: children.indexOf(shown[place]), currentIndex: children.indexOf(neighbour) });
    // An element loses the focus when it is moved.
    afterNextRender(() => focused.focus(), { injector: this.injector });
  }
}
