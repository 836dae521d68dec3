/*
 * Shows the list of certificates with its filter, and for a single record either the upload step
 * or the full form. Both steps work on one Register: the upload fills its form, and once the
 * values hold a certificate id, the template swaps the upload for the form. A search can be held
 * back by the organization filter until the typed organization is found.
 */
import { ChangeDetectionStrategy, Component, viewChild } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { OwnFieldDirective } from '@forms/own-field.directive';
import { Register } from '@lists/register';
import { RegisterFormComponent } from '@lists/register-form.component';
import { RegisterPageComponent } from '@lists/register-page.component';
import { certificateForm, CertificateValues } from './certificate-form';
import { Certificate, CertificateFilter, certificateList, certificateNames } from './certificate-list';
import { injectRegistration } from './certificate-registration';
import { CertificateUploadComponent } from './certificate-upload.component';
import { OrganizationFilterComponent } from './organization-filter.component';

/**
 * The digital certificates of the companies. Creating one starts with the upload of its file; then the form completes what the
 * backend has read from it.
 */
@Component({
  selector: 'certificate',
  imports: [
    CertificateUploadComponent,
    OrganizationFilterComponent,
    OwnFieldDirective,
    RegisterFormComponent,
    RegisterPageComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let filter = register.list.form;
    <ng-template ownField="organization" [form]="filter">
      <!-- Rebuilt after each Clear, so that the texts in its dialog are cleared too. -->
      @for (generation of [filter.generation()]; track generation) {
        <organization-filter
          [screen]="register.list.screen"
          [organization]="filter.values().organization"
          (organizationChange)="filter.enter('organization', $event)"
        />
      }
    </ng-template>
    <register-page [register]="register">
      <ng-template #record>
        @if (register.form.values().LBR_DigitalCertificate_ID) {
          <register-form [register]="register">
            @if (register.form.values().HasPassword) {
              <p class="alert alert-warning mt-3 mb-0">{{ 'CRUD.CERTIFICATE.PASSWORD_CHANGE_MSG' | translate }}</p>
            }
          </register-form>
        } @else {
          <certificate-upload [register]="register" [registration]="registration" />
        }
      </ng-template>
    </register-page>
  `,
})
export class CertificateComponent {
  /**
   * Not a required query, because the filter sits in an ng-template and may not be rendered.
   */
  private readonly organization = viewChild(OrganizationFilterComponent);
  /**
   * Without a rendered filter there is nothing to wait for, so goOn runs at once. Otherwise
   * settle() decides: if nothing new was typed and no lookup is running, it also goes on at once.
   */
  protected readonly register = createRegister((goOn) => {
    const filter = this.organization();
    if (filter) filter.settle(goOn);
    else goOn();
  });
  /**
   * Has to stay below register, because fields are initialized in order and this one reads its
   * screen. Being an initializer also gives it the injection context that inject() needs.
   */
  protected readonly registration = injectRegistration(this.register.list.screen);
}

/**
 * May stand below the class, since field initializers run only when a component is created, after
 * the whole module has been evaluated.
 */
const createRegister = (settle: (goOn: () => void) => void) =>
  new Register<CertificateFilter, Certificate, CertificateValues>(({ screen }) => {
    // One object for both the list and the form, so they work with the same names.
    const names = certificateNames(screen);
    return {
      ...certificateList(names, settle),
      // The values are passed as a function, so they are read when needed and not while the form
      // is still being set up.
      record: (register) => certificateForm(names, () => register.form.values()),
    };
  });
