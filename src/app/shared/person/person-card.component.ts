import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, signal } from '@angular/core';
import { elementId } from '../element-id';
import { Contact } from './person';

/** A person's name. A click on it shows the contact data: `<person-card [person]="author" />`. */
@Component({
  selector: 'person-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './person-card.component.html',
  styleUrl: './person-card.component.scss',
})
export class PersonCardComponent {
  readonly person = input.required<Contact>();
  /** Id of the block with the contact data. */
  readonly block = input(elementId('person-'));
  /** Shows the picture beside the name, even while the block is closed. */
  readonly pictured = input(false, { transform: booleanAttribute });

  protected readonly open = signal(false);
  protected readonly lines = computed(() => {
    const { phones = [], email } = this.person();
    const ways = [
      ...phones.map((phone) => ({ icon: 'fa-phone', scheme: 'tel:', value: phone })),
      { icon: 'fa-envelope', scheme: 'mailto:', value: email },
    ];
    return ways.filter(({ value }) => value);
  });
}
