/*
 * Lets the user download a template for sales goals and import a filled-in file. The panel turns
 * the file into a request body with `toBody` and passes it to `send`; once it reports an answer,
 * the panel is cleared. Panel and alert share one `screen`, so messages of the import appear above
 * the form.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { HttpClientService } from '@core/backend/http-client.service';
import { injectScreen } from '@core/screen/screen';
import { ImportDefinition, ImportPanelComponent } from '@forms/import-panel.component';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { PageTitleComponent } from '@shared/page-title/page-title.component';

const IMPORT = 'REPORT.SALE.IMPORT_GOAL';

@Component({
  selector: '[import-goal]',
  imports: [AlertPanelComponent, ImportPanelComponent, PageTitleComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-page-title />
    <tes-alert [screen]="screen" />
    <!-- A refused file is taken out too, so that the corrected one can be chosen. -->
    <import-panel #panel id="import-goal-form" [screen]="screen" [definition]="goals" (answered)="panel.clear()" />
  `,
})
export class ImportGoalComponent {
  private readonly http = inject(HttpClientService);

  protected readonly screen = injectScreen();
  protected readonly goals: ImportDefinition = {
    labels: { file: `${IMPORT}.FILE`, template: `${IMPORT}.TEMPLATE_DOWNLOAD`, import: `${IMPORT}.IMPORT` },
    template: { setting: 'ZVX_GoalTemplate_ID', name: 'METAS.xlsx' },
    // The parameter's name becomes the key in the body, so renaming it would change what the
    // backend receives.
    toBody: (File_Content) => ({ File_Content }),
    send: (body) => this.http.odataPost('ImportGoalSalesRepService', body, { system: 'zv', timeout: 60_000 }),
  };
}
