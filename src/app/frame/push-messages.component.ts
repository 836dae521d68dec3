import { ChangeDetectionStrategy, Component, inject, signal, viewChild } from '@angular/core';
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
import { ModalComponent } from '@shared/modal/modal.component';
import { NoteViewComponent } from '@shared/note-view/note-view.component';

/** A workflow message is shown as it was pushed; any other is a note that the backend keeps. */
type PushedMessage = Pick<Note, 'Reference' | 'TextMsg'> & Partial<Note>;

/**
 * Shows what the start page's scripts receive: they store a message in the session and click one of the hidden
 * buttons, which they find by their ids.
 */
@Component({
  selector: 'push-messages',
  imports: [AlertPanelComponent, ModalComponent, NoteViewComponent, TranslatePipe],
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
  private readonly modal = viewChild.required(ModalComponent);
  /** A note's message stays stored until the note has come, and a navbar that is built meanwhile hands it over again. */
  private readonly fetching = new Set<number>();

  constructor() {
    // The next user has no business with it.
    inject(Session)
      .ended.pipe(takeUntilDestroyed())
      .subscribe(() => this.modal().hide());
  }

  protected showNotification(): void {
    if (session.get('msgType') !== 'Workflow') return this.showNote();
    this.message.set({ Reference: session.get('msgTitle') ?? '', TextMsg: session.get('msg') ?? '' });
    session.remove('msgTitle', 'msgId', 'msg');
    this.open();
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
        // The message may have come for the user before.
        const reader = value.AD_User_ID;
        if (reader === undefined || String(reader) === currentUserId()) this.readNotification(value);
      },
      error: (failure) => console.error(failure),
    });
  }

  private readNotification(note: Note): void {
    this.app.setNotificationRead(note.AD_Note_ID).subscribe({
      next: () => {
        this.message.set(note);
        this.open();
      },
      error: (failure) => console.error(failure),
    });
  }

  protected unreadNotification(noteId: number): void {
    this.screen.clear();
    this.screen.send('unread', this.app.setNotificationUnread(noteId), () => this.modal().hide());
  }

  /** Opens the inbox on the pushed activity, for those whose menu has it. */
  protected showWorkflow(): void {
    // The inbox opens on it later when the menu doesn't come now.
    local.set('viewAct', session.get('msgWorkflowId'));
    this.loader.menu.subscribe({
      next: () => this.menu.openPushedActivity(),
      error: (failure) => console.error(failure),
    });
  }

  private open(): void {
    this.screen.clear();
    this.modal().show();
  }
}
