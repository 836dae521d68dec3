import { ChangeDetectionStrategy, Component, inject, signal, viewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { RouterLink } from '@angular/router';
import { ADDRESS } from '@core/addresses';
import { Answer, ServiceError } from '@core/backend/answer';
import { AppService, Feedback } from '@core/backend/app.service';
import { mayHaveHappened } from '@core/backend/failure';
import { chosen } from '@core/backend/query';
import { injectScreen } from '@core/screen/screen';
import { holdUnsent } from '@core/screen/unsent';
import { Session } from '@core/session/session.service';
import { currentUserId, local, session } from '@core/storage/storage';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { showFirstFault } from '@core/values/page';
import { ActionsComponent } from '@shared/actions/actions.component';
import { HoldEntriesDirective } from '@shared/actions/hold-entries.directive';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { ConfirmationComponent } from '@shared/confirmation/confirmation.component';
import { FieldComponent } from '@shared/field/field.component';
import { FileUploadComponent } from '@shared/file-upload/file-upload.component';
import { PageTitleComponent } from '@shared/page-title/page-title.component';
import { SelectComponent } from '@shared/select/select.component';
import { map, Observable, switchMap } from 'rxjs';
import { loadUser } from '../known-user';

interface FeedbackType {
  Value: string;
  Name: string;
}

type Reason = ServiceError | string;

/** The backend returns some refusals in the field `error`: as an error, a text, or a list of these. */
function withRefusal(answer: Answer & { error?: Reason | Reason[] }): Answer {
  const reasons = [answer.error || []]
    .flat()
    .map((reason) => (typeof reason === 'string' ? { message: reason } : reason));
  const errors = answer.errors?.length ? answer.errors : reasons;
  return errors.length ? { value: null, errors } : answer;
}

/** A form for sending suggestions and problem reports to the firm. */
@Component({
  selector: '[feedback]',
  imports: [
    ActionsComponent,
    AlertPanelComponent,
    ConfirmationComponent,
    FieldComponent,
    FileUploadComponent,
    FormsModule,
    HoldEntriesDirective,
    PageTitleComponent,
    RouterLink,
    SelectComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './feedback.component.html',
  styleUrl: './feedback.component.scss',
})
export class FeedbackComponent {
  private readonly app = inject(AppService);

  protected readonly screen = injectScreen();
  protected readonly signedIn = inject(Session).isLoggedIn();
  protected readonly types = signal<readonly FeedbackType[]>([]);
  protected readonly type = signal<string | null>(null);
  protected readonly content = signal('');
  protected readonly showTypeError = signal(false);
  protected readonly showContentError = signal(false);
  private readonly upload = viewChild(FileUploadComponent);
  protected readonly question = viewChild.required(ConfirmationComponent);
  /** Whether the answer got lost. Feedback can't be read back, so only the user can decide whether to send it again. */
  private inDoubt = false;

  constructor() {
    holdUnsent(() => !this.screen.sending('feedback') && (!!this.content().trim() || !!this.upload()?.hasFiles()));
    loadUser();
    // The backend only accepts these requests from signed-in users.
    if (this.signedIn) this.loadFeedbackTypes();
  }

  private loadFeedbackTypes(): void {
    const types = this.app.getReferences('ZV_AppFeedback', 'ZV_AppFeedbackType');
    this.screen.run('types', types, ({ value }) => this.types.set(value ?? []), {
      messages: false,
      quiet: true,
      retry: () => this.loadFeedbackTypes(),
    });
  }

  protected save(): void {
    this.screen.retryFailed();
    const upload = this.upload()!;
    this.showTypeError.set(!chosen(this.type()));
    this.showContentError.set(!this.content() || this.content().length > 2000);
    if (this.showTypeError() || this.showContentError() || !upload.isValid()) return showFirstFault();
    if (this.inDoubt) this.question().show();
    else this.send();
  }

  protected send(): void {
    const feedback = { type: this.type()!, content: this.content() };
    const request = this.upload()!
      .whenRead()
      .pipe(switchMap((attachments) => this.post({ ...feedback, attachments })));
    this.screen.send('feedback', request, () => this.clearFields(), {
      failed: (reason) => {
        this.inDoubt = mayHaveHappened(reason);
        if (this.inDoubt) this.screen.tell('warning', 'APP.HELP.FEEDBACK_UNCONFIRMED');
      },
    });
  }

  private post(feedback: Feedback): Observable<Answer> {
    const [userId, appId] = [currentUserId(), local.get('ZV_App_ID')].map((id) => Number.parseInt(id ?? '', 10));
    return this.app.sendFeedback(userId, appId, feedback).pipe(map(withRefusal));
  }

  protected clearFields(): void {
    this.inDoubt = false;
    this.upload()?.clear();
    this.type.set(null);
    this.content.set('');
  }

  /** Remembers this screen, so that the user returns here after signing in. */
  protected returnHere(): void {
    session.set('loginUrl', ADDRESS.feedback);
  }
}
