import { ACTIVE, bare, filter, orderBy } from '@core/backend/query';
import { mapRead, Read } from '@core/backend/read';
import { Screen } from '@core/screen/screen';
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
 * The skills or requirements of a vacancy: those that can be chosen, the defaults for a position, and how the chosen ones are
 * stored.
 */
export class Demands {
  readonly offered: OptionList<Demand>;
  readonly defaults: OptionList<Demand, [position: number, module: number]>;
  readonly rows: ChildRows<Profile, Demand, Link>;

  constructor(
    screen: Screen,
    readonly of: keyof Profile,
    kind: Kind,
    private readonly form: () => Pick<Form<Profile>, 'propose' | 'withdraw'>,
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

  /** Proposes the defaults for a position in a module, in place of those for another one. */
  takeDefaults(position: number, module: number): void {
    this.form().withdraw(this.of);
    // A vacancy can be filed without defaults, so Save doesn't load them again after a failure.
    this.defaults.load(position, module).whenEnded(() => this.defaults.failed() && this.defaults.empty());
  }
}
