import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { Answer } from '@core/backend/answer';
import { AppService } from '@core/backend/app.service';
import { Screen } from '@core/screen/screen';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { LoadingComponent } from '../loading/loading.component';

/**
 * The decision on a workflow activity: the observation, and the buttons that approve or reject. The buttons of the host
 * stand before them. A refused decision keeps its text, and the host's alert panel tells why.
 */
@Component({
  selector: 'activity-decision',
  imports: [FormsModule, LoadingComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './activity-decision.component.html',
  styleUrl: './activity-decision.component.scss',
})
export class ActivityDecisionComponent {
  private readonly app = inject(AppService);

  readonly activityId = input.required<number>();
  /** The state of the host, which shows refusals and failures. */
  readonly screen = input.required<Screen>();
  /** The answer to an accepted decision, whose messages the host has yet to show. */
  readonly decided = output<Partial<Answer>>();

  /** What was typed for one activity says nothing about the next. */
  readonly observation = linkedSignal({ source: this.activityId, computation: () => '' });
  protected readonly processing = computed(() => this.screen().sending('decision'));

  protected process(approve: boolean): void {
    const screen = this.screen();
    screen.clear();
    const decision = this.app.sendWFActivityUserChoice(this.activityId(), approve, this.observation());
    const accepted = (answer: Partial<Answer>) => {
      this.observation.set('');
      this.decided.emit(answer);
    };
    screen.send('decision', decision, accepted, { messages: false });
  }
}
