import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TextKey } from '@core/texts/dictionaries';
import { TranslateAnyPipe } from '@core/texts/translate.pipe';
import { Contact } from '../person/person';
import { PersonCardComponent } from '../person/person-card.component';

/** A value of a record for reading: a text, or a person with contact data. */
export interface Fact {
  /** Key of a text, or the text itself. */
  label: TextKey | (string & {});
  text?: string | number | null;
  /** Gives the value the whole width, for texts of several lines. */
  long?: boolean;
  person?: Contact | null;
  /** Id of the block that opens when the person's name is clicked. */
  block?: string;
}

/** Shows values of a record for reading, side by side: `<tes-facts [facts]="facts()" />`. */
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
