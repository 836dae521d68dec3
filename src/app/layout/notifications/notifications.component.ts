import { ChangeDetectionStrategy, Component, computed, inject, signal, viewChild, viewChildren } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NgbDropdown, NgbDropdownItem, NgbDropdownMenu, NgbDropdownToggle } from '@ng-bootstrap/ng-bootstrap/dropdown';
import { Note, WFActivity } from '@core/backend/app-records';
import { ADDRESS } from '@core/addresses';
import { Answer } from '@core/backend/answer';
import { AppService } from '@core/backend/app.service';
import { injectScreen } from '@core/screen/screen';
import { Session } from '@core/session/session.service';
import { UserProfileService } from '@core/session/user-profile.service';
import { currentUserId, local } from '@core/storage/storage';
import { TextKey } from '@core/texts/dictionaries';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { Decisions } from '@shared/activity-decision/decisions.service';
import { DateFormatPipe } from '@shared/format/date-format.pipe';
import { Rights } from '../rights.service';
import { ActivityListComponent } from './activity-list/activity-list.component';
import { countedTabs, Tab } from './counted-tabs';
import { DecisionDialogComponent } from './decision-dialog/decision-dialog.component';
import { markRead } from './mark-read';
import { NoteDialogComponent } from './note-dialog/note-dialog.component';
import { isLoading, ListState, NoteListComponent } from './note-list/note-list.component';

const PAGE = 10;

/**
 * The panel that opens from the bell in the navbar: unread notes, and workflow activities that wait for the user's decision. It
 * is part of a dropdown (`ngbDropdownMenu`) and loads its data whenever that opens.
 */
@Component({
  selector: '[tes-notifications]',
  imports: [
    ActivityListComponent,
    AlertPanelComponent,
    DateFormatPipe,
    DecisionDialogComponent,
    NgbDropdown,
    NgbDropdownItem,
    NgbDropdownMenu,
    NgbDropdownToggle,
    NoteDialogComponent,
    NoteListComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '(keydown.escape)': 'closeMenu($event)' },
  templateUrl: './notifications.component.html',
  styleUrl: './notifications.component.scss',
})
export class NotificationsComponent {
  private readonly app = inject(AppService);
  private readonly session = inject(Session);
  private readonly profile = inject(UserProfileService);
  private readonly dropdown = inject(NgbDropdown);
  private readonly rights = inject(Rights).current;

  protected readonly screen = injectScreen();
  protected readonly open = signal(false);

  protected readonly allowNotifications = computed(() => !!this.rights()?.notifications);
  protected readonly allowWorkflow = computed(() => !!this.rights()?.workflow);
  protected readonly activeTab = signal<Tab | null>(null);
  protected readonly notes = signal<readonly Note[]>([]);
  protected readonly activities = signal<readonly WFActivity[]>([]);
  protected readonly list = signal<ListState>('loaded');
  protected readonly countError = signal(false);
  protected readonly syncDate = signal(Number(local.text('syncDate')));
  /** The activities for which a decision dialog exists. */
  protected readonly undecided = signal<readonly WFActivity[]>([]);
  private readonly lastPage = signal(0);

  /**
   * Whether the panel has a header. Only an empty list of counts hides it: if the counts couldn't be loaded, the header shows
   * the error.
   */
  protected readonly hasCounts = computed(() => this.profile.user().numberofunread?.length !== 0);
  protected readonly tabs = computed(() => {
    const { notes, wfActivities } = this.profile.user();
    return countedTabs(notes, wfActivities, this.allowWorkflow());
  });
  protected readonly waiting = computed(() => this.tabs().reduce((sum, { count }) => sum + count, 0));
  protected readonly tabsWithoutCounts = computed<{ tab: Tab; count?: number }[]>(() =>
    this.allowWorkflow() ? [{ tab: 'notes' }, { tab: 'workflow' }] : [{ tab: 'notes' }],
  );
  protected readonly emptyText = computed<TextKey>(() => {
    if (!this.hasCounts()) return 'NOTIFICATION.NO_PERMISSION';
    return this.activeTab() === 'notes' ? 'NOTIFICATION.NO_NOTIFICATION' : 'NOTIFICATION.NO_WORKFLOW';
  });

  protected readonly noteDialog = viewChild.required(NoteDialogComponent);
  private readonly moreMenu = viewChild(NgbDropdown);
  private readonly moreToggle = viewChild(NgbDropdownToggle);
  private readonly decisionDialogs = viewChildren(DecisionDialogComponent);
  /** While the user decides, clicks and keys are meant for the dialog, and don't close the panel behind it. */
  readonly deciding = computed(() => this.decisionDialogs().some((dialog) => dialog.isOpen()));

  constructor() {
    this.dropdown.openChange.pipe(takeUntilDestroyed()).subscribe((open) => {
      this.open.set(open);
      if (open) this.loadFirstTab();
    });
    inject(Decisions)
      .accepted.pipe(takeUntilDestroyed())
      .subscribe(() => this.refresh());
  }

