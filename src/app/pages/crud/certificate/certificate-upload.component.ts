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
import { Screen } from '@core/screen/screen';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { manualFocus } from '@core/values/page';
import { Form } from '@forms/form';
import { FormFieldsComponent } from '@forms/form-fields.component';
import { ActionsComponent } from '@shared/actions/actions.component';
import { ConfirmationComponent } from '@shared/confirmation/confirmation.component';
import { elementId } from '@shared/element-id';
import { FileUploadComponent } from '@shared/file-upload/file-upload.component';
import { LoadingComponent } from '@shared/loading/loading.component';
import { CertificateValues, registered } from './certificate-form';
import { Certificate } from './certificate-list';
import { Registration, Upload } from './certificate-registration';

const contentOf = (upload: Upload | null) => upload?.Attachments[0].Attachment_Data;

/** The first step of a new certificate: the user uploads its file, which the backend opens with the password and registers. */
@Component({
  selector: 'certificate-upload',
  imports: [
    ActionsComponent,
    ConfirmationComponent,
    FileUploadComponent,
    FormFieldsComponent,
    LoadingComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (sending()) {
      <tes-loading />
    }
    <!-- Only hidden while the file is being sent, so that it is still there if the registration is refused. -->
    <form novalidate [hidden]="sending()" (submit)="$event.preventDefault(); upload()">
      <tes-file-upload [maxFiles]="1" [showRequiredError]="fileMissing()" />
      <form-fields [form]="form" />
      <p class="alert alert-warning m-0">{{ 'CRUD.CERTIFICATE.PASSWORD_MSG' | translate }}</p>
      <tes-actions>
        <button type="submit" class="btn btn-primary">{{ 'APP.NEXT' | translate }}</button>
        <button type="button" class="btn btn-secondary" (click)="cancel()">{{ 'APP.CANCEL' | translate }}</button>
      </tes-actions>
    </form>
    <tes-confirmation
      [message]="'CRUD.UNCONFIRMED.FOUND' | translate: registration().likely()?.Name"
      (reject)="recognise(false)"
      (confirm)="recognise(true)"
    />
  `,
  styles: 'form { display: grid; grid-template-columns: minmax(0, 1fr); gap: var(--zv-space-4); }',
})
export class CertificateUploadComponent {
  private readonly life = inject(DestroyRef);
  private readonly picker = viewChild.required(FileUploadComponent);
  private readonly question = viewChild.required(ConfirmationComponent);
  /** Name of the request. It is different for each form, so that a new form doesn't wait for the request of an earlier one. */
  private readonly request = elementId('upload-');

  readonly screen = input.required<Screen>();
  readonly registration = input.required<Registration>();
  readonly done = output<CertificateValues>();

  protected readonly sending = computed(() => this.screen().sending(this.request) || this.registration().looking());
  protected readonly fileMissing = signal(false);
  protected readonly form = new Form({
    start: { password: '' },
    fields: [
      { kind: 'password', of: 'password', id: 'file-password', label: 'CRUD.CERTIFICATE.PASSWORD', required: true },
    ],
  });

  protected upload(): void {
    const [registration, picker] = [this.registration(), this.picker()];
    this.screen().clear();
    this.fileMissing.set(!picker.hasFiles());
    if (this.fileMissing() || !this.form.check() || !picker.isValid() || !picker.files().length) return;
    this.form.set({ password: this.form.values().password.trim() });
    const upload: Upload = { Password: this.form.values().password, Attachments: picker.files() };
    // A different file has nothing to do with the one whose answer got lost.
    if (contentOf(registration.inDoubt()) !== contentOf(upload)) registration.forget();
    registration.check(
      () => this.life.destroyed || this.register(upload),
      () => this.life.destroyed || this.question().show(),
    );
  }

  private register(upload: Upload): void {
    const [screen, registration] = [this.screen(), this.registration()];
    const use = (answer: Answer) => {
      if (this.life.destroyed) return;
      const value = answer.value as Certificate | null;
      if (value?.LBR_DigitalCertificate_ID) this.done.emit(registered(value, upload.Password));
      else screen.tell('warning', 'CRUD.MESSAGES.RECORD_MISSING');
    };
    screen.send(this.request, registration.create(upload), use, { failed: () => registration.warn() });
  }

  /** Handles the user's answer to whether the certificate found in the backend is the one that he sent. */
  protected recognise(his: boolean): void {
    this.question().hide();
    this.registration().forget();
    // The certificate was registered with the password that opened it. The field may contain another one by now, so none is
    // sent.
    if (his) this.done.emit(registered(this.registration().likely()!, ''));
    else this.upload();
  }

  protected cancel(): void {
    this.form.reset();
    this.picker().clear();
    this.fileMissing.set(false);
    manualFocus('pagetitle');
  }
}
