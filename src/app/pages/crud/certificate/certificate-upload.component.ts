import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { Answer } from '@core/backend/answer';
import { HttpClientService } from '@core/backend/http-client.service';
import { Screen } from '@core/screen/screen';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { manualFocus } from '@core/values/page';
import { Form } from '@forms/form';
import { FormFieldsComponent } from '@forms/form-fields.component';
import { ActionsComponent } from '@shared/actions/actions.component';
import { elementId } from '@shared/element-id';
import { FileUploadComponent } from '@shared/file-upload/file-upload.component';
import { LoadingComponent } from '@shared/loading/loading.component';
import { CertificateValues, registered } from './certificate-form';
import { Certificate } from './certificate-list';

/** The first step of a new certificate: the backend opens its file with the password, and registers it. */
@Component({
  selector: 'certificate-upload',
  imports: [ActionsComponent, FileUploadComponent, FormFieldsComponent, LoadingComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (sending()) {
      <tes-loading />
    }
    <!-- Only hidden meanwhile: a refused registration returns with its file. -->
    <form novalidate [hidden]="sending()" (submit)="$event.preventDefault(); upload()">
      <tes-file-upload [maxFiles]="1" [showRequiredError]="fileMissing()" />
      <form-fields [form]="form" />
      <p class="alert alert-warning m-0">{{ 'CRUD.CERTIFICATE.PASSWORD_MSG' | translate }}</p>
      <tes-actions>
        <button type="submit" class="btn btn-primary">{{ 'APP.NEXT' | translate }}</button>
        <button type="button" class="btn btn-secondary" (click)="cancel()">{{ 'APP.CANCEL' | translate }}</button>
      </tes-actions>
    </form>
  `,
  styles: 'form { display: grid; grid-template-columns: minmax(0, 1fr); gap: var(--zv-space-4); }',
})
export class CertificateUploadComponent {
  private readonly http = inject(HttpClientService);
  private readonly life = inject(DestroyRef);
  private readonly picker = viewChild.required(FileUploadComponent);
  /** A form that is opened later doesn't wait for this one's request. */
  private readonly request = elementId('upload-');

  readonly screen = input.required<Screen>();
  readonly done = output<CertificateValues>();

  protected readonly sending = computed(() => this.screen().sending(this.request));
  protected readonly fileMissing = signal(false);
  protected readonly form = new Form({
    start: { password: '' },
    fields: [
      { kind: 'password', of: 'password', id: 'file-password', label: 'CRUD.CERTIFICATE.PASSWORD', required: true },
    ],
  });

  protected upload(): void {
    const [screen, picker] = [this.screen(), this.picker()];
    screen.clear();
    this.fileMissing.set(picker.isValid() && !picker.files().length);
    if (this.fileMissing() || !this.form.check() || !picker.isValid()) return;
    const password = this.form.values().password.trim();
    this.form.set({ password });
    const use = ({ value }: Answer<Certificate | null>) => {
      if (this.life.destroyed) return;
      if (value?.LBR_DigitalCertificate_ID) this.done.emit(registered(value, password));
      else screen.tell('warning', 'CRUD.MESSAGES.RECORD_MISSING');
    };
    screen.send(
      this.request,
      this.http.odataPost<Certificate | null>('Certificates', { Password: password, Attachments: picker.files() }),
      use,
    );
  }

  protected cancel(): void {
    this.form.reset();
    this.picker().clear();
    this.fileMissing.set(false);
    manualFocus('pagetitle');
  }
}
