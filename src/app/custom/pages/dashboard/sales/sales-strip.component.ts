/*
 * Shows target, pipeline and booked sales of one line of business as key figures, above a bar and
 * a text with the percentage reached. It depends on its parent for formatting: the goal arrives as
 * finished text, because the parent may be hiding goals, while the other two amounts go through
 * the formatter that it hands over.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { ProgressBarComponent } from '@shared/progress-bar/progress-bar.component';
import { Money } from '../parts/figures';
import { KeyFigure, KeyFiguresComponent } from '../parts/key-figures.component';
import { Totals } from './sales-reads';
import { SALES } from './sales-tables';

/** The totals of one line of business, and how much of its goal they reach. */
@Component({
  selector: 'sales-strip',
  imports: [KeyFiguresComponent, ProgressBarComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <key-figures [figures]="figures()" />
    <tes-progress-bar type="small" [value]="totals().reach" [color]="color()" />
    <p>
      <i class="fas fa-chevron-circle-up text-warning" aria-hidden="true"></i>
      {{ totals().reach }} {{ 'DASHBOARD.SALES.ACHIEVED' | translate }}
    </p>
  `,
  styleUrl: '../parts/goal-bar.scss',
})
export class SalesStripComponent {
  readonly totals = input.required<Totals>();
  /** The goal as formatted text. */
  readonly goal = input.required<string>();
  readonly money = input.required<Money>();
  readonly color = input.required<string>();

  /**
   * `money` is an input that holds a function, hence the two calls: the first reads the signal,
   * the second formats the amount.
   */
  protected readonly figures = computed((): KeyFigure[] => [
    { label: `${SALES}.TARGET`, text: this.goal() },
    { label: `${SALES}.PIPELINE`, text: this.money()(this.totals().pipeline) },
    { label: `${SALES}.BOOKED_SALES`, text: this.money()(this.totals().total) },
  ]);
}
