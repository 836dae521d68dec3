import { ChangeDetectionStrategy, Component, effect, inject, signal, untracked, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { finalize } from 'rxjs';
import { Note } from '@core/backend/app-records';
import { AppService } from '@core/backend/app.service';
import { ChatConfigService } from '@core/platform/chat.service';
import { injectScreen } from '@core/screen/screen';
import { MenuService } from '@core/session/menu.service';
import { Session } from '@core/session/session.service';
import { UserLoader } from '@core/session/user-loader.service';
import { currentUserId, local, session } from '@core/storage/storage';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { MissingPartComponent } from '@shared/missing-part/missing-part.component';
import { ModalComponent } from '@shared/modal/modal.component';
import { NoteViewComponent } from '@shared/note-view/note-view.component';

/** A message in the dialog. Workflow messages consist only of their pushed text; all others are notes from the backend. */
type PushedMessage = Pick<Note, 'Reference' | 'TextMsg'> & Partial<Note>;

/**
 * Shows push messages. The scripts of the start page store a message in the session and then click one of the hidden buttons
 * here, which they find by their ids.
 */
@Component({
  selector: 'push-messages',
  imports: [AlertPanelComponent, MissingPartComponent, ModalComponent, NoteViewComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './push-messages.component.html',
})
export class PushMessagesComponent {
  private readonly app = inject(AppService);
  private readonly loader = inject(UserLoader);
  private readonly menu = inject(MenuService);
  protected readonly chat = inject(ChatConfigService);

  protected readonly screen = injectScreen();
  protected readonly message = signal<PushedMessage | null>(null);
  private readonly modal = viewChild<ModalComponent>('modal');
  /**
   * Ids of the notes that are being loaded. Until a note has arrived, its message stays in the session, and a newly built
   * navbar would trigger it again.
   */
  private readonly fetching = new Set<number>();

  constructor() {
    // The next user must not see the message.
    inject(Session)
      .ended.pipe(takeUntilDestroyed())
      .subscribe(() => this.message.set(null));
    effect(() => {
      const [modal, message] = [this.modal(), this.message()];
      untracked(() => (message ? modal?.show() : modal?.hide()));
    });
  }

  protected showNotification(): void {
    if (session.get('msgType') !== 'Workflow') return this.showNote();
    const [Reference, TextMsg] = [session.get('msgTitle') ?? '', session.get('msg') ?? ''];
    session.remove('msgTitle', 'msgId', 'msg');
    this.open({ Reference, TextMsg });
  }

  private showNote(): void {
    const id = Number.parseInt(session.get('msgId') ?? '', 10);
    if (this.fetching.has(id)) return;
    this.fetching.add(id);
    const note = this.app.getNotification(id).pipe(finalize(() => this.fetching.delete(id)));
    note.subscribe({
      next: ({ value }) => {
        if (!value) return;
        session.remove('msgTitle', 'msgId', 'msg');
        // The message may have been meant for the previous user.
        const reader = value.AD_User_ID;
        if (reader === undefined || String(reader) === currentUserId()) this.readNotification(value);
      },
      error: (failure) => console.error(failure),
    });
  }

  private readNotification(note: Note): void {
    this.app.setNotificationRead(note.AD_Note_ID).subscribe({
      next: () => this.open(note),
      error: (failure) => console.error(failure),
    });
  }

  protected unreadNotification(noteId: number): void {
    this.screen.send('unread', this.app.setNotificationUnread(noteId), () => this.modal()?.hide());
  }

  /** Opens the workflow inbox with the activity of a push message, if the user's menu has the inbox. */
  protected showWorkflow(): void {
    // Stored first, so that the inbox shows the activity later if the menu can't be loaded now.
    local.set('viewAct', session.get('msgWorkflowId'));
    this.loader.menu.subscribe({
      next: () => this.menu.openPushedActivity(),
      error: (failure) => console.error(failure),
    });
  }

  private open(message: PushedMessage): void {
    this.screen.clear();
    this.message.set(message);
  }
}
