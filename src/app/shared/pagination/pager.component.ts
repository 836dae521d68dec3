import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  input,
  output,
} from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { PageLinks, PageRequest } from './pages';

/** Draws a pager: the range shown, page links and a choice of page sizes. All values come from its host. */
@Component({
  selector: 'tes-pager',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './pager.component.html',
  styleUrl: './pager.component.scss',
})
export class PagerComponent {
  /** Text such as "1 to 100 of 250". */
  readonly range = input('');
  /** Whether to show the links and sizes, not only the range. */
  readonly controls = input(true);
  readonly links = input<PageLinks>([]);
  readonly page = input(1);
  readonly pages = input(0);
  readonly sizes = input<readonly number[]>([]);
  readonly hits = input<number | null>();

  readonly request = output<PageRequest>();

  private pressed: Element | null = null;

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // "Next" disappears on the last page, and "Previous" on the first. The focus then moves to the current page's link.
    afterRenderEffect(() => {
      this.page();
      if (this.pressed?.isConnected === false && document.activeElement === document.body) {
        host.querySelector<HTMLElement>('[aria-current]')?.focus({ preventScroll: true });
      }
      this.pressed = null;
    });
  }

  protected open(page: number): void {
    this.pressed = document.activeElement;
    this.request.emit({ hits: this.hits()!, page });
  }

  protected resize(select: HTMLSelectElement): void {
    const hits = Number(select.value);
    // Shows the old size until the host confirms the new one. If the page can't be loaded, everything stays as it was.
    select.value = String(this.hits());
    this.request.emit({ hits, page: 1 });
  }
}
