/*
 * Collects a type, a text and attachments and sends them to the backend as one piece of feedback.
 * `save` checks the entries and then either sends them or, if an earlier attempt may have arrived,
 * asks the user first. `send` waits for the files to be read before it posts, and `withRefusal`
 * gives refusals the same form as other errors. Success empties the form, while a failure keeps
 * the entries and decides whether the next attempt needs the question.
 */
import { ChangeDetectionStrategy, Component, inject, viewChild } from '@angular/core';
import { RouterLink } from '@angular/router';
import { ADDRESS } from '@core/addresses';
import { Answer, ServiceError } from '@core/backend/answer';
import { AppService, Feedback } from '@core/backend/app.service';
import { mayHaveHappened } from '@core/backend/failure';
import { injectScreen } from '@core/screen/screen';
import { holdUnsent } from '@core/screen/unsent';
import { Session } from '@core/session/session.service';
import { currentUserId, local, session } from '@core/storage/storage';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { showFirstFault } from '@core/values/page';
import { Form } from '@forms/form';
import { FormFieldsComponent } from '@forms/form-fields.component';
import { codes } from '@lookups/references';
import { ActionsComponent } from '@shared/actions/actions.component';
import { HoldEntriesDirective } from '@shared/actions/hold-entries.directive';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { ConfirmationComponent } from '@shared/confirmation/confirmation.component';
import { FileUploadComponent } from '@shared/file-upload/file-upload.component';
import { PageTitleComponent } from '@shared/page-title/page-title.component';
import { map, Observable, switchMap } from 'rxjs';
import { loadUser } from '../known-user';

type Reason = ServiceError | string;

/** The backend returns some refusals in the field `error`: as an error, a text, or a list of these. */
function withRefusal(answer: Answer & { error?: Reason | Reason[] }): Answer {
  // Brings all the forms into one list: 'No' becomes [{ message: 'No' }], a list is flattened by
  // one level, and a missing or empty `error` leaves no reasons.
  const reasons = [answer.error || []]
    .flat()
    .map((reason) => (typeof reason === 'string' ? { message: reason } : reason));
  // The regular errors take precedence; `error` only counts if there are none.
  const errors = answer.errors?.length ? answer.errors : reasons;
  // With errors, the value is dropped, so that an answer can't look like a success and a refusal
  // at once.
  return errors.length ? { value: null, errors } : answer;
}

/** A form for sending suggestions and problem reports to the firm. */
@Component({
  selector: '[feedback]',
  imports: [
    ActionsComponent,
    AlertPanelComponent,
    ConfirmationComponent,
    FileUploadComponent,
    FormFieldsComponent,
    HoldEntriesDirective,
    PageTitleComponent,
    RouterLink,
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
  /**
   * `later` goes with the explicit `load` in the constructor, which only runs for signed-in users.
   */
  private readonly types = codes('ZV_AppFeedback', 'ZV_AppFeedbackType')(this.screen, { later: true });
  protected readonly form = new Form({
    start: { type: null as string | null, content: '' },
    sections: [
      {
        legend: 'SYSTEM.GENERAL',
        fields: [
          {
            kind: 'native',
            of: 'type',
            id: 'type-select',
            label: 'APP.HELP.FEEDBACK_TYPE',
            options: this.types,
            required: true,
            wide: true,
          },
          {
            kind: 'area',
            of: 'content',
            id: 'description-textarea',
            name: 'description',
            label: 'APP.HELP.FEEDBACK_CONTENT',
            required: true,
            max: 2000,
            rows: 5,
            wide: true,
          },
        ],
      },
    ],
  });
  private readonly upload = viewChild(FileUploadComponent);
  protected readonly question = viewChild.required(ConfirmationComponent);
  /** Whether the answer got lost. Feedback can't be read back, so only the user can decide whether to send it again. */
  private inDoubt = false;

  constructor() {
    // Entries count as unsent if there is text other than blanks or a chosen file; the type alone
    // doesn't count. While the feedback is being sent, they don't count either.
    holdUnsent(
      () => !this.screen.sending('feedback') && (!!this.form.values().content.trim() || !!this.upload()?.hasFiles()),
    );
    loadUser();
    // The backend only accepts these requests from signed-in users.
    if (this.signedIn) this.types.load();
  }

  protected save(): void {
    this.screen.retryFailed();
    const upload = this.upload()!;
    // The form is checked without moving the focus, because the upload may have a fault too;
    // `showFirstFault` then deals with both. If the form already fails, `isValid` isn't called.
    if (!this.form.check({ moveFocus: false }) || !upload.isValid()) return showFirstFault();
    if (this.inDoubt) this.question().show();
    else this.send();
  }

  protected send(): void {
    const { type, content } = this.form.values();
    // `switchMap` starts the post only once the files have been read. The type can't be null here,
    // since the form requires it and `save` checks that before sending.
    const request = this.upload()!
      .whenRead()
      .pipe(switchMap((attachments) => this.post({ type: type!, content, attachments })));
    this.screen.send('feedback', request, () => this.clearFields(), {
      failed: (reason) => {
        // Each failure sets this anew, so a clear refusal after a lost answer removes the need for
        // the question.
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
    // Emptied fields hold new feedback, so the doubt about the previous one must not carry over.
    this.inDoubt = false;
    this.upload()?.clear();
    this.form.reset();
  }

  /** Remembers this screen, so that the user returns here after signing in. */
  protected returnHere(): void {
    session.set('loginUrl', ADDRESS.feedback);
  }
}
