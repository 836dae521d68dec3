/*
 * Loads the request whenever its id changes and derives facts, history and files from it through
 * computed signals. A save checks the input, waits for the chosen files to be read and hands
 * everything to `RequestPosting`, which deals with the document and the request. The input is
 * cleared and the parent told only after success, so a failed attempt can be repeated with the
 * same text and files. Cancelling drops the input and lets `RequestPosting` bring back a document
 * whose request wasn't closed.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { of, switchMap } from 'rxjs';
import { Answer, ServiceMessage } from '@core/backend/answer';
import { Downloads } from '@core/backend/downloads.service';
import { injectScreen } from '@core/screen/screen';
import { holdUnsent } from '@core/screen/unsent';
import { session } from '@core/storage/storage';
import { TextsService } from '@core/texts/texts.service';
import { TranslateAnyPipe, TranslatePipe } from '@core/texts/translate.pipe';
import { focusField } from '@core/values/page';
import { ActionsComponent } from '@shared/actions/actions.component';
import { HoldEntriesDirective } from '@shared/actions/hold-entries.directive';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { FactsComponent } from '@shared/facts/facts.component';
import { FieldComponent } from '@shared/field/field.component';
import { FileTableComponent } from '@shared/file-table/file-table.component';
import { FileUploadComponent } from '@shared/file-upload/file-upload.component';
import { DateFormatPipe } from '@shared/format/date-format.pipe';
import { LoadingComponent } from '@shared/loading/loading.component';
import { injectPictures } from '@shared/person/pictures';
import { ProgressBarComponent } from '@shared/progress-bar/progress-bar.component';
import { TimelineComponent } from '@shared/timeline/timeline.component';
import { CustomDocumentFormComponent, hasForm } from '../../custom-document-form.component';
import { priorityList } from '../priorities';
import { RequestDetails } from '../request-records';
import { toRequestFiles } from '../request-rules';
import { RequestService } from '../request.service';
import { pictureIds, toFacts, toTimeline } from './request-facts';
import { RequestPosting, WorkflowDocument } from './request-posting';

/** Shows a request with its history. With `transaction` "change", the user can add posts and files or close the request. */
@Component({
  selector: 'rqform[rid]',
  imports: [
    ActionsComponent,
    AlertPanelComponent,
    CustomDocumentFormComponent,
    FactsComponent,
    FieldComponent,
    FileTableComponent,
    FileUploadComponent,
    HoldEntriesDirective,
    LoadingComponent,
    ProgressBarComponent,
    TimelineComponent,
    TranslateAnyPipe,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './shown-request.component.html',
  styleUrls: ['../request-form.scss', './shown-request.component.scss'],
})
export class ShownRequestComponent {
  private readonly service = inject(RequestService);
  private readonly downloads = inject(Downloads);
  private readonly dates = inject(DateFormatPipe);
  private readonly texts = inject(TextsService);
  private readonly upload = viewChild(FileUploadComponent);
  /**
   * Undefined as long as the template shows no document form, hence the `?.` wherever it is read.
   */
  protected readonly document = viewChild(CustomDocumentFormComponent);

  readonly transaction = input.required<'change' | 'display'>();
  readonly rid = input.required<number>();
  /** Emits when a post was stored, with the backend's messages. */
  readonly showAndRefreshTable = output<ServiceMessage[]>();

  protected readonly screen = injectScreen();
  /**
   * Has to be created in a field or the constructor, because it injects services itself. It also
   * ties itself to the destruction of this component, and it needs `screen` from the line above.
   * One instance serves all attempts, as it remembers what became of earlier ones.
   */
  private readonly posting = new RequestPosting(this.screen);
  private readonly pictures = injectPictures(80);
  private readonly priorities = priorityList(this.screen).load();
  private readonly details = signal<RequestDetails | null>(null);
  /**
   * Stays null until the priorities are there too. Facts, history and files all build on this
   * signal, so none of them shows a request whose priority has no text yet.
   */
  protected readonly request = computed(() => (this.priorities.loading() ? null : this.details()));
  protected readonly facts = computed(() => {
    const priority = (value: string | null) => this.priorities.textOf(value);
    return this.request() ? toFacts(this.request()!, priority, this.pictures, this.dates) : [];
  });
  protected readonly history = computed(() => {
    const kinds = {
      post: this.texts.translateLabel('REQUEST.POST'),
      summary: this.texts.translateLabel('REQUEST.SUMMARY'),
    };
    return this.request() ? toTimeline(this.request()!, this.pictures, kinds) : [];
  });
  /**
   * The table gets objects with a name, and `download` takes the same shape back.
   */
  protected readonly files = computed(() =>
    (this.request()?.Attachment?.Attachment_Files ?? []).map((name) => ({ name })),
  );

  protected readonly post = signal('');
  /** Whether the document is a draft, which can be saved without a post. */
  protected readonly isDraft = computed(() => this.document()?.documentLoad()?.status === 'DR');
  /** Which button the user has tried. From then on, a missing post is marked. */
  private readonly tried = signal<'save' | 'close' | null>(null);
  /**
   * Closing needs a post even for a draft, while saving a draft doesn't. As long as the document
   * isn't loaded, `isDraft` is false, so a save then counts as one that needs a post.
   */
  protected readonly postMissing = computed(
    () => !this.post().trim() && (this.tried() === 'close' || (this.tried() === 'save' && !this.isDraft())),
  );
  readonly sending = computed(() => this.screen.sending('save'));
  /** Saving and closing also affect the document, so both buttons wait until it is loaded. */
  protected readonly busy = computed(
    () =>
      this.sending() ||
      this.screen.sending('reopen') ||
      (hasForm(this.request()?.TableName) && !this.document()?.documentLoad()),
  );

  constructor() {
    // Text and files no longer count as unsent once they are on their way. A post of blanks
    // doesn't count either.
    holdUnsent(() => !this.sending() && (!!this.post().trim() || !!this.upload()?.hasFiles()));
    effect(() => {
      // Read outside `untracked`, so that a new id loads the new request.
      const id = this.rid();
      // Without `untracked`, signals read while the call is started would become triggers of this
      // effect and could load the request again.
      untracked(() => this.screen.run('request', this.service.getDetails(id), ({ value }) => this.show(value)));
    });
  }

  private show(request: RequestDetails | null): void {
    if (!request) return this.screen.errors.set([{ message: this.texts.translateLabel('REQUEST.NOT_FOUND') }]);
    // Needed by the link to the screen for changes, and by the form for timesheet adjustments.
    session.set('currentId', request.R_Request_ID);
    session.set('DocumentNo', request.DocumentNo);
    this.pictures.load(pictureIds(request));
    this.details.set(request);
  }

  protected save(close = false): void {
    // Without the document's form, closing the request would leave the document active.
    if (this.document()?.failed()) return this.document()?.retry();
    // Must be set before `postMissing` is read, which is false as long as no button was tried.
    this.tried.set(close ? 'close' : 'save');
    if (this.postMissing()) return focusField('post-textarea');
    // Compares with false, because without an upload field the result is undefined and the save
    // should go on.
    if (this.upload()?.isValid() === false) return focusField('attachments');
    // Runs only after success. The input is emptied before the parent hears of it.
    const stored = ({ messages }: Answer) => {
      this.clear();
      this.showAndRefreshTable.emit(messages ?? []);
    };
    // The user may leave while the files are being read, so everything else is taken along now.
    const [request, document, Result] = [this.request()!, this.workflowDocument(), this.post()];
    // `store` is called only when the files have been read; without an upload field an empty list
    // takes their place at once.
    const post = (this.upload()?.whenRead() ?? of([])).pipe(
      switchMap((files) => {
        // The key `CloseRequest` is left out when only saving, instead of being sent as false.
        const change = { Result, Files: toRequestFiles(files), ...(close ? { CloseRequest: true as const } : {}) };
        return this.posting.store(request, change, document);
      }),
    );
    // After a failure the input stays, and `warn` adds an alert only if it is unclear what was
    // stored or the document couldn't be reactivated.
    this.screen.send('save', post, stored, { messages: false, failed: () => this.posting.warn() });
  }

  /**
   * Null makes `RequestPosting` send the post alone, without touching a document.
   */
  private workflowDocument(): WorkflowDocument | null {
    const operations = this.document()?.operations;
    return operations?.workflow ? { operations, status: this.document()?.documentLoad()?.status } : null;
  }

  /**
   * `giveUp` does nothing unless the document was closed for a request that may still be open.
   * Otherwise it sends "reopen", and `busy` blocks both buttons until that has ended.
   */
  protected cancel(): void {
    this.screen.clear();
    this.posting.giveUp();
    this.clear();
    const document = this.document();
    // The document's form is reset only if it holds entries that weren't sent.
    if (!document?.operations?.unsent()) return;
    // For a table with a form, `busy` is true from here until a document is loaded again.
    document.documentLoad.set(null);
    document.operations.clearRequest({ saved: false });
  }

  private clear(): void {
    // If this kept its value, the emptied post would be marked as missing right away.
    this.tried.set(null);
    this.post.set('');
    this.upload()?.clear();
  }

  protected download({ name }: { name: string }): void {
    this.screen.clear();
    // The file is asked for by request id and name, as the details contain only the names of the
    // attachments.
    const file = this.downloads.fetch(this.service.getFile(this.rid(), name));
    this.screen.run('file', file, () => undefined, { quiet: true });
  }
}
