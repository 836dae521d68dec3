import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  Injector,
  input,
  linkedSignal,
  model,
  output,
  runInInjectionContext,
} from '@angular/core';
import { FormsModule } from '@angular/forms';
import { forkJoin, map, Observable, of, tap } from 'rxjs';
import { Answer, hasErrors } from '@core/backend/answer';
import { WFActivity } from '@core/backend/app-records';
import { AppService } from '@core/backend/app.service';
import { Screen } from '@core/screen/screen';
import { StepOnce } from '@core/screen/step-once';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { LoadingComponent } from '../loading/loading.component';
import { Decisions } from './decisions.service';

/** What is stored when the user decides. */
interface Current {
  /** Missing if the activity doesn't wait for a decision any more. */
  activity?: WFActivity;
  isDocumentSeen: boolean;
}

/** What every list of activities shows of them. */
const seen = ({ Document_No, Table_Description, Short_Description }: WFActivity) =>
  [Document_No, Table_Description, Short_Description].join('\n');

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
  private readonly texts = inject(TextsService);
  private readonly injector = inject(Injector);

  /** If it has changed when the user decides, nothing is sent, and the newest takes its place. */
  readonly activity = model.required<WFActivity>();
  /** Reads the activity's document again, if the host shows it. The answer tells whether it is still as the user sees it. */
  readonly document = input<() => Observable<Answer<boolean>>>(() => of({ value: true }));
  /** State of the surrounding screen, which shows errors. */
  readonly screen = input.required<Screen>();
  /** Emits when the activity is decided: the answer, or the errors if somebody else was faster. The host must show them. */
  readonly decided = output<Partial<Answer>>();

  private readonly activityId = computed(() => this.activity().AD_WF_Activity_ID);
  private readonly steps = computed(() => runInInjectionContext(this.injector, () => new StepOnce(this.screen())));
  /** Cleared when another activity is shown, as the text was meant for the previous one. */
  readonly observation = linkedSignal({ source: this.activityId, computation: () => '' });
  protected readonly processing = computed(() => this.screen().sending('decision'));

  protected process(approve: boolean): void {
    const [id, shown] = [this.activityId(), this.activity()];
    const end = (answer: Partial<Answer>) => {
      this.observation.set('');
      this.decided.emit(answer);
    };
    const tell = () => this.decisions.accepted.next(id);
    let current: Current | undefined;
    this.steps().take({
      name: 'decision',
      record: id,
      decision: approve,
      send: this.app
        .sendWFActivityUserChoice(id, approve, this.observation())
        .pipe(tap((answer) => hasErrors(answer) || tell())),
      look: this.read(shown).pipe(tap((answer) => hasErrors(answer) || (current = answer.value))),
      isTaken: ({ activity }) => !activity,
      objection: ({ activity, isDocumentSeen }) =>
        // If it isn't waiting any more, the backend knows best why.
        !activity || (isDocumentSeen && seen(activity) === seen(shown))
          ? null
          : this.texts.translateLabel('APP.MESSAGES.CHANGED_SINCE'),
      done: (answer) => {
        if (answer.messages?.length) return end(answer);
        // Perhaps only looking again has told that the decision arrived.
        tell();
        end({ messages: [{ type: 'S', text: this.texts.translateLabel('APP.MESSAGES.SAVED') }] });
      },
      refused: () => {
        if (!current) return;
        if (current.activity) return this.activity.set(current.activity);
        tell();
        end({ errors: this.screen().errors() });
      },
    });
  }

  private read({ AD_WF_Activity_ID: id, AD_Table_Name: table }: WFActivity): Observable<Answer<Current>> {
    const waiting = this.app.getActivity({ processed: false, types: table ? [table] : [] });
    return forkJoin([waiting, this.document()()]).pipe(
      map(([list, document]) => {
        const activity = list.value?.[0]?.Activities?.find((each) => each.AD_WF_Activity_ID === id);
        return { ...(hasErrors(list) ? list : document), value: { activity, isDocumentSeen: document.value } };
      }),
    );
  }
}
