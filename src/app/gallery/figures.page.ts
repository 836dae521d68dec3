/*
 * Shows one set of sales rows through three settings objects, and the first of these once more
 * without rows. A settings object describes columns, totals, cards and row behaviour as data and
 * small functions, which the table calls with a row. A click on a row that opens comes back as an
 * event, and the page writes the name below the table.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { Viewport } from '@core/platform/viewport.service';
import { FiguresComponent } from '@shared/table/figures.component';
import { FigureSettings } from '@shared/table/table-settings';
import { GalleryStateComponent } from './state.component';
import { said } from './table-rows';

/**
 * The rows are chosen for their edges: one share above 90, one in the middle, and a row of zeros
 * with a long name.
 */
const sales = [
  { name: 'Ana Prado', color: '#1d5fa6', orders: 14, sold: 1_284_500.5, share: 92 },
  { name: 'Bruno Reis', color: '#1a7a48', orders: 9, sold: 310_220, share: 61 },
  { name: 'Carla Nunes de Albuquerque', color: '#b3261e', orders: 0, sold: 0, share: 0 },
];
type Sale = (typeof sales)[number];

@Component({
  imports: [FiguresComponent, GalleryStateComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h1>Table of figures</h1>
    <gallery-state name="A chart's legend, with a total">
      <tes-figures [data]="sales" [settings]="legend" />
    </gallery-state>
    <gallery-state name="Pictures, bars and hints; rows that open">
      <tes-figures [data]="sales" [settings]="goals" (clickFunction)="opened.set($event.name)" />
      <p class="mb-0">Opened: {{ opened() }}</p>
    </gallery-state>
    <gallery-state name="Fewer columns in place of blocks">
      <tes-figures [data]="sales" [settings]="narrow" />
    </gallery-state>
    <gallery-state name="No rows"><tes-figures [data]="[]" [settings]="legend" /></gallery-state>
  `,
})
export default class FiguresPage {
  private readonly viewport = inject(Viewport);

  protected readonly sales = sales;
  protected readonly opened = signal('');
  protected readonly legend: FigureSettings<Sale> = {
    columns: [
      { caption: said('Representative'), text: ({ name, color }) => ({ color, text: name }) },
      { caption: said('Orders'), field: 'orders', type: 'number' },
      { caption: said('Sold'), field: 'sold', type: 'money' },
    ],
    // The totals are written out, not summed: 14 + 9 + 0 orders make 23, and 1,284,500.5 + 310,220
    // make 1,594,720.5. A change to the sample rows has to be repeated here.
    totals: () => [{ caption: said('Total'), values: { orders: 23, sold: 1_594_720.5 } }],
  };
  /**
   * Only this table listens for clicks. Its cards list replaces the bar by a plain percentage,
   * such as 92 %.
   */
  protected readonly goals: FigureSettings<Sale> = {
    columns: [
      {
        caption: said('Representative'),
        field: 'name',
        text: ({ name }) => ({ picture: 'assets/img/avatar.png', text: name }),
      },
      { caption: said('Goal'), field: 'share', text: ({ share, color }) => ({ bar: share, color }) },
      {
        // Null leaves the cell without content. Only Ana Prado, with 92, gets the trophy; 61 and 0
        // don't pass the limit. The column has no caption.
        text: ({ share }) =>
          share > 90 ? { icon: 'fas fa-trophy', class: 'gold-icon', hint: 'Best of the month' } : null,
      },
    ],
    cards: ['name', { caption: said('Goal'), text: ({ share }) => `${share} %` }],
    // Uses the same limit as the trophy, so both mark the same row. For the others the result is
    // false, which stands for no class.
    rowClass: ({ share }) => share > 90 && 'bold-cell',
    // Rows with 14 and 9 orders open, the one with 0 doesn't.
    opens: ({ orders }) => orders > 0,
  };
  /**
   * Leaves out the orders on a phone. The condition is a function, so the table can ask again when
   * the window changes.
   */
  protected readonly narrow: FigureSettings<Sale> = {
    columns: [
      { caption: said('Representative'), field: 'name' },
      { caption: said('Orders'), field: 'orders', type: 'number', shown: () => !this.viewport.isPhone() },
      { caption: said('Sold'), field: 'sold', type: 'amount' },
    ],
    // Declines the cards, so that the table keeps its columns and the narrower set above takes
    // effect.
    asCards: () => false,
  };
}
