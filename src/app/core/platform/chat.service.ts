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
    /** Read by the start scripts in the assets folder. */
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
/** All that the widget adds to the page. */
const widgetElements = '[id^="mck-"], .mck-dropdown-menu, [id^="chatwidget"]';

/** The chat widget: an outside service whose script is loaded for users who have a chat. */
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
    // The conversation links lead to "#", which would be another screen here.
    const stay = (event: Event) => (event.target as Element).closest?.('.mck-nav-link') && event.preventDefault();
    document.addEventListener('click', stay, true);
  }

  /** Starts the chat when the app has one and the user too. */
  loadChat(): void {
    // The search for the last user's widget must not end this one's.
    clearInterval(this.waiting);
    this.loader.parameters().subscribe({ next: () => this.initChat(), error: (failure) => console.error(failure) });
  }

  private initChat(): void {
    const chatApp = this.profile.getParameter('CHATAPPVALUE');
    if (!chatApp) return;
    // The widget needs the profile, which comes late after a reload of the page.
    const profile = this.loader.profile().pipe(
      catchError(() => EMPTY),
      last(null, null),
    );
    profile
      .pipe(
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
    // The widget outlives the layout, which may be built several times in a session.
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

  /** The chat's script may do all that the portal may, so its server has to be named by those who run the portal. */
  private mayLoadFrom(url: string): boolean {
    const { protocol, hostname } = new URL(url, location.href);
    const backend = new URL(this.env.API_URL, location.href).hostname;
    const allowed = [backend, ...this.env.setting('chat_hosts').split(/[\s,]+/)];
    const onThisMachine = hostname === 'localhost' || hostname === '127.0.0.1';
    return allowed.includes(hostname) && (protocol === 'https:' || onThisMachine);
  }

  /** The widget's texts by its own names: those of the keys under "CHAT", in lower case with dots. */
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

  /** Opens the conversation with the sender of the message that arrived last. */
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

  /** Takes the widget off the page, as soon as it is there: one that is still starting would show the last user's chat. */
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
    // These two hold the user's key to the chat service, and his address.
    delete window.chatConfig;
    delete window.chatWidget?._globals;
  }
}
