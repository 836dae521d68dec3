/*
 * Decides which detail fields the form asks for and hands each entered value on. The demands held
 * by `fields` select the controls: full details give the whole list, anything else only the key
 * user. The values live in the TicketFields object that the parent passes in. `entry` reads them
 * from there and `change` writes them back, so this component keeps no copy of its own.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { TextKey } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { FieldComponent } from '@shared/field/field.component';
import { HintDirective } from '@shared/hint/hint.directive';
import { SelectComponent } from '@shared/select/select.component';
import { DetailFields } from '../entry';
import { TicketFields } from '../ticket-fields';

/**
 * Describes one input. `of` names the property of the entry that it edits. `id` has to equal the
 * id that entry.ts uses for the same property, because `missing` carries those ids.
 */
interface Control {
  of: keyof DetailFields;
  id: string;
  name: string;
  label: TextKey;
  hint: TextKey;
  /** The options of a select. The chosen text itself goes into the ticket. */
  choices?: TextKey[];
}

/**
 * Text keys by environment id. The ids 1 and 3, for example, offer the texts for development and
 * production.
 */
const environments: Record<string, TextKey> = {
  1: 'SUPPORT.ENVIRONMENT.DEVELOP',
  2: 'SUPPORT.ENVIRONMENT.QA',
  3: 'SUPPORT.ENVIRONMENT.PRODUCTION',
};

/**
 * Stands apart from the list because it is used both at the end of the full list and alone.
 */
const keyUser: Control = {
  of: 'keyUser',
  id: 'txt-kUser',
  name: 'keyUser',
  label: 'SUPPORT.KEY_USER',
  hint: 'SUPPORT.HINT.KEY_USER',
};

/**
 * A function, because the environments on offer come from the ticket's fields while all other
 * controls are fixed. The steps have no control in this list; entry.ts checks them under the id
 * txt-desc-step.
 */
const allControls = (choices: TextKey[]): Control[] => [
  {
    of: 'environment',
    id: 'cmb-environment',
    name: 'environment-id',
    label: 'SUPPORT.ENVIRONMENT.ENVIRONMENT',
    hint: 'SUPPORT.HINT.ENVIRONMENT',
    choices,
  },
  {
    of: 'transaction',
    id: 'txt-transaction',
    name: 'errorTransaction',
    label: 'SUPPORT.TRANSACTION',
    hint: 'SUPPORT.HINT.TRANSACTION',
  },
  {
    of: 'variant',
    id: 'txt-simulation-var',
    name: 'simulationVariable',
    label: 'SUPPORT.SIMULATION_VARIABLE',
    hint: 'SUPPORT.HINT.VARIABLES',
  },
  {
    of: 'knownSolution',
    id: 'txt-known-solution',
    name: 'know-solution-id',
    label: 'SUPPORT.KNOWN_SOLUTION',
    hint: 'SUPPORT.HINT.KNOWN_SOLUTION',
    choices: ['SYSTEM.YES', 'SYSTEM.NO'],
  },
  keyUser,
];

/** The fields that tell how to reproduce a problem. Some categories ask only for the steps and for who knows about them. */
@Component({
  selector: 'detail-fields',
  imports: [FieldComponent, HintDirective, SelectComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './detail-fields.component.html',
  // These fields have long captions and need wider columns.
  host: { style: '--narrowest: 17rem' },
  styleUrl: '../general-fields/general-fields.component.scss',
})
export class DetailFieldsComponent {
  private readonly texts = inject(TextsService);

  readonly fields = input.required<TicketFields>();
  readonly missing = input<readonly string[]>([]);

  protected readonly entry = computed(() => this.fields().entry());
  protected readonly controls = computed(() => {
    // The demands 'short' and 'none' are treated alike here: both leave only the key user.
    const { demands, environments: ids } = this.fields();
    const controls = demands().details === 'full' ? allControls(ids().map((id) => environments[id])) : [keyUser];
    // Rows carry translated text and no key, since that text is what the entry stores. Controls
    // without choices get undefined rows.
    return controls.map((control) => ({
      ...control,
      rows: control.choices?.map((key) => ({ text: this.texts.translateLabel(key) })),
    }));
  });

  /**
   * Passes an object with the one changed property, such as { variant: 'x' }.
   */
  protected change(of: keyof DetailFields, value: string): void {
    this.fields().change({ [of]: value });
  }
}
