import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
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

  protected open(page: number): void {
    this.request.emit({ hits: this.hits()!, page });
  }

  protected resize(select: HTMLSelectElement): void {
    const hits = Number(select.value);
    // The choice stands when the host has taken it over; a page that could not be loaded leaves everything as it was.
    select.value = String(this.hits());
    this.request.emit({ hits, page: 1 });
  }
}
