/*
 * Takes one certificate file with its password, has both registered, and hands the stored
 * certificate on to the register's form. Submitting runs upload(), which checks the entries and
 * gives the registration an observable that yields the request body once the file is read. The
 * callback then reloads the list and either fills the register or shows a warning. Cancelling and
 * leaving both go through giveUp(), so a registration is not carried over to the next file.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, input, signal, viewChild } from '@angular/core';
import { map } from 'rxjs';
import { holdUnsent } from '@core/screen/unsent';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { manualFocus } from '@core/values/page';
import { Form } from '@forms/form';
import { FormFieldsComponent } from '@forms/form-fields.component';
import { Register } from '@lists/register';
import { ActionsComponent } from '@shared/actions/actions.component';
import { HoldEntriesDirective } from '@shared/actions/hold-entries.directive';
import { FoundQuestionComponent } from '@shared/confirmation/found-question.component';
import { FileUploadComponent } from '@shared/file-upload/file-upload.component';
import { CertificateValues, registered } from './certificate-form';
import { Certificate, CertificateFilter } from './certificate-list';
import { Registration, Upload } from './certificate-registration';

/** The first step of a new certificate: the user uploads its file, which the backend opens with the password and registers. */
@Component({
  selector: 'certificate-upload',
  imports: [
    ActionsComponent,
    FileUploadComponent,
    FormFieldsComponent,
    FoundQuestionComponent,
    HoldEntriesDirective,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <form novalidate [holdEntries]="register().busy()" (submit)="$event.preventDefault(); upload()">
      <tes-file-upload [maxFiles]="1" [showRequiredError]="fileMissing()" />
      <form-fields [form]="form" />
      <p class="alert alert-warning m-0">{{ 'CRUD.CERTIFICATE.PASSWORD_MSG' | translate }}</p>
      <tes-actions [busy]="register().busy()">
        <button type="submit" class="btn btn-primary">{{ 'APP.NEXT' | translate }}</button>
        <button type="button" class="btn btn-secondary" (click)="cancel()">{{ 'APP.CANCEL' | translate }}</button>
      </tes-actions>
    </form>
    <found-question [of]="registration()" />
  `,
  styles: 'form { display: grid; grid-template-columns: minmax(0, 1fr); gap: var(--zv-space-4); }',
})
export class CertificateUploadComponent {
  /**
   * A required query throws when it is read before the view exists, so the constructor touches it
   * only inside the function given to holdUnsent().
   */
  private readonly picker = viewChild.required(FileUploadComponent);

  /** The register whose form goes on with the certificate. */
  readonly register = input.required<Register<CertificateFilter, Certificate, CertificateValues>>();
  /**
   * Comes from the page, which keeps one for its whole life, while this component is rebuilt for
   * each new certificate. That is why its state has to be forgotten here.
   */
  readonly registration = input.required<Registration>();

  protected readonly fileMissing = signal(false);
  protected readonly form = new Form({
    start: { password: '' },
    fields: [
      { kind: 'password', of: 'password', id: 'file-password', label: 'CRUD.CERTIFICATE.PASSWORD', required: true },
    ],
  });

  constructor() {
    // While the screen is sending 'save', the entries don't count as unsent. Otherwise a chosen
    // file is enough, even if the password field is still untouched.
    holdUnsent(() => !this.register().list.screen.sending('save') && (this.picker().hasFiles() || this.form.unsent()));
    // This runs after a successful upload too, since the page replaces this component with the
    // form as soon as the register's values have a certificate id.
    inject(DestroyRef).onDestroy(() => this.giveUp());
  }

  protected upload(): void {
    const picker = this.picker();
    this.fileMissing.set(!picker.hasFiles());
    // The checks stop at the first failure, so without a file the password field isn't checked
    // yet.
    if (this.fileMissing() || !this.form.check() || !picker.isValid()) return;
    // Written back to the form so that the field shows what is really sent: ' abc ' becomes 'abc'.
    // The same text later goes to registered().
    this.form.set({ password: this.form.values().password.trim() });
    const { password: Password } = this.form.values();
    // The password is fixed before the file is read, so later changes in the field don't reach
    // this request.
    const upload = picker.whenRead().pipe(map((Attachments): Upload => ({ Password, Attachments })));
    this.registration().save(upload, (outcome, stored) => {
      const [register, certificate] = [this.register(), stored as Certificate | null];
      // The certificate is stored from now on, even if the user doesn't complete it.
      register.list.reload();
      // Covers an empty answer as well as a certificate without an id. With an id but another
      // outcome than 'stored', only the list is reloaded and the form stays unfilled.
      if (!certificate?.LBR_DigitalCertificate_ID) register.list.screen.tell('warning', 'CRUD.MESSAGES.RECORD_MISSING');
      else if (outcome === 'stored') register.fill(registered(certificate, Password));
    });
  }

  /** A certificate whose answer got lost may be stored, so the list is reloaded. The next file is another certificate. */
  private giveUp(): void {
    if (this.registration().isInDoubt()) this.register().list.reload();
    this.registration().forget();
  }

  /**
   * The component stays on the page after this, so each piece of its state is emptied by hand: the
   * registration, the password, the file and the error.
   */
  protected cancel(): void {
    this.giveUp();
    this.form.reset();
    this.picker().clear();
    this.fileMissing.set(false);
    manualFocus('pagetitle');
  }
}
