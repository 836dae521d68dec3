import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { mapRead } from '@core/backend/read';
import { Viewport } from '@core/platform/viewport.service';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { joined } from '@core/values/lists';
import { List } from '@lists/list';
import { LIST_PARTS } from '@lists/list-parts';
import { OptionList } from '@forms/option-list';
import { yearAndPeriod } from '@lookups/calendars';
import { ContractPartners, getContractPartners, partnerContact } from '@lookups/contract-partners';
import { Contract, ownContracts } from '@lookups/ticket-lists';
import { PersonCardComponent } from '@shared/person/person-card.component';
import { injectPictures } from '@shared/person/pictures';
import { FiguresComponent } from '@shared/table/figures.component';
import { TableCellDirective } from '@shared/table/table-cell.directive';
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

type Month = Consumption | undefined;

/** How a contract used its hours or tickets in a month. */
@Component({
  selector: '[reporthoursconsumption]',
  imports: [LIST_PARTS, FiguresComponent, PersonCardComponent, TableCellDirective, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './report-hours-consumption.component.html',
  styleUrl: '../summary.scss',
})
export class ReportHoursConsumptionComponent {
  private readonly texts = inject(TextsService);
  private readonly pictures = injectPictures();
  private readonly partners = signal<ContractPartners | undefined>(undefined);
  private contracts!: OptionList<Contract>;

  protected readonly viewport = inject(Viewport);
  protected readonly showsExternalId = signal(false);
  protected readonly list: List<ConsumptionFilter, HourReportTicket, Month> = new List((list) => {
    const time = yearAndPeriod(list.screen);
    this.contracts = ownContracts(list.screen);
    /** Reads who is responsible for the contract, at the same time as its tickets. */
    const loadPartners = (contract: string) => {
      this.partners.set(undefined);
      list.search.later(getContractPartners(contract), ({ value }) => {
        const people = value?.[0];
        this.partners.set(people);
        this.pictures.load([people?.Delivery_Manager?.Image_ID, people?.Process_Quality_Manager?.Image_ID]);
      });
    };
    return {
      panel: 'open',
      start,
      cleared: (form) => ({ ...start, ...time.cleared(form) }),
      fields: [...time.fields, { ...contractField(this.contracts), required: true }],
      ready: isComplete,
      searchWhileLoading: true,
      // The tickets don't show their contract. If a search for another one failed, they would seem to belong to that.
      beforeSearch: (goOn) => {
        list.hide();
        goOn();
      },
      runs: 'on search',
      request: (form) => {
        loadPartners(form.contract!);
        return mapRead(getReportHour(form), (reports) => reports?.map(toConsumption)[0]);
      },
      rows: (month) => month?.tickets,
      // A month without tickets still has its summary, so the message that nothing was found stands in place of the tickets.
      answered: ({ rows, answer }) => !rows.length && answer.value && list.screen.msgs.set(null),
      ...ticketTable(() => this.month(), this.showsExternalId, this.texts),
      file: ticketSheet(this.texts),
      tickets: {
        number: 'Call_Number',
        stored,
        key: 'consumptionFilters',
        loadLists: ({ year }) => time.loadPeriods(year!),
      },
    };
  });

  protected readonly month = computed(() => this.list.found()?.answer.value ?? null);
  /** The title of the contract that was searched for. The summary itself names only the customer, who may have several. */
  protected readonly contract = computed(() => this.contracts.textOf(this.list.found()?.asked.contract));
  protected readonly joined = joined;
  protected readonly summaryTable = summaryTable(this.month, this.texts);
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
}
