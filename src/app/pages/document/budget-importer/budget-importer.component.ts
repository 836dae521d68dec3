/*
 * Shows a page that imports a budget file into a scenario. The chosen year decides which scenarios
 * are read, and the chosen scenario goes out together with the content of the file. The import
 * panel works through `budget`, which checks the form, builds the body and sends it. After an
 * answer that counts as true, the form is reset: the year stays, and a scenario must be chosen
 * again.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { map } from 'rxjs';
import { HttpClientService } from '@core/backend/http-client.service';
import { bare, filter } from '@core/backend/query';
import { Read, tidied } from '@core/backend/read';
import { injectScreen } from '@core/screen/screen';
import { Form } from '@forms/form';
import { FormFieldsComponent } from '@forms/form-fields.component';
import { ImportDefinition, ImportPanelComponent } from '@forms/import-panel.component';
import { OptionList, plainOptions } from '@forms/option-list';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { PageTitleComponent } from '@shared/page-title/page-title.component';

interface Scenario {
  AbsId: number;
  Name: string;
}

function getScenarios(year: number) {
  const read: Read<Scenario[]> = { entity: 'FilterBudgetScenarioService', query: filter(bare('Year', year)) };
  return tidied(read);
}

const BUDGET = 'REPORT.FINANCIAL.BUDGET_IMPORTER';

@Component({
  selector: '[budget-importer]',
  imports: [AlertPanelComponent, FormFieldsComponent, ImportPanelComponent, PageTitleComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-page-title />
    <tes-alert [screen]="screen" />
    <import-panel
      [screen]="screen"
      [definition]="budget"
      (answered)="$event && form.reset({ year: form.values().year, scenario: null })"
    >
      <form-fields [form]="form" />
    </import-panel>
  `,
})
export class BudgetImporterComponent {
  private readonly http = inject(HttpClientService);
  /**
   * Read once, so that the start value, the first request and the offered years agree even if the
   * page stays open over New Year. In 2025, counting back from 4 to 0 offers 2021 to 2025, the
   * oldest first.
   */
  private readonly thisYear = new Date().getFullYear();

  protected readonly screen = injectScreen();
  /**
   * Loads the scenarios for the preselected year at once, since `changed` below only deals with a
   * year that is chosen later. The field needs `screen` and `thisYear`, so it must stay below
   * them.
   */
  private readonly scenarios = new OptionList(this.screen, getScenarios, { id: 'AbsId', text: 'Name' }).load(
    this.thisYear,
  );

  /** The year isn't sent; it only determines which scenarios are offered. */
  protected readonly form = new Form<{ year: number | null; scenario: Scenario | null }>({
    start: { year: this.thisYear, scenario: null },
    fields: [
      {
        kind: 'native',
        of: 'year',
        holdsNumber: true,
        id: 'year',
        label: `${BUDGET}.YEAR`,
        options: plainOptions([4, 3, 2, 1, 0].map((back) => this.thisYear - back)),
        unsorted: true,
        noEmptyEntry: true,
        // A scenario belongs to one year. If the choice were kept, a scenario of 2024 could be
        // sent while 2025 is displayed.
        changed: ({ year }) => {
          this.scenarios.loadFor(year);
          return { scenario: null };
        },
      },
      {
        kind: 'native',
        of: 'scenario',
        holdsRow: true,
        id: 'scenary',
        label: `${BUDGET}.SCENARY`,
        options: this.scenarios,
        required: true,
      },
    ],
  });

  /**
   * The labels are text keys under the common prefix. In `send`, an empty answer still becomes an
   * object, whose messages are undefined, because spreading null or undefined adds nothing.
   */
  protected readonly budget: ImportDefinition = {
    labels: { file: `${BUDGET}.FILE`, template: `${BUDGET}.TEMPLATE`, import: `${BUDGET}.IMPORT` },
    template: { setting: 'ZVX_BUDGET_TEMPLATE_ID', name: 'Budget_Template.xlsx' },
    check: () => this.form.check(),
    // The scenario field holds the whole row, so the id is taken from it here. Since the field is
    // required, a form that has passed `check` has one.
    toBody: (Param_Content) => ({ Param_Content, Param_AbsId: this.form.values().scenario?.AbsId }),
    // Only the first message of the answer is meant for the user.
    send: (body) =>
      this.http
        .odataPost('ImportBudgetService', body, { system: 'zv', timeout: 300_000 })
        .pipe(map((answer) => ({ ...answer, messages: answer?.messages?.slice(0, 1) }))),
  };
}
