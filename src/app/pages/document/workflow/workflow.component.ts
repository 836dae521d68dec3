import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  Injector,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Answer } from '@core/backend/answer';
import { WFActivity } from '@core/backend/app-records';
import { AppService } from '@core/backend/app.service';
import { holdUnsent } from '@core/screen/unsent';
import { local, session } from '@core/storage/storage';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { BackHeaderComponent } from '@lists/back-header.component';
import { List } from '@lists/list';
import { LIST_PARTS } from '@lists/list-parts';
import { ActivityDecisionComponent } from '@shared/activity-decision/activity-decision.component';
import { Decisions } from '@shared/activity-decision/decisions.service';
import { Fact, FactsComponent } from '@shared/facts/facts.component';
import { BooleanFormatPipe } from '@shared/format/boolean-format.pipe';
import { DateFormatPipe } from '@shared/format/date-format.pipe';
import { injectPictures } from '@shared/person/pictures';
import { toContact } from '@shared/person/to-contact';
import { CustomDocumentFormComponent, hasForm } from '../custom-document-form.component';
import { Activities, activityList, ActivitySearch } from './activity-list';

/** The workflow inbox: a list of activities, and the opened activity with its document. */
@Component({
  selector: '[workflow]',
  imports: [
    LIST_PARTS,
    ActivityDecisionComponent,
    BackHeaderComponent,
    CustomDocumentFormComponent,
    FactsComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './workflow.component.html',
  styleUrl: './workflow.component.scss',
})
export class WorkflowComponent {
  private readonly app = inject(AppService);
  private readonly dates = inject(DateFormatPipe);
  private readonly yesNo = inject(BooleanFormatPipe);
  private readonly pictures = injectPictures();
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly decision = viewChild(ActivityDecisionComponent);
  private readonly document = viewChild(CustomDocumentFormComponent);

  protected readonly list: List<ActivitySearch, WFActivity, Activities> = new List(
    activityList((activity) => this.open(activity)),
  );
  protected readonly screen = this.list.screen;
  protected readonly opened = signal<WFActivity | null>(null);
  /**
   * The user can decide once the activity's document has been loaded, or has failed to, because the backend asks for his decision
   * even if he may not see the document. Without a table he can't, because it isn't clear on what.
   */
  protected readonly mayDecide = computed(() => {
    const { Processed, AD_Table_Name: table } = this.opened() ?? {};
    return !Processed && !!table && (!hasForm(table) || !!this.document()?.documentLoad());
  });
  protected readonly facts = computed(() => this.factsOf(this.opened()));

  constructor() {
    holdUnsent(() => !this.screen.sending('decision') && !!this.decision()?.observation().trim());
    let known = false;
    effect(() => {
      const found = this.list.found();
      if (!found) return;
      untracked(() => this.openAwaited(found.rows));
      // After returning from an activity, the keyboard user can go on with the next one.
      if (known && !untracked(this.opened)) afterNextRender(() => this.focusFirst(), { injector: this.injector });
      known = true;
    });
    inject(Decisions)
      .accepted.pipe(takeUntilDestroyed())
      .subscribe((id) => this.showDecided(id));
  }

  /**
   * Handles a decision that was made here or in the bell's panel. If the activity is open behind the panel, it stays open but is
   * marked as decided.
   */
  private showDecided(id: number): void {
    this.list.reload();
    const activity = this.opened();
    if (activity?.AD_WF_Activity_ID !== id || this.screen.sending('decision')) return;
    this.opened.set({ ...activity, Processed: true });
    const decided = this.app.getActivity({ processed: true, types: [activity.AD_Table_Name ?? ''].filter(Boolean) });
    const use = ({ value }: Answer<Activities>) => {
      const found = value?.[0]?.Activities?.find((each) => each.AD_WF_Activity_ID === id);
      if (found && this.opened()?.AD_WF_Activity_ID === id) this.opened.set(found);
    };
    this.screen.run('activity', decided, use, { quiet: true });
  }

  private focusFirst(): void {
    // The list also arrives anew after a search, while the user may type in a field.
    if (document.activeElement !== document.body) return;
    this.element.querySelector<HTMLElement>('tbody tr[tabindex="0"]')?.focus({ preventScroll: true });
  }

  /** Opens the activity for which the user came here from a notification or a push message. */
  private openAwaited(rows: readonly WFActivity[]): void {
    const id = Number(local.take('viewAct'));
    session.remove('msgType', 'msgWorkflowId');
    const awaited = rows.find(({ AD_WF_Activity_ID }) => AD_WF_Activity_ID === id);
    if (awaited) this.open(awaited);
  }

  private open(activity: WFActivity): void {
    this.pictures.load([activity.AD_User_Created?.Picture_ID]);
    this.opened.set(activity);
  }

  protected decided({ messages }: Partial<Answer>): void {
    if (messages) this.screen.msgs.set(messages);
    this.opened.set(null);
  }

  protected back(): void {
    this.screen.clear();
    this.opened.set(null);
    this.list.reload();
  }

  private factsOf(activity: WFActivity | null): Fact[] {
    if (!activity) return [];
    const moment = (at: string) => this.dates.transform(at, 'dayTime');
    const creator = toContact(activity.AD_User_Created, this.pictures);
    return [
      { label: 'WORKFLOW.ACTIVITY_TYPE', text: activity.Table_Description },
      { label: 'WORKFLOW.DESCRIPTION', text: activity.Short_Description },
      { label: 'WORKFLOW.PROCESSED', text: this.yesNo.transform(!!activity.Processed, 'text') },
      { label: 'WORKFLOW.STATUS', text: activity.Status_Name },
      ...(creator ? [{ label: 'WORKFLOW.CREATED_BY', person: creator, block: 'creatorDetails' }] : []),
      { label: 'WORKFLOW.CREATED_AT', text: moment(activity.Created) },
      { label: 'WORKFLOW.CHANGED_AT', text: moment(activity.Updated) },
      ...(activity.Processed ? [{ label: 'WORKFLOW.OBSERVATION', text: activity.Text_Msg }] : []),
    ];
  }
}
