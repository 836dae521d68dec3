/*
 * Shows a customer's membership in the reference programme and lets him accept its rules. State
 * and requests are held by `Joining`; the template binds to it and passes on submit and cancel.
 * The component itself only adds the address for the link to the regulation.
 */
import { ChangeDetectionStrategy, Component, computed } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { safeLink } from '@core/values/page';
import { FormFieldsComponent } from '@forms/form-fields.component';
import { OwnFieldDirective } from '@forms/own-field.directive';
import { ActionsComponent } from '@shared/actions/actions.component';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { LoadingComponent } from '@shared/loading/loading.component';
import { PageTitleComponent } from '@shared/page-title/page-title.component';
import { Joining } from './joining';

/**
 * The loading sign is only the alternative to a missing membership, so the form stays in place
 * while the membership is sent or read again. With no membership and nothing under way, just the
 * title and the alerts remain.
 */
@Component({
  selector: '[crpsignin]',
  imports: [
    ActionsComponent,
    AlertPanelComponent,
    FormFieldsComponent,
    LoadingComponent,
    OwnFieldDirective,
    PageTitleComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-page-title />
    <tes-alert [screen]="joining.screen" />
    @if (joining.membership(); as membership) {
      <form class="widget" novalidate (submit)="$event.preventDefault(); joining.send()">
        <form-fields [form]="joining.form" />
        <ng-template ownField="regulation" [form]="joining.form">
          @if (regulation(); as address) {
            <a target="_blank" rel="noopener" [href]="address">{{ membership.Regulation }}</a>
          } @else {
            {{ membership.Regulation }}
          }
        </ng-template>
        <tes-actions [busy]="joining.busy()">
          <button type="submit" class="btn btn-primary" [disabled]="!joining.canSend()">
            {{ 'APP.SEND' | translate }}
          </button>
          <button type="button" class="btn btn-secondary" [disabled]="!joining.editable()" (click)="joining.cancel()">
            {{ 'APP.CANCEL' | translate }}
          </button>
        </tes-actions>
      </form>
    } @else if (joining.busy()) {
      <tes-loading />
    }
  `,
  styles: `
    form {
      max-width: var(--zv-form-width);
      padding: var(--zv-space-4);
      overflow-wrap: anywhere;
    }

    tes-actions {
      margin-top: var(--zv-space-4);
    }
  `,
})
export class CrpSigninComponent {
  /**
   * `Joining` calls `inject`, so it has to be created here or in the constructor, not later in an
   * event handler.
   */
  protected readonly joining = new Joining();
  /**
   * Without a usable address, the template shows the regulation as plain text instead of a link.
   */
  protected readonly regulation = computed(() => safeLink(this.joining.membership()?.Regulation));
}
