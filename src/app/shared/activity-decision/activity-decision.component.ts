import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { tap } from 'rxjs';
import { Answer, hasErrors } from '@core/backend/answer';
import { AppService } from '@core/backend/app.service';
import { Screen } from '@core/screen/screen';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { LoadingComponent } from '../loading/loading.component';
import { Decisions } from './decisions.service';

/**
 * The form for deciding on a workflow activity: an observation, and buttons to approve or reject. Buttons inside the host
 * element come first. If the backend refuses the decision, the observation stays, and the host's alert panel shows the reason.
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
  private readonly decisions = inject(Decisions);

  readonly activityId = input.required<number>();
  /** State of the surrounding screen, which shows errors. */
  readonly screen = input.required<Screen>();
  /** Emits the answer to an accepted decision. The host must show its messages. */
  readonly decided = output<Partial<Answer>>();

  /** Cleared when another activity is shown, as the text was meant for the previous one. */
  readonly observation = linkedSignal({ source: this.activityId, computation: () => '' });
  protected readonly processing = computed(() => this.screen().sending('decision'));

  protected process(approve: boolean): void {
    const screen = this.screen();
    const id = this.activityId();
    const decision = this.app
      .sendWFActivityUserChoice(id, approve, this.observation())
      .pipe(tap((answer) => !hasErrors(answer) && this.decisions.accepted.next(id)));
    const accepted = (answer: Partial<Answer>) => {
      this.observation.set('');
      this.decided.emit(answer);
    };
    screen.send('decision', decision, accepted, { messages: false });
  }
}
