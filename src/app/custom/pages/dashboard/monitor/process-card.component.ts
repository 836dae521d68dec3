import { ChangeDetectionStrategy, Component, computed, input, output, signal } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { DateFormatPipe } from '@shared/format/date-format.pipe';
import { flashes, ProcessCard } from './cards';
import { HelpMarkComponent } from '@shared/hint/help-mark.component';
import { PaintedDirective } from './painted.directive';
import { QueryCardComponent } from './query-card.component';

/** The card of a process with its times and counts. A click shows its queries. */
@Component({
  selector: 'process-card',
  imports: [DateFormatPipe, HelpMarkComponent, PaintedDirective, QueryCardComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './process-card.component.html',
  styleUrls: ['./cards.scss', './process-card.component.scss'],
})
export class ProcessCardComponent {
  readonly card = input.required<ProcessCard>();
  readonly now = input.required<number>();
  /** Emits the id of the return whose output the user wants to see. */
  readonly detail = output<number>();

  protected readonly folded = signal(false);
  protected readonly open = signal(false);
  protected readonly flashing = computed(() => flashes(this.card(), this.now()));
  protected readonly executions = computed(
    () =>
      [
        { caption: 'DASHBOARD.MONITORING.LAST_EXECUTION', ...this.card().last },
        { caption: 'DASHBOARD.MONITORING.FIRST_EXECUTION', ...this.card().first },
      ] as const,
  );
}
