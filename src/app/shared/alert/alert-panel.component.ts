import {
  afterRenderEffect,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  linkedSignal,
  model,
  Signal,
  untracked,
  WritableSignal,
} from '@angular/core';
import { Failure, ServiceError, ServiceMessage } from '@core/backend/answer';
import { AppEnvService } from '@core/environment/app-env.service';
import { AlertEntry } from '@core/screen/alert';
import { Session } from '@core/session/session.service';
import { refreshedReads } from '@core/storage/storage';
import { TextKey } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { formatDateFilterCurrentTime } from '@core/values/dates';
import { manualFocus } from '@core/values/page';
import { Toasts } from '@core/screen/toasts.service';
import { ErrorNoticeComponent } from './error-notice.component';
import { ErrorNotice, ofErrors, ofFailure, ofSignIn, SignInFailure, timedOutRead, withoutError } from './notices';
import { OwnAction } from './own-action';

/** What the panel shows and, when a box is closed, changes. A screen's state has these members too. */
interface AlertState {
  readonly alerts: WritableSignal<AlertEntry[]>;
  readonly errors: WritableSignal<ServiceError[] | null>;
  readonly msgs: WritableSignal<ServiceMessage[] | null>;
  readonly httpErrors: WritableSignal<readonly Failure[]>;
}

type Box = AlertEntry & { source: unknown; notice?: ErrorNotice };

const messageKinds: Record<string, { type: AlertEntry['type']; label: TextKey }> = {
  I: { type: 'info', label: 'APP.MESSAGES.INFO' },
  W: { type: 'warning', label: 'APP.MESSAGES.WARNING' },
  E: { type: 'danger', label: 'APP.MESSAGES.ERROR' },
};

/** The message area of a screen: `<tes-alert [screen]="screen" />`, or with the single inputs. */
@Component({
  selector: 'tes-alert',
  imports: [ErrorNoticeComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './alert-panel.component.html',
  styleUrl: './alert-panel.component.scss',
})
export class AlertPanelComponent implements AlertState {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly ownAction = inject(OwnAction);
  private readonly session = inject(Session);
  private readonly toasts = inject(Toasts);
  private readonly texts = inject(TextsService);
  private readonly moreInfoUrl = inject(AppEnvService).APP_MORE_INFO_URL;

  /** A screen's whole state; the single inputs are for panels without one. */
  readonly screen = input<AlertState>();
  readonly alerts = model<AlertEntry[]>([]);
  readonly errors = model<ServiceError[] | null>(null);
  readonly msgs = model<ServiceMessage[] | null>(null);
  readonly httpError = input<Failure | null>(null);
  readonly httpErrors = linkedSignal<readonly Failure[]>(() => [this.httpError() ?? []].flat());
  /** The failure of a sign-in. */
  readonly error = model<SignInFailure | null>(null);
  /** Signs the user out once the messages are shown. */
  readonly logoutAlert = input(false, { transform: booleanAttribute });
  /** The dialog or menu that holds the panel is closed: what comes meanwhile is told in a toast. */
  readonly outOfSight = input(false);

  private readonly state: Signal<AlertState> = computed(() => this.screen() ?? this);
  private readonly signIn = computed(() => ({ failure: this.error(), at: formatDateFilterCurrentTime() }));

  private readonly look = (key: TextKey) => this.texts.translateLabel(key);
  private readonly failures = computed(() =>
    this.state()
      .httpErrors()
      .flatMap((failure) => ofFailure(failure, this.moreInfoUrl, this.look)),
  );

  private readonly notices = computed<ErrorNotice[]>(() => {
    const { failure, at } = this.signIn();
    return [
      ...ofSignIn(failure, at, this.moreInfoUrl, this.look),
      // Failures that read the same share one box.
      ...this.failures().filter((notice) => this.alike(notice.source)[0] === notice),
      ...ofErrors(this.state().errors(), this.look),
    ];
  });

  protected readonly boxes = computed<Box[]>(() => {
    const { alerts, msgs } = this.state();
    return [
      ...alerts().map((entry) => ({ ...entry, source: entry })),
      ...this.notices().map((notice) => ({ type: 'danger' as const, msg: '', source: notice.source, notice })),
      ...(msgs() ?? []).filter(isBox).map((message) => this.messageBox(message)),
    ];
  });

  constructor() {
    effect(() => this.dropForgiven());
    effect(() => this.tell());
    let known: unknown[] = [];
    effect(() => {
      const fresh = this.boxes().filter(({ source }) => !known.includes(source));
      known = this.boxes().map(({ source }) => source);
      if (!this.outOfSight()) return;
      for (const { type, msg, notice } of fresh)
        this.toasts.show(type === 'danger' ? 'error' : 'info', notice?.error.message ?? msg);
    });
    let told: unknown[] = [];
    afterRenderEffect(() => {
      const fresh = this.notices().filter(({ source }) => !told.includes(source));
      told = this.notices().map(({ source }) => source);
      // Nobody is thrown out of an open dialog.
      if (fresh.length && !this.outOfSight() && !document.querySelector('.modal.show')) this.bringToNotice(fresh);
    });
  }

  private bringToNotice(fresh: readonly ErrorNotice[]): void {
    if (this.ownAction.take()) return manualFocus('pagetitle');
    const { top, bottom } = this.element.getBoundingClientRect();
    const inView = bottom > 0 && top < window.innerHeight;
    if (this.ownAction.isTyping() && !inView)
      fresh.forEach(({ error }) => this.toasts.show('error', error.message ?? ''));
  }

  protected closeAlert(source: unknown): void {
    const { alerts, errors, msgs, httpErrors } = this.state();
    const others = (entry: unknown) => entry !== source;
    alerts.update((entries) => entries.filter(others));
    errors.update((entries) => entries?.filter(others) ?? null);
    msgs.update((entries) => entries?.filter(others) ?? null);
    for (const closed of this.alike(source))
      httpErrors.update((failures) => failures.flatMap((failure) => withoutError(failure, closed.source) ?? []));
    if (this.error() === source) this.error.set(null);
  }

  private alike(source: unknown): ErrorNotice[] {
    const message = this.failures().find((notice) => notice.source === source)?.error.message;
    return this.failures().filter(({ error }) => error.message === message);
  }

  private messageBox(message: ServiceMessage): Box {
    const { type, label } = messageKinds[message.type] ?? messageKinds['I'];
    return { type, msg: `<b>${this.texts.translateLabel(label)}</b>: ${message.text}`, source: message };
  }

  /** Hands success messages over to the toasts. */
  private tell(): void {
    const { msgs } = this.state();
    const messages = msgs();
    if (!messages?.length) return;
    const signOut = this.logoutAlert();
    untracked(() => {
      // First, as the end of a session closes the toasts.
      if (signOut && this.session.isLoggedIn()) this.session.logout();
      messages.filter((message) => !isBox(message)).forEach(({ text }) => this.toasts.show('success', text));
      if (!messages.every(isBox)) msgs.set(messages.filter(isBox));
    });
  }

  /** A read that met an expired token on its way may run out of time; the next one will not, so nobody is told. */
  private dropForgiven(): void {
    const { httpErrors } = this.state();
    const told = httpErrors().filter((failure) => {
      const read = timedOutRead(failure);
      return !read || refreshedReads.take(read) !== '401';
    });
    if (told.length < httpErrors().length) httpErrors.set(told);
  }
}

const isBox = ({ type }: ServiceMessage): boolean => type !== 'S';
