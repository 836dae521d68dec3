import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  Injectable,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { map, Observable, of, switchMap, tap } from 'rxjs';
import { Answer, hasErrors } from '@core/backend/answer';
import { AppService } from '@core/backend/app.service';
import { Downloads } from '@core/backend/downloads.service';
import { mayHaveHappened } from '@core/backend/failure';
import { HttpClientService } from '@core/backend/http-client.service';
import { filter, text } from '@core/backend/query';
import { Screen } from '@core/screen/screen';
import { TextKey } from '@core/texts/dictionaries';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { ActionsComponent } from '@shared/actions/actions.component';
import { ConfirmationComponent } from '@shared/confirmation/confirmation.component';
import { FileUploadComponent } from '@shared/file-upload/file-upload.component';
import { AttachmentFile } from '@shared/file-upload/zone-file';

/** Describes a spreadsheet that is imported by the backend. */
export interface ImportDefinition {
  labels: { file: TextKey; template: TextKey; import: TextKey };
  /** The template that users fill in. It is an attachment, whose id is in a setting of the backend. */
  template: { setting: string; name: string };
  /** Checks the screen's own fields and shows what is wrong; returns true when nothing is. */
  check?: () => boolean;
  /** Sends the file's content, which is in Base64. */
  sendFile: (content: string) => Observable<Answer>;
}

/**
 * Files that may have been imported although the answer got lost or is still to come. Kept in a service, because the user may
 * leave the screen in the meantime.
 */
@Injectable({ providedIn: 'root' })
class DoubtfulImports {
  readonly contents = new Set<string>();
}

/** An upload field with buttons for the template and the import. Content of the host element is shown above the field. */
@Component({
  selector: 'import-panel',
  imports: [ActionsComponent, ConfirmationComponent, FileUploadComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let labels = definition().labels;
    <form class="widget" novalidate (submit)="$event.preventDefault(); importFile()">
      <!-- Locked while the file is being sent, because the answer resets the fields and would discard newer entries. -->
      <fieldset [disabled]="importing()"><ng-content /></fieldset>
      <fieldset>
        <legend>{{ labels.file | translate }}</legend>
        <tes-file-upload acceptedFiles=".xlsx" [maxFiles]="1" [disabled]="importing()" [showRequiredError]="tried()" />
      </fieldset>
      <tes-actions [busy]="importing()">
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
      (confirm)="again.hide(); send()"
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
  private readonly doubtful = inject(DoubtfulImports).contents;
  private readonly question = viewChild.required(ConfirmationComponent);
  private readonly upload = viewChild.required(FileUploadComponent);

  readonly screen = input.required<Screen>();
  readonly definition = input.required<ImportDefinition>();
  /** Emits when the backend has answered without errors. Until then the file stays in the field, for another try. */
  readonly imported = output<void>();

  protected readonly tried = signal(false);
  protected readonly importing = computed(() => this.screen().sending('import'));

  protected importFile(): void {
    const [screen, upload] = [this.screen(), this.upload()];
    if (this.importing()) return;
    const file: AttachmentFile | undefined = upload.files()[0];
    const isDoubtful = !!file && this.doubtful.has(file.Attachment_Data);
    screen.retryFailed();
    this.tried.set(true);
    if (this.definition().check?.() === false || !file || !upload.isValid()) return;
    if (isDoubtful) this.question().show();
    else this.send();
  }

  protected send(): void {
    const [screen, upload, doubtful] = [this.screen(), this.upload(), this.doubtful];
    const content = upload.files()[0].Attachment_Data;
    const wasDoubtful = doubtful.has(content);
    // If this attempt is refused, the file may still have been imported by an earlier one.
    const refused = () => wasDoubtful || doubtful.delete(content);
    const request = this.definition()
      .sendFile(content)
      .pipe(
        tap({
          subscribe: () => doubtful.add(content),
          next: (answer) => (hasErrors(answer) ? refused() : doubtful.delete(content)),
          error: (reason) => mayHaveHappened(reason) || refused(),
        }),
      );
    const imported = () => {
      this.tried.set(false);
      upload.clear();
      this.imported.emit();
    };
    screen.send('import', request, imported, {
      failed: (reason) => mayHaveHappened(reason) && screen.tell('warning', 'APP.MESSAGES.IMPORT_UNCONFIRMED'),
    });
  }

  protected downloadTemplate(): void {
    this.screen().retryFailed();
    this.screen().send('template', this.downloads.fetch(this.getTemplate()), () => undefined);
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
