/*
 * Lets the user pick an employee and downloads a PDF that the backend creates for that person.
 * Submitting the form checks it, builds the query from the chosen employee and passes the answer
 * on as a download. The screen object ties this together: it runs the call and is also what the
 * alert panel in the template gets.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Downloads } from '@core/backend/downloads.service';
import { FileRecord } from '@core/backend/file-content';
import { HttpClientService } from '@core/backend/http-client.service';
import { bare, filter, text } from '@core/backend/query';
import { Read, send } from '@core/backend/read';
import { injectScreen } from '@core/screen/screen';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { Form } from '@forms/form';
import { FormFieldsComponent } from '@forms/form-fields.component';
import { ActionsComponent } from '@shared/actions/actions.component';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { PageTitleComponent } from '@shared/page-title/page-title.component';
import { WidgetDirective } from '@shared/widget/widget.directive';
import { peopleList } from '../forms/document-lists';

/**
 * Only describes the call; nothing is sent until `send` gets it. Both conditions go into the
 * query, the employee as a bare value and the file type as text.
 */
const getLetter = (employee: number): Read<FileRecord[]> => ({
  entity: 'GenerateWelcomePdfService',
  query: filter(bare('EmpId', employee), text('FileType', 'PDF')),
});

/** Downloads the welcome letter for an employee, which the backend creates. */
@Component({
  selector: '[welcome-generator]',
  imports: [
    ActionsComponent,
    AlertPanelComponent,
    FormFieldsComponent,
    PageTitleComponent,
    TranslatePipe,
    WidgetDirective,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-page-title />
    <tes-alert [screen]="screen" />
    <form widget id="formContent" class="panel" novalidate (submit)="$event.preventDefault(); generatePdf()">
      <form-fields [form]="form" />
      <tes-actions>
        <button type="submit" class="btn btn-primary">
          {{ 'DOCUMENT.INFORMATION_TECHNOLOGY.WELCOME_GENERATOR.GENERATE' | translate }}
        </button>
        <button type="button" class="btn btn-secondary" (click)="form.reset()">
          {{ 'DOCUMENT.INFORMATION_TECHNOLOGY.WELCOME_GENERATOR.CLEAR' | translate }}
        </button>
      </tes-actions>
    </form>
  `,
  styles: `
    form {
      max-width: var(--zv-form-width);
    }

    form-fields {
      margin-bottom: var(--zv-space-4);
    }
  `,
})
export class WelcomeGeneratorComponent {
  private readonly http = inject(HttpClientService);
  private readonly downloads = inject(Downloads);

  protected readonly screen = injectScreen();
  /**
   * Must stay below `screen`, because the list of people is loaded with it while this field is
   * being set up. The employee starts as null, so nobody is chosen at first.
   */
  protected readonly form = new Form({
    start: { employee: null as number | null },
    fields: [
      {
        kind: 'autocomplete',
        of: 'employee',
        holdsNumber: true,
        id: 'collaborator',
        label: 'DOCUMENT.INFORMATION_TECHNOLOGY.WELCOME_GENERATOR.USER',
        options: peopleList(this.screen).load(),
        required: true,
        wide: true,
      },
    ],
  });

  /**
   * Called by the form's submit event, whose default is prevented in the template so that the
   * browser doesn't send the form and load the page anew.
   */
  protected generatePdf(): void {
    this.screen.clear();
    // Like the clearing above, this comes before the check, so it also happens when no employee is
    // chosen.
    this.screen.retryFailed();
    // The field is required, so after this check the employee is set. The `!` below relies on
    // that.
    if (!this.form.check()) return;
    const letter = this.downloads.fetch(send(this.http, getLetter(this.form.values().employee!)));
    // The callback is empty because `Downloads` handles the file and no state here depends on the
    // result.
    this.screen.run('letter', letter, () => undefined, { quiet: true });
  }
}
