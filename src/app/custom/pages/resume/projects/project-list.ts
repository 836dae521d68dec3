import { computed, signal } from '@angular/core';
import { onNewest } from '@core/values/on-newest';
import { storedTwins } from '@core/values/stored-twins';
import { Project } from '../resume';

/** A project as the editor lists it. */
export interface Entry {
  /** Identifies the entry, even before the backend has given its project a key. */
  readonly mark: symbol;
  readonly project: Project;
  readonly unsaved?: boolean;
  /** The project as it was read or saved last, without the user's changes. */
  readonly stored?: Project;
  /** The stored project as it was sent since, if the answers got lost. */
  readonly tried?: readonly Project[];
  /**
   * The new project as it was sent, as long as its key isn't known. `certain` is true if the backend has said that it is
   * stored.
   */
  readonly posted?: { project: Project; certain: boolean };
}

const keyOf = (project: Project) => project.ZVX_ProfessionalProject_ID;

const find = (rows: readonly Project[], stored: Project) => rows.find((row) => keyOf(row) === keyOf(stored));

/** Whether the user has changed something in a project, and not only opened it. */
const isTyped = ({ project, stored, unsaved }: Entry): boolean =>
  !!unsaved && JSON.stringify(project) !== JSON.stringify(stored);

/** Puts what the user has changed in a project on top of its newest state. */
export function onTop({ project, stored, tried }: Entry, newest: readonly Project[]): Project {
  const now = stored && find(newest, stored);
  return now ? onNewest(stored, project, now, { sent: tried }) : project;
}

/** The texts by which a project is recognised, even if the backend changes blanks or the format of dates. */
const traits = ({ ZVX_ClientName, Description, ZVX_JobAssignment, StartDate }: Project): string =>
  [ZVX_ClientName, Description, ZVX_JobAssignment, StartDate?.slice(0, 10)].map((text) => text?.trim()).join('\n');

/** The projects of the resume in the editor, stored and new ones, with what we know about each in the backend. */
export class ProjectList {
  private readonly all = signal<readonly Entry[]>([]);
  /** The keys of all projects that were stored at the last read, including those that Clear has taken off the list. */
  private known = new Set<unknown>();

  readonly entries = this.all.asReadonly();
  readonly unsaved = computed(() => this.all().some(({ unsaved }) => unsaved));
  /** True if the stored projects must be read again to find out what has become of the last writes. */
  outdated = false;

  fill(stored: readonly Project[]): void {
    this.all.set(stored.map((project) => ({ mark: Symbol(), project, stored: project })));
    this.note(stored);
  }

  find(mark: symbol): Entry | undefined {
    return this.all().find((entry) => entry.mark === mark);
  }

  add(project: Project): void {
    this.all.update((entries) => [...entries, { mark: Symbol(), project, unsaved: true }]);
  }

  edit(mark: symbol, values: Project): void {
    this.change(mark, ({ project }) => ({ project: { ...project, ...values }, unsaved: true }));
  }

  remove(mark: symbol): void {
    this.all.update((entries) => entries.filter((entry) => entry.mark !== mark));
  }

  clear(): void {
    this.all.set([]);
  }

  /** Notes that the user has deleted an entry, but the response got lost. What he had typed into it must not bring it back. */
  givenUp(mark: symbol): void {
    this.change(mark, () => ({ unsaved: false }));
    this.outdated = true;
  }

  /** Notes that an entry was sent. `certain` is false if the response got lost. */
  written({ mark, project }: Entry, certain: boolean): void {
    if (certain) this.change(mark, () => ({ unsaved: false }));
    if (keyOf(project))
      return this.change(mark, ({ tried = [] }) =>
        certain ? { stored: project, tried: [] } : { tried: [...tried, project] },
      );
    this.change(mark, () => ({ posted: { project, certain } }));
    this.outdated = true;
  }

  /**
   * Compares the entries with what is stored now: those that were sent get their keys, and those no longer stored are dropped.
   * What was typed stays, as a new project if somebody else has deleted its own.
   */
  compare(stored: readonly Project[]): void {
    const isNew = (row: Project) => !this.known.has(keyOf(row));
    const twins = storedTwins(
      this.all(),
      stored,
      ({ project }, row) => keyOf(project) === keyOf(row),
      ({ posted }, row) => !!posted && isNew(row) && traits(posted.project) === traits(row),
      // The backend may have changed a text when it stored it, so confirmed entries that are left get the new projects that are
      // left.
      ({ posted }, row) => !!posted?.certain && isNew(row),
    );
    const isLeft = (entry: Entry) => twins.has(entry) || !keyOf(entry.project) || isTyped(entry);
    const withKey = (entry: Entry): Entry => {
      const { mark, project, posted, unsaved } = entry;
      if (!twins.has(entry)) return { mark, project: { ...project, ZVX_ProfessionalProject_ID: undefined }, unsaved };
      const twin = posted && twins.get(entry);
      if (!twin) return { ...entry, posted: undefined };
      const keyed = { ...project, ZVX_ProfessionalProject_ID: keyOf(twin) };
      return { ...entry, project: keyed, posted: undefined, unsaved: project !== posted.project };
    };
    this.all.update((entries) => entries.filter(isLeft).map(withKey));
    this.note(stored);
  }

  private note(stored: readonly Project[]): void {
    this.known = new Set(stored.map(keyOf));
    this.outdated = false;
  }

  private change(mark: symbol, change: (entry: Entry) => Partial<Entry>): void {
    this.all.update((entries) =>
      entries.map((entry) => (entry.mark === mark ? { ...entry, ...change(entry) } : entry)),
    );
  }
}
