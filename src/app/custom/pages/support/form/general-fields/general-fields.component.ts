import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { chosen } from '@core/backend/query';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { LEVELS } from '@lookups/ticket-categories';
import { FieldComponent } from '@shared/field/field.component';
import { SelectComponent } from '@shared/select/select.component';
import { TICKET_DESK, Transaction } from '../../desk';
import { levelId } from '../entry';
import { TicketFields } from '../ticket-fields';

/** What a ticket is about: type, categories, priority, client and subject. */
@Component({
  selector: 'general-fields',
  imports: [FieldComponent, SelectComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './general-fields.component.html',
  styleUrl: './general-fields.component.scss',
})
export class GeneralFieldsComponent {
  protected readonly desk = inject(TICKET_DESK);

  readonly fields = input.required<TicketFields>();
  readonly transaction = input.required<Transaction>();
  /** Number of the ticket that a new one refers to. */
  readonly reference = input<string | null>();
  /** Ids of the required fields that are empty. */
  readonly missing = input<readonly string[]>([]);

  protected readonly levels = LEVELS;
  protected readonly levelId = levelId;
  protected readonly entry = computed(() => this.fields().entry());
  protected readonly create = computed(() => this.transaction() === 'create');
  /** Whether category and priority can be changed. They are locked until the lists for the chosen type are loaded. */
  private readonly open = computed(() => {
    const writes = this.create() || (this.transaction() === 'change' && this.desk.recategorises);
    return writes && this.fields().typeReady();
  });
  protected readonly priorityOpen = this.open;
  protected readonly clientOpen = computed(() => this.create() && this.open());

  /** Whether the type can be chosen. A new ticket that refers to another one keeps that ticket's type. */
  protected readonly typeOpen = computed(() => this.create() && !(this.reference() && this.fields().isRestored(1)));
  protected levelOpen(level: number): boolean {
    return this.open() && !(this.reference() && this.fields().isRestored(level));
  }

  protected isMissing(id: string): boolean {
    return this.missing().includes(id);
  }

  /** Converts the value of a select, which reports the text "null" when it is emptied. */
  protected row<T>(choice: T): T | null {
    return chosen(choice) ? choice : null;
  }
}
