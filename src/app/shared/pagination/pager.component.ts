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

/** The look of every pager: what is shown, the links, the choice of rows per page. It shows what its host tells it. */
@Component({
  selector: 'tes-pager',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './pager.component.html',
  styleUrl: './pager.component.scss',
})
export class PagerComponent {
  /** "1 to 100 of 250" */
  readonly range = input('');
  /** Without controls the range stands alone. */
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
    // "Next" is gone on the last page and "Previous" on the first: the page's own link takes the focus over.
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
    // The choice stands when the host has taken it over; a page that could not be loaded leaves everything as it was.
    select.value = String(this.hits());
    this.request.emit({ hits, page: 1 });
  }
}
