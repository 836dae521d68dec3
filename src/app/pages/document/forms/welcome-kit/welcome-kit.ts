import { inject, linkedSignal, WritableSignal } from '@angular/core';
import { Reference } from '@core/backend/references';
import { TextsService } from '@core/texts/texts.service';
import { shownFields } from '@forms/faults';
import { namesOf } from '@forms/field';
import { Form } from '@forms/form';
import { OptionList } from '@forms/option-list';
import { codes } from '@lookups/references';
import { DocumentDefinition } from '../document-definition';
import { DocumentContext } from '../document-form';
import { byKey, injectDescription } from '../document-parts';
import { Environment, environmentEntry, KitRows, kitRows, KitUser, userEntry } from './kit-rows';

type Values = KitRows & { description: string };

export interface KitDefinition extends DocumentDefinition<Values, { Description: string | null }> {
  environments: OptionList<Reference>;
  /** The forms for new rows. `open` tells whether the panel of each kind is expanded. */
  entries: { environments: Form<Environment>; users: Form<KitUser> };
  open: Record<keyof KitRows, WritableSignal<boolean>>;
}

const DOCUMENT_TYPE = 1000079;
const NOT_ADDED = 'REQUEST.INNER.WELCOMEKIT.NOT_ADDED';

/**
 * Whether something stands in the fields for a new row that was not added to the table. All these fields are empty at first.
 */
const isFilled = <Row extends object>({ definition, values }: Form<Row>): boolean =>
  shownFields(definition, values())
    .flatMap(namesOf)
    .some((name) => values()[name]);

export function welcomeKit(document: DocumentContext<Values>): KitDefinition {
  const texts = inject(TextsService);
  const environments = codes('ZVX_WelcomeKitEnv', 'ZVX_Environment')(document.screen, { later: true });
  const example = (value: string) => `${texts.translateLabel('REQUEST.INNER.WELCOMEKIT.COLLAPSE.EXAMPLE')}: ${value}`;
  const entries = { environments: new Form(environmentEntry(environments, example)), users: new Form(userEntry) };
  const folded = () => linkedSignal({ source: () => document.form.generation(), computation: () => false });
  const open = { environments: folded(), users: folded() };
  const description = injectDescription('REQUEST.INNER.WELCOMEKIT.DESCRIPTION', { dated: true });
  return {
    environments,
    entries,
    open,
    start: () => ({ environments: [], users: [], description: description() }),
    changeable: 'draft',
    lists: [environments],
    holdsMore: () => entries.environments.unsent() || entries.users.unsent(),
    opened: () => Object.values(entries).forEach((entry) => entry.reset()),
    sections: [{ legend: 'REQUEST.INNER.WELCOMEKIT.TITLE', fields: [] }],
    rules: [
      () => isFilled(entries.environments) && { at: 'environments', message: NOT_ADDED },
      () => isFilled(entries.users) && { at: 'users', message: NOT_ADDED },
      (values) => !values.environments.length && { at: 'environments', message: 'APP.FIELD_REQUIRED' },
    ],
    // The messages are inside the panels, so these are expanded. The focus doesn't move.
    focus: (faults) => void faults.forEach(({ at }) => at !== 'description' && open[at].set(true)),
    store: {
      entity: 'ZVX_WelcomeKit',
      key: 'ZVX_WelcomeKit_ID',
      workflow: true,
      body: (values) => ({
        C_DocType_ID: DOCUMENT_TYPE,
        Description: values.description,
        DocAction: 'N',
        IsActive: true,
        Processed: false,
        ProcessedOn: 0,
        Processing: false,
      }),
      rows: kitRows,
      read: byKey('ZVX_WelcomeKit', 'ZVX_WelcomeKit_ID'),
      fill: (record) => ({ description: record.Description ?? '' }),
    },
  };
}
