import { computed, linkedSignal, untracked } from '@angular/core';
import { ACTIVE, bare, filter, orderBy } from '@core/backend/query';
import { mapRead, Read } from '@core/backend/read';
import { Screen } from '@core/screen/screen';
import { TextKey } from '@core/texts/dictionaries';
import { Form } from '@forms/form';
import { OptionList } from '@forms/option-list';
import { ChildRows } from '../document-definition';

/** A skill or requirement that candidates must have. */
export interface Demand {
  code: number;
  name: string;
  description: string | null;
  help: string | null;
}

export interface Profile {
  skills: readonly Demand[];
  requirements: readonly Demand[];
}

type Kind = 'Skill' | 'Requirement';
type Texts = { Name: string; Description: string | null; Help: string | null };
type Listed = Texts & Partial<Record<`ZV_Job${Kind}_ID`, number>>;
type Link = Partial<Record<`ZV_Job${Kind}_ID`, number> & Record<`ZV_Job${Kind}_ID_Ex`, Texts | null>>;

const toDemand = (code: number, texts: Texts | null | undefined): Demand => ({
  code,
  name: texts?.Name ?? String(code),
  description: texts?.Description ?? null,
  help: texts?.Help ?? null,
});

/**
 * The skills or requirements of a vacancy: those that can be chosen, the defaults for a position, how the chosen ones are
 * stored, and the panel that shows them.
 */
export class Demands {
  readonly offered: OptionList<Demand>;
  readonly defaults: OptionList<Demand, [position: number, module: number]>;
  readonly rows: ChildRows<Profile, Demand, Link>;

  readonly chosen = computed(() => this.form().values()[this.of]);
  readonly available = computed(() =>
    this.offered.rows().filter(({ code }) => !this.chosen().some((row) => row.code === code)),
  );
  /**
   * Whether the record came with some, or has got some since. It stays so when the user removes the last one of a draft, so that he
   * can add others.
   */
  readonly stored = linkedSignal<{ record: number; some: boolean }, boolean>({
    source: () => ({ record: this.form().generation(), some: this.chosen().length > 0 }),
    computation: ({ record, some }, before) => some || (before?.source.record === record && before.value),
  });
  /** Whether the panel is expanded. */
  readonly open = this.perRecord(() => false);
  /** What was typed into the field that adds an entry, without choosing one. */
  readonly unchosen = this.perRecord(() => '');

  constructor(
    screen: Screen,
    readonly of: keyof Profile,
    kind: Kind,
    readonly title: TextKey,
    /** The end of all ids in the panel. */
    readonly id: string,
    private readonly form: () => Pick<Form<Profile>, 'values' | 'enter' | 'propose' | 'set' | 'generation'>,
  ) {
    const key = `ZV_Job${kind}_ID` as const;
    const entity = `ZV_JobVacancy${kind}`;
    const demands = (read: Read<Listed[]>) => mapRead(read, (rows) => rows.map((row) => toDemand(row[key]!, row)));
    const getOffered = () =>
      demands({
        entity: `ZV_Job${kind}`,
        query: [...filter(ACTIVE), `$select=${key},Name,Description,Help`, ...orderBy('Name')],
      });
    const getDefaults = (position: number, module: number) =>
      demands({
        entity: `Job${kind}`,
        query: filter(bare('ZV_JobAssignment_ID', position), bare('ZV_Module_ID', module)),
      });

    this.offered = new OptionList(screen, getOffered, { id: 'code', text: 'name' });
    this.defaults = new OptionList(screen, getDefaults, {
      id: 'code',
      text: 'name',
      loaded: (defaults) => {
        const offered = [...new Set(defaults.flatMap(({ code }) => this.offered.find(code) ?? []))];
        if (offered.length) form().propose({ [of]: offered });
      },
    });
    this.rows = {
      of,
      entity,
      read: (id) => ({
        entity,
        query: [
          ...filter(ACTIVE, bare('ZV_JobVacancy_ID', id)),
          `$expand=${key}_Ex($select=Name,Description,Help)`,
          `$select=${entity}_ID,${key}`,
        ],
      }),
      fill: (link) => toDemand(link[key]!, link[`${key}_Ex`]),
      body: ({ code }) => ({ [key]: code }),
      identity: ({ code }) => code,
    };
  }

  /** A value that starts anew with each record. */
  private perRecord<T>(start: () => T) {
    return linkedSignal({ source: () => this.form().generation(), computation: () => untracked(start) });
  }

  add(code: unknown): void {
    this.unchosen.set('');
    this.keep([...this.chosen(), ...this.available().filter((demand) => demand.code === Number(code))]);
  }

  keep(kept: readonly Demand[]): void {
    this.form().enter(this.of, kept);
  }

  /** Proposes the defaults for a position in a module. */
  takeDefaults(position: number, module: number): void {
    const before = this.chosen();
    this.defaults.load(position, module).whenEnded(() => this.defaults.failed() && this.goOnWithout(before));
  }

  /** A vacancy can be filed without defaults, so Save doesn't load them again after a failure. What stood there comes back. */
  private goOnWithout(before: readonly Demand[]): void {
    this.defaults.empty();
    if (!this.chosen().length) this.form().set({ [this.of]: before });
  }
}
