import {
  afterRenderEffect,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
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
import { AlertEntry } from '@core/screen/screen';
import { Session } from '@core/session/session.service';
import { refreshedReads } from '@core/storage/storage';
import { TextKey } from '@core/texts/dictionaries';
import { injectTranslate } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { formatDateFilterCurrentTime } from '@core/values/dates';
import { Toasts } from '@core/screen/toasts.service';
import { ServerTextDirective } from '../server-text/server-text.directive';
import { ErrorNoticeComponent } from './error-notice.component';
import { ErrorNotice, ofErrors, ofFailure, ofSignIn, SignInFailure, timedOutRead, withoutError } from './notices';

/** The messages that the panel shows, and removes when the user closes a box. The state of a screen has these members too. */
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

/** The message area of a screen: `<tes-alert [screen]="screen" />`. Panels without a `Screen` use the individual inputs. */
@Component({
  selector: 'tes-alert',
  imports: [ErrorNoticeComponent, ServerTextDirective, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.stays]': '!!screen()' },
  templateUrl: './alert-panel.component.html',
  styleUrl: './alert-panel.component.scss',
})
export class AlertPanelComponent implements AlertState {
  private readonly session = inject(Session);
  private readonly toasts = inject(Toasts);
  private readonly look = injectTranslate();
  private readonly moreInfoUrl = inject(AppEnvService).APP_MORE_INFO_URL;

  /** The state of the screen. Leave it out to use the individual inputs below. */
  readonly screen = input<AlertState>();
  readonly alerts = model<AlertEntry[]>([]);
  readonly errors = model<ServiceError[] | null>(null);
  readonly msgs = model<ServiceMessage[] | null>(null);
  readonly httpError = input<Failure | null>(null);
  readonly httpErrors = linkedSignal<readonly Failure[]>(() => [this.httpError() ?? []].flat());
  /** A failed sign-in. */
  readonly error = model<SignInFailure | null>(null);
  /** Signs the user out as soon as the messages are shown. */
  readonly logoutAlert = input(false, { transform: booleanAttribute });
  /** Set this while the dialog or menu around the panel is closed: new messages are then shown as toasts. */
  readonly outOfSight = input(false);

  private readonly state: Signal<AlertState> = computed(() => this.screen() ?? this);
  private readonly signIn = computed(() => ({ failure: this.error(), at: formatDateFilterCurrentTime() }));

  private readonly failures = computed(() =>
    this.state()
      .httpErrors()
      .flatMap((failure) => ofFailure(failure, this.moreInfoUrl, this.look)),
  );

  private readonly notices = computed<ErrorNotice[]>(() => {
    const { failure, at } = this.signIn();
    return [
      ...ofSignIn(failure, at, this.moreInfoUrl, this.look),
      // Failures with the same text share one box.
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
    afterRenderEffect(() => {
      const fresh = this.boxes().filter(({ source }) => !known.includes(source));
      known = this.boxes().map(({ source }) => source);
      if (!this.outOfSight()) return void (fresh.some(({ notice }) => notice) && goOnAtTitle());
      for (const { type, msg, notice } of fresh)
        this.toasts.show(type === 'danger' ? 'error' : 'info', notice?.error.message ?? msg);
    });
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
    return { type, msg: `<b>${this.look(label)}</b>: ${message.text}`, source: message };
  }

  /** Shows success messages as toasts instead of boxes. */
  private tell(): void {
    const { msgs } = this.state();
    const messages = msgs();
    if (!messages?.length) return;
    const signOut = this.logoutAlert();
    untracked(() => {
      // This must come first, because the end of a session removes all toasts.
      if (signOut && this.session.isLoggedIn()) this.session.logout();
      messages.filter((message) => !isBox(message)).forEach(({ text }) => this.toasts.show('success', text));
      if (!messages.every(isBox)) msgs.set(messages.filter(isBox));
    });
  }

  /**
   * A read whose token expired may time out because the renewal took so long. The next one will work, so that time-out isn't
   * shown.
   */
  private dropForgiven(): void {
    const { httpErrors } = this.state();
    const told = httpErrors().filter((failure) => {
      const read = timedOutRead(failure);
      return !read || refreshedReads.take(read) !== '401';
    });
    if (told.length < httpErrors().length) httpErrors.set(told);
  }
}

/**
 * Lets Tab and screen readers go on at the page's title, above the error. The page doesn't scroll. The focus is only taken from
 * what was pressed: not from a field, where the user types, from a row that he comes back to, or out of a dialog.
 */
function goOnAtTitle(): void {
  const title = document.getElementById('pagetitle');
  if (!title || !document.activeElement?.matches('body, a, button') || document.querySelector('.modal.show')) return;
  title.tabIndex = -1;
  title.focus({ preventScroll: true });
}

const isBox = ({ type }: ServiceMessage): boolean => type !== 'S';
