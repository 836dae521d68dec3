import { Directive, ElementRef, inject } from '@angular/core';

/** For a tick box in a table's header: ticks or clears all other boxes of the table, by clicking each one that differs. */
@Directive({ selector: 'input[check-all]', host: { '(click)': 'pass()' } })
export class CheckAllDirective {
  private readonly box = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;

  protected pass(): void {
    const table = this.box.closest('table') ?? this.box.closest('.table-container');
    const wanted = this.box.checked;
    table?.querySelectorAll<HTMLInputElement>('input[type="checkbox"]').forEach((box) => {
      if (box !== this.box && box.checked !== wanted) box.click();
    });
  }
}
