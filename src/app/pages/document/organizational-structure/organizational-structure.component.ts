import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { HttpClientService } from '@core/backend/http-client.service';
import { send } from '@core/backend/read';
import { injectScreen } from '@core/screen/screen';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { sortArray } from '@core/values/lists';
import { OrganizationSummary } from '@lookups/organizations';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { FactsComponent } from '@shared/facts/facts.component';
import { NumberFormatPipe } from '@shared/format/number-format.pipe';
import { HintDirective } from '@shared/hint/hint.directive';
import { LoadingComponent } from '@shared/loading/loading.component';
import { PageTitleComponent } from '@shared/page-title/page-title.component';
import { detailsOf, getBranchesByOrganization, getCompanies, getDetails } from './organizational-structure';

const byName = (rows: OrganizationSummary[] | null) => sortArray(rows ?? [], 'tradingName');

const companyOf = (summary: OrganizationSummary) => ({
  ...summary,
  expanded: signal(false),
  branches: signal<readonly OrganizationSummary[]>([]),
  /** A separate request name for each company, because several can be loaded at the same time. */
  request: `branches ${summary.AD_Org_ID}`,
});
type Company = ReturnType<typeof companyOf>;

/** A tree of companies and their branches. Beside it are the details of the selected one. */
@Component({
  selector: '[organizational-structure]',
  imports: [
    AlertPanelComponent,
    FactsComponent,
    HintDirective,
    LoadingComponent,
    NumberFormatPipe,
    PageTitleComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './organizational-structure.component.html',
  styleUrl: './organizational-structure.component.scss',
})
export class OrganizationalStructureComponent {
  private readonly http = inject(HttpClientService);

  protected readonly screen = injectScreen();
  protected readonly companies = signal<readonly Company[]>([]);
  protected readonly chosen = signal<number | null>(null);
  protected readonly details = signal<ReturnType<typeof detailsOf>>([]);

  constructor() {
    this.screen.run('companies', send(this.http, getCompanies()), ({ value }) => {
      this.companies.set(byName(value).map(companyOf));
      const [first] = this.companies();
      if (first) this.loadDetails(first);
      else this.screen.tell('info', 'APP.ORGANIZATION.EMPTY_ORGANIZATIONAL_STRUCTURE');
    });
  }

  protected choose(organization: OrganizationSummary, tree: HTMLElement, panel: HTMLElement): void {
    this.screen.clear();
    this.loadDetails(organization);
    // In narrow windows, the details are below the tree.
    if (panel.offsetTop > tree.offsetTop) panel.scrollIntoView({ behavior: 'smooth' });
    else scrollTo({ top: 0 });
  }

  protected toggle({ AD_Org_ID, expanded, branches, request }: Company): void {
    if (expanded() || branches().length) return expanded.set(!expanded());
    this.screen.clear();
    this.screen.run(request, send(this.http, getBranchesByOrganization(AD_Org_ID)), ({ value }) => {
      branches.set(byName(value));
      expanded.set(true);
    });
  }

  private loadDetails({ AD_Org_ID }: OrganizationSummary): void {
    this.chosen.set(AD_Org_ID);
    this.details.set([]);
    this.screen.run('details', send(this.http, getDetails(AD_Org_ID)), ({ value }) => {
      if (value) this.details.set(detailsOf(value));
      else this.screen.tell('warning', 'CRUD.MESSAGES.RECORD_MISSING');
    });
  }
}
