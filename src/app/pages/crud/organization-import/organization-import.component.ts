/*
 * Leads the user through the import and connects the file picker, the sheet conversion and the
 * sender. `upload` reads the file and puts the converted content into `conversion`; `send` takes
 * the families from there and puts the outcome into `result`. Choosing another file discards the
 * conversion, so data of an old file can't be sent under a new one. If reading fails in either
 * step, `pickAgain` leads back to the start. The sender outlives the single attempts, which lets a
 * repeated import skip what is already stored.
 */
import { ChangeDetectionStrategy, Component, inject, signal, viewChild } from '@angular/core';
import { map, switchMap } from 'rxjs';
import { Answer } from '@core/backend/answer';
import { HttpClientService } from '@core/backend/http-client.service';
import { send } from '@core/backend/read';
import { injectScreen } from '@core/screen/screen';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { getOrganizations } from '@lookups/organizations';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { FileUploadComponent } from '@shared/file-upload/file-upload.component';
import { LoadingComponent } from '@shared/loading/loading.component';
import { PageTitleComponent } from '@shared/page-title/page-title.component';
import { ConversionError, Workbook } from '@shared/sheet-import/sheet-definition';
import { SheetImportService } from '@shared/sheet-import/sheet-import.service';
import { TableCellDirective } from '@shared/table/table-cell.directive';
import { TableSettings } from '@shared/table/table-settings';
import { TableComponent } from '@shared/table/table.component';
import { WizardStepComponent } from '@shared/wizard/wizard-step.component';
import { WizardComponent } from '@shared/wizard/wizard.component';
import { OrganizationSender, Refusal, Result } from './organization-sender';
import { Conversion, convert, sheets } from './organization-sheet';

const FIELDS = 'DOCUMENT.UPLOAD.ERRORS.FIELDS';

