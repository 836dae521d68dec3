/*
 * Turns a ticket into one flat list of labelled facts and hands it to the facts component for
 * display. The list is computed from the inputs, so it is rebuilt when the ticket, the pictures or
 * the partners change. Four methods supply a section each, and the order in which they are spread
 * is the order of the list. Costs and partners that don't apply are left out by the methods
 * themselves.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { ContractPartners, partnerContact } from '@lookups/contract-partners';
import { Fact, FactsComponent } from '@shared/facts/facts.component';
import { DateFormatPipe } from '@shared/format/date-format.pipe';
import { Pictures } from '@shared/person/pictures';
import { toContact } from '@shared/person/to-contact';
import { history, hours, Ticket } from '../../ticket';

/** Who works on a ticket, how far it is, and what it has cost. */
@Component({
  selector: 'ticket-facts',
  imports: [FactsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<tes-facts [facts]="facts()" />',
})
export class TicketFactsComponent {
  private readonly texts = inject(TextsService);
  private readonly dates = inject(DateFormatPipe);

  readonly ticket = input.required<Ticket>();
  readonly pictures = input.required<Pictures>();
  readonly partners = input<ContractPartners | null>();

  protected readonly facts = computed((): Fact[] => [
    ...this.people(),
    ...this.state(),
    ...this.costs(),
    ...this.partnerFacts(),
  ]);

  /**
   * Without a processor the second fact is still returned, but it has no person.
   */
  private people(): Fact[] {
    const { Created_By: creator, Processor_Detail: processor } = this.ticket();
    const pictures = this.pictures();
    return [
      { label: 'SUPPORT.CREATED_BY', person: toContact(creator, pictures), block: 'createByDetails' },
      {
        label: 'SUPPORT.PROCESSOR',
        // Only the processor's mobile number is shown.
        person: processor && toContact({ ...processor, Phone: null }, pictures),
        block: 'processorDetails',
      },
    ];
  }

  /**
   * The creation time comes from the last entry of the history. The ticket's own time is used only
   * if the history is empty or that entry's time is null or undefined; an empty string would be
   * kept.
   */
  private state(): Fact[] {
    const ticket = this.ticket();
    const moment = (at: string | null | undefined) => this.dates.transform(at, 'dayTimeSeconds');
    return [
      { label: 'APP.STATUS', text: ticket.User_Status_Description },
      { label: 'SUPPORT.SUB_STATUS', text: ticket.Substatus_Description },
      { label: 'SUPPORT.CREATED_ON', text: moment(history(ticket).at(-1)?.TDFCreated_At ?? ticket.Created_At) },
      { label: 'SUPPORT.CHANGED_ON', text: moment(ticket.Changed_At) },
      { label: 'SUPPORT.FIRST_RESPONSE', text: moment(ticket.Date_Start_Plan) },
      { label: 'SUPPORT.DUE_BY', text: moment(ticket.Date_End_Plan) },
    ];
  }

  /**
   * The three further facts need both 'X' in Ev_Is_Pc and 'F' in Ev_Pc_Stat_Desc. If either
   * differs, only the consumed hours are listed.
   */
  private costs(): Fact[] {
    const { Tot_Hr_Chamado, Tot_Hr_PC, Tot_Hr_Aprovada_PC, Baseline, Ev_Is_Pc, Ev_Pc_Stat_Desc } = this.ticket();
    const text = (count: number | null) => `${hours(count)} ${this.texts.translateLabel('SUPPORT.TOTAL_HOURS')}`;
    const consumed: Fact = { label: 'SUPPORT.TOTAL_CONSUMED', text: text(Tot_Hr_Chamado) };
    if (Ev_Is_Pc !== 'X' || Ev_Pc_Stat_Desc !== 'F') return [consumed];
    // Any value but 'X', even null, counts as outside the baseline.
    const baseline = Baseline === 'X' ? 'SUPPORT.IN_BASELINE' : 'SUPPORT.OUT_BASELINE';
    return [
      consumed,
      { label: 'SUPPORT.TOTAL_APPROVED_PC', text: text(Tot_Hr_Aprovada_PC) },
      { label: 'SUPPORT.CONSUMPTION', text: this.texts.translateLabel(baseline) },
      { label: 'SUPPORT.TOTAL_PROJECT', text: text(Tot_Hr_PC) },
    ];
  }

  /**
   * While the partners are null or undefined, the empty object leaves all three undefined, and the
   * section is empty.
   */
  private partnerFacts(): Fact[] {
    const { Process_Quality_Manager, Business_Unit, Delivery_Manager } = this.partners() ?? {};
    const all = [
      { label: 'SUPPORT.PARTNERS.AE', partner: Process_Quality_Manager, block: 'accountExecutive' },
      { label: 'SUPPORT.PARTNERS.BU', partner: Business_Unit, block: 'businessUnit' },
      { label: 'SUPPORT.PARTNERS.DM', partner: Delivery_Manager, block: 'deliveryManager' },
    ] as const;
    // An empty array makes flatMap drop the partner. If only Delivery_Manager has a Short_Name,
    // the result is a single fact with the label for DM.
    return all.flatMap(({ label, partner, block }) =>
      partner?.Short_Name ? [{ label, block, person: partnerContact(partner, this.pictures()) }] : [],
    );
  }
}
