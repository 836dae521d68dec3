import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { Viewport } from '@core/platform/viewport.service';
import { injectScreen } from '@core/screen/screen';
import { TextsService } from '@core/texts/texts.service';
import { joined } from '@core/values/lists';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { injectSheets } from '@lists/columns';
import { FilterPanel } from '@lists/filter-panel';
import { FilterPanelComponent } from '@lists/filter-panel.component';
import { Ask, Result, Search } from '@lists/search';
import { ticketNavigation } from '@lists/ticket-navigation';
import { yearAndPeriod } from '@lookups/calendars';
import { ContractPartners, getContractPartners, partnerContact } from '@lookups/contract-partners';
import { ownContracts } from '@lookups/ticket-lists';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { LoadingComponent } from '@shared/loading/loading.component';
import { PageTitleComponent } from '@shared/page-title/page-title.component';
import { PersonCardComponent } from '@shared/person/person-card.component';
import { injectPictures } from '@shared/person/pictures';
import { FiguresComponent } from '@shared/table/figures.component';
import { TableCellDirective } from '@shared/table/table-cell.directive';
import { TableState } from '@shared/table/table-state';
import { TableComponent } from '@shared/table/table.component';
import { contractField } from '../contract-lists';
import { summaryTable, ticketSheet, ticketTable } from './consumption-tables';
import {
  Consumption,
  ConsumptionFilter,
  getReportHour,
  HourReportTicket,
  isComplete,
  start,
  stored,
  toConsumption,
} from './hour-report';

/** How a contract used its hours or tickets in a month. */
@Component({
  selector: '[reporthoursconsumption]',
  imports: [
    AlertPanelComponent,
    FiguresComponent,
    FilterPanelComponent,
    LoadingComponent,
    PageTitleComponent,
    PersonCardComponent,
    TableCellDirective,
    TableComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './report-hours-consumption.component.html',
  styleUrl: '../summary.scss',
})
export class ReportHoursConsumptionComponent {
  private readonly texts = inject(TextsService);
  private readonly pictures = injectPictures();
  private readonly saveSheet = injectSheets();
  private readonly navigation = ticketNavigation(stored, 'consumptionFilters');
  private readonly partners = signal<ContractPartners | undefined>(undefined);
  /** The table's state from before the user opened a ticket. It is restored when the repeated search is answered. */
  private resumed?: { asked: ConsumptionFilter; table: TableState<HourReportTicket> };

  protected readonly viewport = inject(Viewport);
  protected readonly screen = injectScreen();
  private readonly time = yearAndPeriod(this.screen);
  private readonly contracts = ownContracts(this.screen);
  protected readonly search: Search<ConsumptionFilter, Consumption | null> = new Search(
    this.screen,
    (asked: ConsumptionFilter, ask) => this.load(asked, ask),
    // The tickets don't show their contract. If a search for another contract failed, they would seem to belong to that one.
    { answered: (result) => this.answered(result), hidesOld: true },
  );
  protected readonly panel = new FilterPanel<ConsumptionFilter>(this.screen, this.search, {
    panel: 'open',
    start,
    cleared: (form) => ({ ...start, ...this.time.cleared(form) }),
    fields: [...this.time.fields, { ...contractField(this.contracts), required: true }],
    ready: isComplete,
    searchWhileLoading: true,
  });

  protected readonly month = computed(() => this.search.result()?.answer ?? null);
  /** The title of the contract that was searched for. The summary itself names only the customer, who may have several. */
  protected readonly contract = computed(() => this.contracts.textOf(this.search.result()?.asked.contract));
  protected readonly joined = joined;
  protected readonly showsExternalId = signal(false);
  protected readonly summaryTable = summaryTable(this.month, this.texts);
  protected readonly ticketTable = ticketTable(this.month, this.showsExternalId, this.texts);
  protected readonly tableState = new TableState<HourReportTicket>();
  protected readonly managers = computed(() => {
    const people = this.partners();
    return [
      { template: 'deliveryManager', block: 'dmDetails', partner: people?.Delivery_Manager },
      { template: 'qualityManager', block: 'qmDetails', partner: people?.Process_Quality_Manager },
    ].map(({ partner, ...place }) => ({
      ...place,
      person: partner?.Short_Name ? partnerContact(partner, this.pictures) : null,
    }));
  });

  constructor() {
    const left = this.navigation.back();
    if (!left) return;
    const view = this.navigation.leftView();
    this.resumed = view && { asked: left, table: view.table };
    this.panel.form.reset(left);
    this.time.loadPeriods(left.year!);
    this.search.run(left);
  }

  protected openTicket({ Call_Number }: HourReportTicket): void {
    this.navigation.open(Call_Number, this.search.result()!.asked, { table: this.tableState });
  }

  protected exportToExcel({ tickets }: Consumption): void {
    this.saveSheet(ticketSheet(this.texts), this.ticketTable.columns, tickets);
  }

  private async load(asked: ConsumptionFilter, ask: Ask): Promise<Consumption | null> {
    this.loadPartners(asked.contract!);
    const report = (await ask(getReportHour(asked))).value?.[0];
    return report ? toConsumption(report) : null;
  }

  private loadPartners(contract: string): void {
    this.partners.set(undefined);
    this.search.later(getContractPartners(contract), ({ value }) => {
      const people = value?.[0];
      this.partners.set(people);
      this.pictures.load([people?.Delivery_Manager?.Image_ID, people?.Process_Quality_Manager?.Image_ID]);
    });
  }

  private answered({ asked, answer }: Result<ConsumptionFilter, Consumption | null>): void {
    this.tableState.restart(this.ticketTable);
    if (this.resumed?.asked === asked) this.tableState.takeOver(this.resumed.table);
    this.resumed = undefined;
    if (!answer) this.screen.tell('info', 'APP.MESSAGES.ERROR_NO_DATA');
  }
}
