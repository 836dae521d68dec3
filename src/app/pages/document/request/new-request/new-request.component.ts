import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { map, of } from 'rxjs';
import { chosen } from '@core/backend/query';
import { AppEnvService } from '@core/environment/app-env.service';
import { injectScreen } from '@core/screen/screen';
import { holdUnsent, UnsentForms } from '@core/screen/unsent';
import { TextKey } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { focusField, manualFocus, safeLink } from '@core/values/page';
import { ActionsComponent } from '@shared/actions/actions.component';
import { HoldEntriesDirective } from '@shared/actions/hold-entries.directive';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { FieldComponent } from '@shared/field/field.component';
import { FoundQuestionComponent } from '@shared/confirmation/found-question.component';
import { FileUploadComponent } from '@shared/file-upload/file-upload.component';
import { ProgressBarComponent } from '@shared/progress-bar/progress-bar.component';
import { SelectComponent } from '@shared/select/select.component';
import { ServerTextDirective } from '@shared/server-text/server-text.directive';
import { CustomDocumentFormComponent, hasForm } from '../../custom-document-form.component';
import { RequestChoices } from '../request-choices';
import { Entry, missingFields, toRequestFiles } from '../request-rules';
import { RequestSending, toFormData } from './request-sending';

/** The form for a new request. It is cleared after a successful save, and otherwise keeps what was entered. */
@Component({
  selector: 'rqform:not([rid])',
  imports: [
    ActionsComponent,
    AlertPanelComponent,
    CustomDocumentFormComponent,
    FieldComponent,
    FileUploadComponent,
    FoundQuestionComponent,
    HoldEntriesDirective,
    ProgressBarComponent,
    SelectComponent,
    ServerTextDirective,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './new-request.component.html',
  styleUrl: '../request-form.scss',
})
export class NewRequestComponent {
  private readonly texts = inject(TextsService);
  private readonly unsent = inject(UnsentForms);
  private readonly upload = viewChild(FileUploadComponent);
  protected readonly document = viewChild(CustomDocumentFormComponent);

  protected readonly screen = injectScreen();
  protected readonly choices = new RequestChoices(this.screen);
  protected readonly typed = signal('');
  protected readonly description = computed(() => {
    const preset = this.choices.preset();
    return preset ? this.texts.translateLabel(preset) : this.typed();
  });
  /** The field for files, unless the type takes none. */
  private readonly attachments = computed(() => (this.choices.preset() ? undefined : this.upload()));
  /** Whether the user has tried to save. From then on, missing values are marked. */
  private readonly tried = signal(false);
  protected readonly missing = computed(() =>
    this.tried() ? missingFields(this.entry(), this.choices.needsFile() && !this.upload()?.hasFiles()) : [],
  );

  private readonly table = computed(() => this.choices.type()?.related.table);

  /** Whether a file is missing that is required by the type, or by the entries in the document's form. */
  protected readonly fileMissing = computed(
    () =>
      this.missing().includes('attachments') ||
      (!!this.document()?.operations?.asksForFile() && !this.upload()?.hasFiles()),
  );
  private readonly template = safeLink(inject(AppEnvService).setting('request_template_url'));
  /** Address of a template for the required file; null if the type requires none. */
  protected readonly templateOffer = computed(() => (this.choices.needsFile() ? this.template : null));

  protected readonly requests = new RequestSending(this.screen, () => this.document()?.operations ?? null);
  protected readonly sending = computed(() => this.screen.sending('save') || this.screen.sending('cancel'));
  protected readonly busy = computed(() => {
    const awaited = hasForm(this.table()) && !this.document()?.documentLoad();
    return this.sending() || this.screen.sending('give up') || this.choices.loading() || awaited;
  });

  constructor() {
    const { unsettled } = this.requests;
    holdUnsent(() => {
      const stored = unsettled.holdsDocument() && !this.screen.sending('give up');
      return !this.sending() && (!!this.typed().trim() || !!this.upload()?.hasFiles() || stored);
    });
    // When the user chooses another type, everything that was sent for the previous one is withdrawn.
    effect(() => {
      this.choices.type();
      untracked(() => {
        unsettled.giveUp();
        // `unsettled` looks for a request in doubt. The next save must not take it for the request of the new type.
        this.requests.forget();
      });
    });
  }

  protected save(): void {
    this.tried.set(true);
    this.choices.retry();
    // The request would be useless without its document, so this loads the form again.
    if (hasForm(this.table()) && !this.document()?.operations) return this.document()?.retry();
    if (this.missing().length || this.attachments()?.isValid() === false) return this.showFaults();
    // The user may leave while the files are being read, so everything else is taken along now.
    const [entry, document] = [this.entry() as Entry, this.document()?.operations];
    const filled = (this.attachments()?.whenRead() ?? of([])).pipe(
      map((files) => ({ entry: { ...entry, files: toRequestFiles(files) }, document: document?.form.values() })),
    );
    this.requests.save(filled, (outcome) => outcome === 'stored' && this.clear({ saved: true }));
  }

  private showFaults(): void {
    focusField(this.missing()[0] ?? 'attachments');
    // Makes the document's form show its errors too.
    this.document()?.operations?.prepare(false, toFormData(this.entry()));
  }

  /**
   * Handles the choice of a group or type. It replaces the form of the document, so the user has to confirm it if he has
   * entered something there.
   */
  protected async choose(
    choice: 'chooseGroup' | 'chooseType',
    id: number | null,
    field: SelectComponent,
  ): Promise<void> {
    const losses = (): TextKey[] => (this.document()?.operations?.unsent() ? ['REQUEST.REPLACE_DOCUMENT'] : []);
    if (await this.unsent.agrees(losses)) this.choices[choice](id);
    else field.restore();
  }

  /** Converts the value of a select to an id. An empty select returns the text "null". */
  protected idOf(choice: unknown): number | null {
    return chosen(choice) ? Number(choice) : null;
  }

  protected cancel(): void {
    this.screen.clear();
    this.requests.unsettled.giveUp(() => {
      this.clear({ saved: false });
      manualFocus('pagetitle');
    });
  }

  private clear(after: { saved: boolean }): void {
    this.requests.forget();
    this.tried.set(false);
    // What was entered for another type hasn't been sent with a type that takes neither text nor files.
    if (!after.saved || !this.choices.preset()) {
      this.typed.set('');
      this.upload()?.clear();
    }
    this.document()?.operations?.clearRequest(after);
    this.choices.reset();
  }

  private entry(): Partial<Entry> {
    return {
      group: this.choices.group(),
      type: this.choices.type(),
      priority: this.choices.priority(),
      description: this.description(),
      files: toRequestFiles(this.attachments()?.files() ?? []),
    };
  }
}
