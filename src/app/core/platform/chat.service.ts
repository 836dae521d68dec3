import { inject, Injectable } from '@angular/core';
import core from '@i18n/en_US_core.json';
import { catchError, EMPTY, last, switchMap, takeUntil } from 'rxjs';
import { ChatConfiguration } from '../backend/app-records';
import { AppService } from '../backend/app.service';
import { AppEnvService } from '../environment/app-env.service';
import { Session } from '../session/session.service';
import { UserLoader } from '../session/user-loader.service';
import { UserProfileRecord, UserProfileService } from '../session/user-profile.service';
import { currentUserId, session } from '../storage/storage';
import { TextsService } from '../texts/texts.service';

interface ChatUser {
  userId: string;
  userName: string;
}

declare global {
  interface Window {
    /** Settings for the chat's start scripts in the assets folder. */
    chatConfig?: ChatConfiguration & { UserID: string | null; User: UserProfileRecord; Labels: ChatLabels };
    chatWidget?: { _globals?: object };
    chatCommand?: (name: string, argument?: unknown) => void;
  }
}

type ChatLabels = Record<string, string | Record<string, string>>;

const LOOK_FOR_LAUNCHER_EVERY = 500;
const launcher = 'mck-sidebox-launcher';
const preview = 'mck-msg-preview';
const startScripts = ['chat-init', 'chat-prepare', 'chat-config'];
/** All elements that the chat widget adds to the page. */
const widgetElements = '[id^="mck-"], .mck-dropdown-menu, [id^="chatwidget"]';

/** Starts and ends the chat widget, an outside service. Its script is only loaded for users who have a chat. */
@Injectable({ providedIn: 'root' })
export class ChatConfigService {
  private readonly app = inject(AppService);
  private readonly env = inject(AppEnvService);
  private readonly session = inject(Session);
  private readonly loader = inject(UserLoader);
  private readonly profile = inject(UserProfileService);
  private readonly texts = inject(TextsService);
  private started = false;
  private waiting: ReturnType<typeof setInterval> | undefined;

  constructor() {
    this.session.ended.subscribe(() => this.signOut());
    // Links in the chat's list of conversations lead to "#", which would open another screen of the portal.
    const stay = (event: Event) => (event.target as Element).closest?.('.mck-nav-link') && event.preventDefault();
    document.addEventListener('click', stay, true);
  }

  /** Starts the chat if the app and the user have one. */
  loadChat(): void {
    // Stops removing the previous user's widget, so that the new one isn't removed instead.
    clearInterval(this.waiting);
    this.loader.parameters().subscribe({ next: () => this.initChat(), error: (failure) => console.error(failure) });
  }

  private initChat(): void {
    const chatApp = this.profile.getParameter('CHATAPPVALUE');
    if (!chatApp) return;
    // The widget needs the user's profile, which is only loaded later when the page was reloaded.
    this.loader
      .profile()
      .pipe(
        catchError(() => EMPTY),
        last(null, null),
        switchMap(() => this.app.getChatConfig(currentUserId() ?? '', chatApp)),
        takeUntil(this.session.ended),
      )
      .subscribe({
        next: ({ value }) => value && value.ZV_ChatApp_ID !== null && this.start(value),
        error: (failure) => {
          console.error(failure);
          session.setJson('chatError', failure);
          document.getElementById('checkChatBtn')?.click();
        },
      });
  }

  private start(configuration: ChatConfiguration): void {
    // The layout can be built several times in a session, but the widget must only be started once.
    if (this.started) return;
    if (!this.mayLoadFrom(configuration.ZV_ChatURL)) {
      return console.error(`The chat is off: environment.json doesn't allow ${configuration.ZV_ChatURL}`);
    }
    this.started = true;
    const User = this.profile.user();
    window.chatConfig = { ...configuration, UserID: currentUserId(), User, Labels: this.loadChatLabels() };
    const script = document.createElement('script');
    script.id = 'chat-init';
    script.async = true;
    script.src = 'assets/chat.init.js';
    document.body.append(script);
  }

  /**
   * Whether the chat's script may be loaded from this address. The script can do everything that the portal can, so
   * environment.json has to name its server.
   */
  private mayLoadFrom(url: string): boolean {
    const { protocol, hostname } = new URL(url, location.href);
    const backend = new URL(this.env.API_URL, location.href).hostname;
    const allowed = [backend, ...this.env.setting('chat_hosts').split(/[\s,]+/)];
    const onThisMachine = hostname === 'localhost' || hostname === '127.0.0.1';
    return allowed.includes(hostname) && (protocol === 'https:' || onThisMachine);
  }

  /** The widget's texts. Its keys are those below "CHAT" in lower case, with dots instead of underscores. */
  private loadChatLabels(): ChatLabels {
    const text = (key: string) => this.texts.lookup(`CHAT.${key}`);
    const { GROUP_METADATA: group, ...labels } = core.CHAT;
    const keys = Object.entries(labels).flatMap(([name, entry]) =>
      typeof entry === 'string' ? name : Object.keys(entry).map((part) => `${name}.${part}`),
    );
    return {
      ...Object.fromEntries(keys.map((key) => [key.toLowerCase().replaceAll('_', '.'), text(key)])),
      'group.metadata': Object.fromEntries(Object.keys(group).map((key) => [key, text(`GROUP_METADATA.${key}`)])),
    };
  }

  /** Opens the chat with the sender of the latest push message. */
  showChatPush(): void {
    const sender = session.get('msgTitle');
    const callback = ({ status, data }: { status: string; data: { users: ChatUser[] } }) => {
      if (status !== 'success') return;
      data.users
        .filter(({ userName, userId }) => [userName, String(userId)].includes(String(sender)))
        .forEach(({ userId }) => window.chatCommand?.('loadTab', userId));
      session.remove('msgType', 'msgTitle', 'msgId', 'msg');
    };
    window.chatCommand?.('getUserDetail', { callback });
  }

  hidePreview(): void {
    const element = document.getElementById(preview);
    if (element) element.style.display = 'none';
  }

  /**
   * Removes the widget from the page. If it is still starting this waits for it, because otherwise the next user would see the
   * previous one's chat.
   */
  private signOut(): void {
    if (!this.started) return;
    this.started = false;
    const tryLogout = () => {
      if (!document.getElementById(launcher)) return;
      clearInterval(this.waiting);
      this.logout();
    };
    this.waiting = setInterval(tryLogout, LOOK_FOR_LAUNCHER_EVERY);
    tryLogout();
  }

  private logout(): void {
    document.querySelectorAll(widgetElements).forEach((element) => element.remove());
    startScripts.forEach((id) => document.getElementById(id)?.remove());
    window.chatCommand?.('logout');
    // They contain the user's key to the chat service and his e-mail address.
    delete window.chatConfig;
    delete window.chatWidget?._globals;
  }
}
