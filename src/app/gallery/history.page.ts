/*
 * Shows a person card, a list of facts, a row of actions and two timelines, fed from the constants
 * above the class. The contact ada recurs in the card, in one fact and in timeline entries.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { ActionsComponent } from '@shared/actions/actions.component';
import { Fact, FactsComponent } from '@shared/facts/facts.component';
import { Contact } from '@shared/person/person';
import { PersonCardComponent } from '@shared/person/person-card.component';
import { AVATAR } from '@shared/person/pictures';
import { TimelineComponent, TimelineEntry } from '@shared/timeline/timeline.component';
import { GalleryStateComponent } from './state.component';

const ada: Contact = {
  name: 'Ada Quintana',
  description: 'Key user of the warehouse',
  picture: AVATAR,
  phones: ['+55 11 95550-0101', null],
  email: 'ada@example.com',
};

/**
 * The number 0 is a text to show here, not a missing one.
 */
const facts: Fact[] = [
  { label: 'REQUEST.PRIORITY', text: 'High' },
  { label: 'REQUEST.CREATED_BY', person: ada, block: 'author' },
  { label: 'A label as it is', text: 0 },
  { label: 'REQUEST.SUMMARY', text: 'Two lines\nhave the whole width', long: true },
];

/**
 * Plain text with both \n and \r\n breaks, then markup, then 216 characters without a blank.
 */
const texts = [
  'It stops again.\nPlease call me:\r\n1. Open the order\r\n2. Press "Print"',
  'The <b>correction</b> is ready:<ul><li>order 4711</li><li><a href="https://example.com/x">notes</a></li></ul><script>alert(1)</script>',
  'averyveryverylongwordwithoutanyblank'.repeat(6),
];
/**
 * Entries run from new to old, 40,000,000 ms apart: index 0 is 2024-03-09 07:05 UTC, index 1 is
 * 2024-03-08 19:58:20 UTC. Indexes 2, 5, 8 and so on have a name in place of a person, and the
 * long word as text, since both go by i % 3.
 */
const entries = (count: number): TimelineEntry[] =>
  Array.from({ length: count }, (_, i) => ({
    at: new Date(Date.UTC(2024, 2, 9, 7, 5) - i * 40_000_000).toISOString(),
    ...(i % 3 === 2 ? { name: 'Nightly interface' } : { person: ada }),
    text: texts[i % 3],
    icon: i % 2 ? 'fas fa-comments' : 'fas fa-file',
    kind: i % 2 ? 'Answer' : 'Description',
  }));

@Component({
  imports: [ActionsComponent, FactsComponent, GalleryStateComponent, PersonCardComponent, TimelineComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h1>History, people and actions</h1>
    <gallery-state name="Person">
      <person-card [person]="ada" />
    </gallery-state>
    <gallery-state name="What a record says"><tes-facts [facts]="facts" /></gallery-state>
    <gallery-state name="Actions">
      <tes-actions [busy]="busy()">
        <button type="button" class="btn btn-primary" (click)="busy.set(true)">Save</button>
        <button type="button" class="btn btn-secondary">Cancel</button>
      </tes-actions>
    </gallery-state>
    <gallery-state name="Twelve entries"><tes-timeline [entries]="twelve" /></gallery-state>
    <gallery-state name="Two entries"><tes-timeline [entries]="two" /></gallery-state>
  `,
})
export default class HistoryPage {
  /**
   * Templates reach class members only, hence these copies of the constants.
   */
  protected readonly ada = ada;
  protected readonly facts = facts;
  protected readonly twelve = entries(12);
  /**
   * Two entries end before index 2, so both are by ada.
   */
  protected readonly two = entries(2);
  /**
   * Save sets this to true, and it stays so while the page lives.
   */
  protected readonly busy = signal(false);
}
