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
    <import-panel id="import-goal-form" [screen]="screen" [definition]="goals" />
  `,
})
export class ImportGoalComponent {
  private readonly http = inject(HttpClientService);

  protected readonly screen = injectScreen();
  protected readonly goals: ImportDefinition = {
    labels: { file: `${IMPORT}.FILE`, template: `${IMPORT}.TEMPLATE_DOWNLOAD`, import: `${IMPORT}.IMPORT` },
    template: { setting: 'ZVX_GoalTemplate_ID', name: 'METAS.xlsx' },
    sendFile: (File_Content) =>
      this.http.odataPost('ImportGoalSalesRepService', { File_Content }, { system: 'zv', timeout: 60_000 }),
  };
}
