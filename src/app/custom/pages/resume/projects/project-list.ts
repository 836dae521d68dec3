import { computed, signal } from '@angular/core';
import { Project } from '../resume';

/** A project as the editor lists it. */
export interface Entry {
  /** Stays the same while the entry changes and gets its key. */
  readonly mark: symbol;
  readonly project: Project;
  readonly unsaved?: boolean;
  /** What was posted for it, as long as its key isn't known. `certain`: the backend has said that it is stored. */
  readonly posted?: { project: Project; certain: boolean };
}

const keyOf = (project: Project) => project.ZVX_ProfessionalProject_ID;

/** What tells one project from another, whatever the backend does to blanks and to the form of dates. */
const traits = (project: Project): string =>
  JSON.stringify(
    [project.ZVX_ClientName, project.Description, project.ZVX_JobAssignment, project.StartDate?.slice(0, 10)].map(
      (text) => text?.trim() ?? '',
    ),
  );

/** The projects of the resume in the editor, stored and new ones, with what is known of each on the backend. */
export class ProjectList {
  private readonly all = signal<readonly Entry[]>([]);
  /** The keys of the last read, also of projects that Clear has taken off the list. */
  private known = new Set<unknown>();

  readonly entries = this.all.asReadonly();
  readonly unsaved = computed(() => this.all().some(({ unsaved }) => unsaved));
  /** Only reading the stored projects again can tell what has become of the last writes. */
  outdated = false;

  fill(stored: readonly Project[]): void {
    this.all.set(stored.map((project) => ({ mark: Symbol(), project })));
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

  /** The entry was written; without `certain` the answer got lost. */
  written({ mark, project }: Entry, certain: boolean): void {
    if (certain) this.change(mark, () => ({ unsaved: false }));
    if (keyOf(project)) return;
    this.change(mark, () => ({ posted: { project, certain } }));
    this.outdated = true;
  }

  /** Gives the posted entries their keys, and drops those that are no longer stored. What was typed stays. */
  compare(stored: readonly Project[]): void {
    const keys = new Set(stored.map(keyOf));
    this.all.update((entries) => entries.filter(({ project }) => !keyOf(project) || keys.has(keyOf(project))));
    const fresh = stored.filter((project) => !this.known.has(keyOf(project)));
    const pair = (fits: (posted: NonNullable<Entry['posted']>, row: Project) => boolean) => {
      for (const { mark, posted, project } of this.all()) {
        const at = posted ? fresh.findIndex((row) => fits(posted, row)) : -1;
        if (at < 0) continue;
        const ZVX_ProfessionalProject_ID = keyOf(fresh.splice(at, 1)[0]);
        const unsaved = project !== posted!.project;
        this.change(mark, () => ({ project: { ...project, ZVX_ProfessionalProject_ID }, posted: undefined, unsaved }));
      }
    };
    pair(({ project }, row) => traits(project) === traits(row));
    // The backend may have changed a text on storing it.
    pair(({ certain }) => certain);
    this.all.update((entries) => entries.map((entry) => (entry.posted ? { ...entry, posted: undefined } : entry)));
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
