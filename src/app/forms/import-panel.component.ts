import {
  ChangeDetectionStrategy,
  Component,
  inject,
  InjectionToken,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { map, Observable, of, switchMap, tap, throwError } from 'rxjs';
import { Answer, Failure, hasErrors, ServiceError } from '@core/backend/answer';
import { AppService } from '@core/backend/app.service';
import { Downloads } from '@core/backend/downloads.service';
import { mayHaveHappened } from '@core/backend/failure';
import { HttpClientService } from '@core/backend/http-client.service';
import { filter, text } from '@core/backend/query';
import { Screen } from '@core/screen/screen';
import { TextKey } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { ActionsComponent } from '@shared/actions/actions.component';
import { HoldEntriesDirective } from '@shared/actions/hold-entries.directive';
import { ConfirmationComponent } from '@shared/confirmation/confirmation.component';
import { FileUploadComponent } from '@shared/file-upload/file-upload.component';

const UNCONFIRMED = 'APP.MESSAGES.IMPORT_UNCONFIRMED';

/** Describes a spreadsheet that is imported by the backend. */
export interface ImportDefinition {
  labels: { file: TextKey; template: TextKey; import: TextKey };
  /** The template that users fill in. It is an attachment, whose id is in a setting of the backend. */
  template: { setting: string; name: string };
  /** Checks the screen's own fields and shows what is wrong; returns true when nothing is. */
  check?: () => boolean;
  /** Converts the file's content, which is in Base64, and the screen's own fields to what is sent. */
  toBody: (content: string) => object;
  send: (body: object) => Observable<Answer>;
}

/**
 * What may have been imported although the answer got lost or is still to come. Kept outside the panel, because the user may leave
 * the screen in the meantime.
 */
const DOUBTFUL = new InjectionToken('doubtful imports', { factory: () => new Set<string>() });

/** An upload field with buttons for the template and the import. Content of the host element is shown above the field. */
@Component({
  selector: 'import-panel',
  imports: [ActionsComponent, ConfirmationComponent, FileUploadComponent, HoldEntriesDirective, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let labels = definition().labels;
    <form
      class="widget"
      novalidate
      [holdEntries]="screen().sending('import')"
      (submit)="$event.preventDefault(); importFile()"
    >
      <fieldset><ng-content /></fieldset>
      <fieldset>
        <legend>{{ labels.file | translate }}</legend>
        <tes-file-upload acceptedFiles=".xlsx" [maxFiles]="1" [showRequiredError]="tried()" />
      </fieldset>
      <tes-actions [busy]="screen().sending('import')">
        <button type="button" class="btn btn-secondary" (click)="downloadTemplate()">
          {{ labels.template | translate }}
        </button>
        <button type="submit" class="btn btn-primary">{{ labels.import | translate }}</button>
      </tes-actions>
    </form>
    <tes-confirmation
      #again
      message="APP.MESSAGES.IMPORT_AGAIN"
      (reject)="again.hide()"
      (confirm)="again.hide(); importFile(true)"
    />
  `,
  styles: `
    form {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--zv-space-4);
      max-width: 40rem;
      padding: var(--zv-space-4);
    }

    fieldset:empty {
      display: none;
    }

    tes-actions {
      justify-content: space-between;
    }
  `,
})
export class ImportPanelComponent {
  private readonly app = inject(AppService);
  private readonly http = inject(HttpClientService);
  private readonly downloads = inject(Downloads);
  private readonly doubtful = inject(DOUBTFUL);
  /** The error of an import that wasn't sent, because an earlier one may have been carried out. */
  private readonly unconfirmed: ServiceError = { message: inject(TextsService).translateLabel(UNCONFIRMED) };
  private readonly question = viewChild.required(ConfirmationComponent);
  private readonly upload = viewChild.required(FileUploadComponent);

  readonly screen = input.required<Screen>();
  readonly definition = input.required<ImportDefinition>();
  /** Emits when the backend has answered. True if it has imported the file, which is then taken out of the field. */
  readonly answered = output<boolean>();

  protected readonly tried = signal(false);

  /** `agreed` is true if the user wants to import the file although that may have happened before. */
  protected importFile(agreed = false): void {
    const [screen, upload, { check }] = [this.screen(), this.upload(), this.definition()];
    screen.retryFailed();
    this.tried.set(true);
    if (check?.() === false || !upload.hasFiles() || !upload.isValid()) return;
    const request = upload.whenRead().pipe(switchMap(([file]) => this.sendOnce(file.Attachment_Data, agreed)));
    const imported = () => {
      this.clear();
      this.answered.emit(true);
    };
    const failed = (reason: Answer | Failure) => {
      if (reason === this.unconfirmed) this.question().show();
      else if (mayHaveHappened(reason)) screen.tell('warning', UNCONFIRMED);
      else if (hasErrors(reason as Answer)) this.answered.emit(false);
    };
    screen.send('import', request, imported, { failed });
  }

  private sendOnce(content: string, agreed: boolean): Observable<Answer> {
    const { doubtful } = this;
    const { send, toBody } = this.definition();
    // Without the file's content, because the lines of a corrected file would be stored beside the first ones.
    const key = JSON.stringify(toBody(''));
    const wasDoubtful = doubtful.has(key);
    if (wasDoubtful && !agreed) return throwError(() => this.unconfirmed);
    // If this attempt is refused, an earlier one may still have been carried out.
    const refused = () => wasDoubtful || doubtful.delete(key);
    return send(toBody(content)).pipe(
      tap({
        subscribe: () => doubtful.add(key),
        next: (answer) => (hasErrors(answer) ? refused() : doubtful.delete(key)),
        error: (reason) => mayHaveHappened(reason) || refused(),
      }),
    );
  }

  /** Empties the upload field. */
  clear(): void {
    this.tried.set(false);
    this.upload().clear();
  }

  protected downloadTemplate(): void {
    this.screen().retryFailed();
    this.screen().send('template', this.downloads.fetch(this.getTemplate()), () => undefined, { reads: true });
  }

  private getTemplate(): Observable<Answer> {
    const { setting, name } = this.definition().template;
    return this.http.odata<{ Value: string }[]>('AD_SysConfig', { query: filter(text('Name', setting)) }).pipe(
      switchMap((found) => {
        const id = Number.parseInt(found?.value?.[0]?.Value, 10);
        if (hasErrors(found) || Number.isNaN(id)) return of({ ...found, value: null });
        return this.app
          .getFile({ AD_Attachment_ID: id, Attachment_Name: name })
          .pipe(map((file) => ({ ...file, messages: [...(found.messages ?? []), ...(file?.messages ?? [])] })));
      }),
    );
  }
}