/** Creates companies and branches from a spreadsheet in three steps: choose the file, check its content, send it. */
@Component({
  selector: '[organization]',
  imports: [
    AlertPanelComponent,
    FileUploadComponent,
    LoadingComponent,
    PageTitleComponent,
    TableCellDirective,
    TableComponent,
    TranslatePipe,
    WizardComponent,
    WizardStepComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './organization-import.component.html',
})
export class OrganizationImportComponent {
  private readonly http = inject(HttpClientService);
  private readonly texts = inject(TextsService);
  private readonly sheetImport = inject(SheetImportService);
  private readonly wizard = viewChild.required(WizardComponent);
  private readonly picker = viewChild.required(FileUploadComponent);
  /**
   * Must stay the same object for all attempts on this screen, because it remembers the stored
   * records by their content. A new sender would post them again, and the backend would refuse
   * them as duplicates.
   */
  private readonly sender = new OrganizationSender(
    {
      post: (record) => this.http.odataPost('Organizations', record),
      // Needed for records whose answer got lost: the sender looks their code up before it posts
      // them a second time.
      find: (code) => send(this.http, getOrganizations(code)),
    },
    (key) => this.texts.translateLabel(key),
  );

  protected readonly screen = injectScreen();
  protected readonly fileMissing = signal(false);
  protected readonly fileName = signal('');
  /** The content of the file. Null if there is nothing to import; undefined until it has been read. */
  protected readonly conversion = signal<Conversion | null | undefined>(undefined);
  protected readonly result = signal<Result | null>(null);

  protected readonly errorTable: TableSettings<ConversionError> = {
    search: false,
    columns: [
      { caption: `${FIELDS}.TITLE`, field: 'error' },
      { caption: `${FIELDS}.SHEET`, field: 'sheet' },
      { caption: `${FIELDS}.LINE`, field: 'line', type: 'number', class: 'numeric-cell' },
      { caption: `${FIELDS}.COLUMN`, field: 'column' },
      { caption: `${FIELDS}.OBSERVATION`, field: 'observation' },
    ],
  };
  /**
   * A record can be refused for several reasons, which share one cell: ['Exists', 'Closed'] is
   * shown as "Exists Closed".
   */
  protected readonly refusalTable: TableSettings<Refusal> = {
    search: false,
    columns: [
      { caption: 'APP.ORGANIZATION.DETAILS.CODE', field: 'identificationCode' },
      { caption: 'APP.ORGANIZATION.DETAILS.NAME', field: 'tradingName' },
      { caption: 'SYSTEM.UPLOAD.ERROR_TITLE', field: 'reasons', value: ({ reasons }) => reasons.join(' ') },
    ],
  };

  /** Discards the data of the previous file when another one is chosen. */
  protected forgetFile(): void {
    // The key has to be the one under which `upload` runs the reading.
    this.screen.drop('read');
    this.conversion.set(undefined);
    this.wizard().closeLaterSteps();
  }

  protected upload(): void {
    const picker = this.picker();
    // Set on every attempt, so that the message disappears once a file has been chosen. A file
    // that is present but not valid ends the upload in the next line without this message.
    this.fileMissing.set(!picker.hasFiles());
    if (!picker.hasFiles() || !picker.isValid()) return;
    this.screen.clear();
    // Has to come before the wizard moves on, because it closes the later steps. It also sets
    // `conversion` back to undefined, which stands for a file that is still being read.
    this.forgetFile();
    this.wizard().next();
    const reading = picker.whenRead<File>().pipe(
      switchMap(async ([file]) => {
        // Set before the file is read, so the name is known while the reading still runs. Only the
        // first file of the picker is used.
        this.fileName.set(file.name);
        return { value: await this.sheetImport.read(file) };
      }),
    );
    const use = ({ value }: { value: Workbook }) => this.conversion.set(convert(this.sheetImport.start(sheets, value)));
    this.screen.run('read', reading, use, { failed: () => this.pickAgain() });
  }

  /** Leads back to the first step, because the file couldn't be read or has changed. */
  private pickAgain(): void {
    const wizard = this.wizard();
    // The step is changed before `forgetFile` closes the later ones, since the user may still be
    // on one of those.
    wizard.goToStep(wizard.steps()[0]);
    this.forgetFile();
  }

  protected send(): void {
    // Removes the outcome of an earlier attempt, so that its refusals aren't taken for those of
    // the new one.
    this.result.set(null);
    this.wizard().next();
    // Requires a file that was read and has data: with null or undefined in `conversion`, this
    // line would throw.
    const { families } = this.conversion()!;
    // The file is read again only to find out whether it has changed since it was checked.
    const request = this.picker()
      .whenRead()
      .pipe(
        switchMap(() => this.sender.send(families)),
        map((result) => this.answerOf(result)),
      );
    const show = ({ value }: Answer<Result>) => {
      this.result.set(value);
      // The sender has already reduced the failures to one for each different reason, so ten
      // records with the same timeout lead to one message instead of ten.
      value.failures.forEach((failure) => this.screen.buildHttpError(failure));
    };
    // Refused records don't count as a failure of this request; they arrive in the result.
    // `failed` is there for errors that end the whole run, such as a file that can't be read any
    // more.
    this.screen.send('send', request, show, { messages: false, failed: () => this.pickAgain() });
  }

  /** Adds an error message for a user who has left the screen; if he hasn't, the table shows the refused records. */
  private answerOf(result: Result): Answer<Result> {
    const { refusals, unconfirmed } = result;
    // The refusals include the unconfirmed records, which get a message of their own. With 6
    // refusals of which 2 are unconfirmed, the first message counts 4.
    const refused = refusals.length - unconfirmed;
    // A count of 0 stays in the list as 0 and is dropped below along with empty texts. With 0
    // refused and 2 unconfirmed, one message remains.
    const texts = [
      refused && this.texts.translateLabel('CRUD.ORGANIZATION.REFUSED_COUNT', refused),
      unconfirmed && this.texts.translateLabel('APP.MESSAGES.IMPORT_UNCONFIRMED'),
    ];
    return { value: result, messages: texts.flatMap((text) => (text ? [{ type: 'E', text }] : [])) };
  }
}
