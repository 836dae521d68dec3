import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TextKey } from '@core/texts/dictionaries';
import { TranslateAnyPipe } from '@core/texts/translate.pipe';
import { Contact } from '../person/person';
import { PersonCardComponent } from '../person/person-card.component';

/** What a record says in one of its values: a text, or somebody who can be reached. */
export interface Fact {
  /** A key, or a text as it is. */
  label: TextKey | (string & {});
  text?: string | number | null;
  /** A text of several lines has the whole width. */
  long?: boolean;
  person?: Contact | null;
  /** Id of the block that the person's name opens. */
  block?: string;
}

/** Values of a record to read, side by side: `<tes-facts [facts]="facts()" />`. */
@Component({
  selector: 'tes-facts',
  imports: [PersonCardComponent, TranslateAnyPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <dl>
      @for (fact of facts(); track $index) {
        <div [class.long]="fact.long">
          <dt>{{ fact.label | translateAny }}</dt>
          <dd [class.no-value]="!fact.person && (fact.text ?? '') === ''">
            @if (fact.person; as person) {
              <person-card [person]="person" [block]="fact.block!" />
            } @else {
              {{ fact.text }}
            }
          </dd>
        </div>
      }
    </dl>
  `,
  styleUrl: './facts.component.scss',
})
export class FactsComponent {
  readonly facts = input.required<readonly Fact[]>();
}
