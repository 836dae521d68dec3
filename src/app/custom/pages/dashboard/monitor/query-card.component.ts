import { ChangeDetectionStrategy, Component, computed, inject, input, output, signal } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { DateFormatPipe } from '@shared/format/date-format.pipe';
import { QueryCard } from './cards';
import { HelpMarkComponent } from '@shared/hint/help-mark.component';
import { PaintedDirective } from './painted.directive';

/** The card of a query. A click shows its latest run and the results that the run met. */
@Component({
  selector: 'query-card',
  imports: [HelpMarkComponent, PaintedDirective, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './query-card.component.html',
  styleUrl: './cards.scss',
})
export class QueryCardComponent {
  private readonly texts = inject(TextsService);
  private readonly dates = inject(DateFormatPipe);

  readonly card = input.required<QueryCard>();
  /** Emits the id of the return whose output the user wants to see. */
  readonly detail = output<number>();

  protected readonly open = signal(false);
  /** Start and end of the latest run; empty if only one of them is known. */
  protected readonly times = computed(() => {
    const { run } = this.card();
    const [start, end] = [run?.StartTime, run?.EndTime].map((time) => this.dates.transform(time, 'dayTimeSeconds'));
    if (!start && !end) return this.texts.translateLabel('DASHBOARD.MONITORING.NOT_EXECUTED');
    return start && end && `${start} ${this.texts.translateLabel('APP.UNTIL')} ${end}`;
  });
}