  private loadFirstTab(): void {
    if (this.allowNotifications()) this.load('notes');
    else if (this.allowWorkflow()) this.load('workflow');
  }

  protected load(tab: Tab | null): void {
    if (!tab) return;
    this.activeTab.set(tab);
    this.list.set('loading');
    if (tab === 'notes') this.loadNotes();
    else this.loadActivities();
  }

  /** Loads what may have changed. While the panel is closed that is only the number on the bell, as opening loads the rest. */
  protected refresh(): void {
    if (this.open()) this.load(this.activeTab());
    else this.loadCounts();
  }

  private loadNotes(): void {
    this.screen.clear();
    this.countError.set(false);
    this.notes.set([]);
    this.lastPage.set(0);
    this.loadCounts(() => this.countError.set(true));
    this.loadPage(0);
  }

  private loadPage(page: number): void {
    const userId = currentUserId()!;
    const use = ({ value }: Answer<Note[]>) => {
      // If a new note has arrived since the last page was loaded, the others have moved on, and some would appear twice.
      const known = new Set(this.notes().map((note) => note.AD_Note_ID));
      this.notes.update((notes) => [...notes, ...(value ?? []).filter((note) => !known.has(note.AD_Note_ID))]);
      this.lastPage.set(page);
      this.listArrived();
    };
    const failed = () => this.list.set('failed');
    this.screen.run('list', this.app.getUnreadNotifications(userId, page * PAGE), use, { quiet: true, failed });
  }

  protected loadMore(): void {
    const pages = Math.floor((this.profile.user().notes?.Count ?? 0) / PAGE);
    if (isLoading(this.list()) || this.lastPage() >= pages) return;
    this.list.set('loading more');
    this.loadPage(this.lastPage() + 1);
  }

  private loadActivities(): void {
    this.activities.set([]);
    this.loadCounts();
    const use = ({ value }: Answer<{ Activities: WFActivity[] }[]>) => {
      this.activities.set(value?.[0]?.Activities ?? []);
      this.listArrived();
    };
    const failed = () => this.list.set('failed');
    this.screen.run('list', this.app.getActivity({ processed: false }), use, { quiet: true, failed });
  }

  private loadCounts(failed?: () => void): void {
    const counts = this.app.getUserNotificationCounts();
    this.screen.run('counts', counts, this.profile.setNotificationCounts, { quiet: true, failed });
  }

  private listArrived(): void {
    const now = new Date();
    // Dates are formatted by their UTC parts, so this shifts the local time to UTC.
    const localTime = now.getTime() - now.getTimezoneOffset() * 60_000;
    this.list.set('loaded');
    this.syncDate.set(localTime);
    local.set('syncDate', localTime);
  }

  /** Escape closes only the menu; pressing it again closes the panel. */
  protected closeMenu(event: Event): void {
    if (!this.moreMenu()?.isOpen()) return;
    event.stopPropagation();
    this.moreMenu()!.close();
    this.moreToggle()?.nativeElement.focus();
  }

  protected readAll(): void {
    this.list.set('loading');
    markRead(this.screen, this.app, this.notes(), () => this.refresh());
  }

  /**
   * Opens the dialog with one note or with all. The panel is closed first, because it would otherwise react to Escape instead
   * of the dialog.
   */
  protected openNote(note?: Note): void {
    this.dropdown.close();
    focusBell();
    if (note) this.noteDialog().open(note);
    else this.noteDialog().openList();
  }

  protected seeAll(): void {
    if (this.activeTab() === 'notes') this.openNote();
    else this.openInbox();
  }

  /** Opens the workflow inbox, with an activity if one is given. */
  protected openInbox(activity?: WFActivity): void {
    this.dropdown.close();
    this.session.openWorkflow(activity?.AD_WF_Activity_ID);
  }

  /** Opens the notification settings in the profile. */
  protected manage(): void {
    this.dropdown.close();
    local.set('notificationConfig', true);
    this.session.openAnew(ADDRESS.profile);
  }

  protected process(activity: WFActivity): void {
    focusBell();
    const id = activity.AD_WF_Activity_ID;
    const dialog = this.decisionDialogs().find((each) => each.activity().AD_WF_Activity_ID === id);
    if (dialog) dialog.open();
    else this.undecided.update((activities) => [...activities, activity]);
  }

  protected decided(activity: WFActivity, answer: Partial<Answer>): void {
    this.undecided.update((activities) => activities.filter((other) => other !== activity));
    // What the last decision has told isn't about this one.
    this.screen.clear();
    this.screen.verifyErrors(answer);
  }
}

/**
 * A dialog returns the focus to where it was before. By then the panel will be closed, so the focus is moved to the bell first.
 */
const focusBell = (): void => document.getElementById('notifications-dropdown-toggle')?.focus({ preventScroll: true });
