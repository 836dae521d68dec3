import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';
import { first, of, switchMap, tap } from 'rxjs';
import { AttachmentRecord, Note } from '@core/backend/app-records';
import { Answer, hasErrors } from '@core/backend/answer';
import { AppService } from '@core/backend/app.service';
import { Downloads } from '@core/backend/downloads.service';
import { chosen } from '@core/backend/query';
import { Viewport } from '@core/platform/viewport.service';
import { injectScreen } from '@core/screen/screen';
import { currentUserId } from '@core/storage/storage';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { DateFormatPipe } from '@shared/format/date-format.pipe';
import { LoadingComponent } from '@shared/loading/loading.component';
import { ModalComponent } from '@shared/modal/modal.component';
import { NoteViewComponent } from '@shared/note-view/note-view.component';
import { SelectComponent } from '@shared/select/select.component';
import { markRead } from '../mark-read';

const LIST_BESIDE_NOTE = 769;

/** The dialog for reading notes: a single one, or the list of all. */
@Component({
  selector: 'note-dialog',
  imports: [
    AlertPanelComponent,
    DateFormatPipe,
    LoadingComponent,
    ModalComponent,
    NoteViewComponent,
    SelectComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './note-dialog.component.html',
  styleUrls: ['../rows.scss', './note-dialog.component.scss'],
})
export class NoteDialogComponent {
  private readonly app = inject(AppService);
  private readonly downloads = inject(Downloads);
  private readonly viewport = inject(Viewport);
  private readonly texts = inject(TextsService);
  private readonly router = inject(Router);
  private readonly destroyed = inject(DestroyRef);

  /** Emits when notes may have changed, so that the panel reloads its list. */
  readonly changed = output();
  /** Emits when the user wants to open the notification settings. */
  readonly manage = output();

  protected readonly screen = injectScreen();
  protected readonly modal = viewChild.required(ModalComponent);
  protected readonly isOpen = computed(() => this.modal().open());
  protected readonly listShown = signal(true);
  protected readonly listing = computed(() => ['list', 'read all'].some((name) => this.screen.sending(name)));
  /** The list of all notes; null before it is loaded and after an error. */
  protected readonly notes = signal<readonly Note[] | null>(null);
  protected readonly selected = signal<Note | null>(null);
  /** Id of the note that is being loaded. */
  protected readonly reading = signal<number | null>(null);

  /** All applications found in any list so far. The current list may be filtered by one of them. */
  protected readonly applications = signal<readonly { code: number; name: string }[]>([]);
  protected readonly application = signal<string | null>(null);
  protected readonly maxNotes = signal(25);
  protected readonly maxValues = [25, 50, 100, 250, 500, 1000];

  /** Opens the dialog with a single note. */
  open(note: Note): void {
    this.read(note, false);
    this.show();
  }

  /** Opens the dialog with the list of all notes. */
  openList(): void {
    this.application.set(null);
    this.maxNotes.set(25);
    this.seeAll();
    this.show();
  }

  /**
   * Shows the dialog until the next navigation. It is outside the screens, and would otherwise cover the one that the user
   * opens by Back or by a link in a note.
   */
  private show(): void {
    this.modal().show();
    const leaving = this.router.events.pipe(first((event) => event instanceof NavigationStart));
    leaving.pipe(takeUntilDestroyed(this.destroyed)).subscribe(() => this.modal().hide());
  }

  protected seeAll(): void {
    this.screen.clear();
    this.listShown.set(true);
    this.reading.set(null);
    this.selected.set(null);
    const application = this.application();
    const all = this.app.getAllNotifications(
      currentUserId()!,
      this.maxNotes(),
      chosen(application) ? { code: application! } : null,
    );
    const use = ({ value }: Answer<Note[]>) => {
      this.notes.set(value ?? []);
      this.gatherApplications(value ?? []);
    };
    this.screen.run('list', all, use, { failed: () => this.notes.set(null) });
  }

  private gatherApplications(notes: readonly Note[]): void {
    const met = new Map(this.applications().map((application) => [application.code, application]));
    for (const { AD_Message_ID: code, AD_Message_Value: name = '' } of notes)
      if (code && !met.has(code)) met.set(code, { code, name });
    this.applications.set([...met.values()]);
  }

  protected filter(application: string | null): void {
    this.application.set(application);
    this.seeAll();
  }

  protected limit(max: number | string): void {
    this.maxNotes.set(Number(max));
    this.seeAll();
  }

  /** Marks a note as read and shows it, beside the list if there is room for both. */
  protected read(note: Note, besideList = this.listShown()): void {
    const { AD_Note_ID: id } = note;
    this.screen.clear();
    this.listShown.set(besideList && this.viewport.width() >= LIST_BESIDE_NOTE);
    this.reading.set(id);
    if (this.selected()?.AD_Note_ID !== id) this.selected.set(null);
    const read = this.app.setNotificationRead(id).pipe(
      tap(() => this.changed.emit()),
      switchMap((answer) => (hasErrors(answer) ? of({ ...answer, value: null }) : this.app.getNotification(id))),
    );
    const use = ({ value }: Answer<Note | null>) => {
      if (value) this.changeListed(id, !!value.Processed);
      else this.screen.errors.set([{ message: this.texts.translateLabel('SYSTEM.NO_DATA') }]);
      if (this.reading() !== id) return;
      this.selected.set(value);
      this.reading.set(null);
    };
    const failed = () => this.reading.update((reading) => (reading === id ? null : reading));
    // By a name of its own, so that the next note doesn't cancel this one before the list shows it as read.
    this.screen.run(`note ${id}`, read, use, { messages: false, failed });
  }

  protected unread({ AD_Note_ID: id }: Note): void {
    this.screen.send(
      'unread',
      this.app.setNotificationUnread(id),
      () => {
        this.changeListed(id, false);
        this.changed.emit();
        if (this.listShown()) this.selected.update((note) => note && { ...note, Processed: false });
        else if (this.screen.isMobile()) this.backToList();
        else this.modal().hide();
      },
      { messages: false },
    );
  }

  private backToList(): void {
    this.selected.set(null);
    this.listShown.set(true);
    // If the note was opened from the panel, the list hasn't been loaded yet.
    if (!this.notes()) this.seeAll();
  }

  private changeListed(id: number, Processed: boolean): void {
    this.notes.update(
      (notes) => notes && notes.map((note) => (note.AD_Note_ID === id ? { ...note, Processed } : note)),
    );
  }

  protected readAll(): void {
    const unread = this.notes()?.filter(({ Processed }) => !Processed) ?? [];
    markRead(this.screen, this.app, unread, () => {
      this.changed.emit();
      this.seeAll();
    });
  }

  protected download(attachment: AttachmentRecord): void {
    const file = this.downloads.fetch(this.app.getFile(attachment));
    this.screen.send(`file ${attachment.Attachment_Name}`, file, () => undefined, { reads: true });
  }

  protected openSettings(): void {
    this.modal().hide();
    this.manage.emit();
  }
}
