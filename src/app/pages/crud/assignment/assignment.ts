import { computed, inject, Signal, signal } from '@angular/core';
import { isGone } from '@core/backend/failure';
import { HttpClientService } from '@core/backend/http-client.service';
import { Read, send } from '@core/backend/read';
import { Screen } from '@core/screen/screen';
import { isDone, Outcome } from '@core/screen/send-each';
import { holdUnsent } from '@core/screen/unsent';
import { TextKey } from '@core/texts/dictionaries';
import { sortArray } from '@core/values/lists';
import { Ask, Search } from '@lists/search';
import { Link, LinkChanges, LinkKind, updateLinks } from '../data/links';

/** A user, group or role that can be assigned. */
export interface Offer {
  id: number;
  name: string;
  /** Additional text: the partner of a user, the code of a group, or the description of a role. */
  detail: string | null;
}

/** A row in one of the two lists. The search looks at all its fields. */
export interface Entry extends Offer {
  link: number | null;
}

/** Describes one of the two lists: its id on the page and its heading. */
export interface Side {
  id: string;
  heading: TextKey;
}

/** Describes a kind of assignment, such as users to a role. */
export interface AssignmentKind {
  /**
   * Returns the requests for everything that can be assigned. Null means that the user may not assign anything; he has then
   * been told why, for which `ask` can load the text.
   */
  offers: (ask: Ask) => Promise<Read<Offer[]>[] | null>;
  links: LinkKind;
  available: Side;
  assigned: Side;
  columns: readonly { caption: TextKey; field: 'name' | 'detail' }[];
  /** Hides both lists if there is nothing to assign, instead of showing them empty. */
  hidesEmpty?: boolean;
}

/** The screen around the lists. */
export interface AssignmentHost {
  screen: Screen;
  /** The opened record. It must be a new object for each opening, even of the same record. */
  opening: Signal<object | null>;
  owner: (opening: object) => number;
  /** Called when all changes of an opening have been saved. */
  saved: (opening: object) => void;
  /** Called when the backend has answered that a record of a change doesn't exist; it may be the opened one. */
  gone?: (opening: object) => void;
}

let works = 0;

/** The data of one opening. It is kept separate, so that late answers can't affect the next opening. */
class Work {
  readonly offers = signal<readonly Offer[] | null>(null);
  readonly links = signal<ReadonlyMap<number, Link>>(new Map());
  /**
   * Everything that the user has moved, by id: true if it should be assigned, false if not. This survives reloading the links.
   */
  readonly moves = signal<ReadonlyMap<number, boolean>>(new Map());
  /** Whether a save has failed and the links haven't been reloaded since, so that it isn't known what was stored. */
  readonly inDoubt = signal(false);
  readonly busy = signal(false);
  /** Name of the request that saves it. */
  readonly save = `links ${++works}`;

  constructor(
    readonly opening: object,
    readonly owner: number,
  ) {}
}

/**
 * The state of an assignment: a list of available and one of assigned entries. The user moves entries between them, and Save
 * stores the difference.
 */
export class Assignment {
  private readonly http = inject(HttpClientService);
  private readonly reading: Search<Work, void>;
  private readonly work = computed(() => {
    const opening = this.host.opening();
    return opening && new Work(opening, this.host.owner(opening));
  });

  /** The search texts are kept when another record is opened. */
  readonly searchTexts = { available: signal(''), assigned: signal('') };
  readonly loading = computed(() => this.reading.loading() && !this.ready());
  /** Whether both lists have been loaded. */
  readonly ready = computed(() => !!this.work()?.offers());
  /** Whether a save is under way. Entries can't be moved meanwhile. */
  readonly busy = computed(() => !!this.work()?.busy());
  private readonly entries = computed((): readonly Entry[] => {
    const links = this.work()?.links();
    return (this.work()?.offers() ?? []).map((offer) => ({ ...offer, link: links?.get(offer.id)?.key ?? null }));
  });
  readonly empty = computed(() => !this.entries().length);
  readonly available = computed(() => this.entries().filter(({ id }) => !this.isAssigned(id)));
  readonly assigned = computed(() => this.entries().filter(({ id }) => this.isAssigned(id)));
  /** What a save has to change. Links to entries that aren't offered appear in neither list, so they are never removed. */
  private readonly changes = computed((): LinkChanges => {
    const links = this.work()?.links();
    return {
      removed: this.available().flatMap(({ id }) => links?.get(id) ?? []),
      added: this.assigned().flatMap(({ id }) => (links?.has(id) ? [] : id)),
    };
  });
  private readonly differs = computed(() => this.changes().removed.length + this.changes().added.length > 0);
  /** Whether changes would be lost if the form was closed. */
  readonly unsaved = computed(() => this.differs() || !!(this.work()?.inDoubt() && this.work()?.moves().size));

  constructor(
    readonly kind: AssignmentKind,
    private readonly host: AssignmentHost,
  ) {
    this.reading = new Search(host.screen, (work, ask) => this.read(work, ask));
    holdUnsent(() => !host.screen.sending(this.work()?.save ?? '') && this.unsaved());
  }

  /** Call this when the lists become visible. They are reloaded unless they contain unsaved changes. */
  show(): void {
    this.host.screen.clear();
    if (!this.unsaved() && !this.busy()) this.load();
  }

  /** Call this when the lists are removed from the page. Requests for them are cancelled. */
  hide(): void {
    this.reading.clear();
  }

  move(entries: readonly Entry[], assigned: boolean): void {
    if (this.busy()) return;
    this.work()?.moves.update((moves) => new Map([...moves, ...entries.map(({ id }) => [id, assigned] as const)]));
  }

  cancel(): void {
    const work = this.work();
    work?.moves.set(new Map());
    if (work?.inDoubt()) this.show();
  }

  save(): void {
    const work = this.work();
    if (!work || work.busy()) return;
    this.host.screen.clear();
    if (work.inDoubt()) this.readLinks(work, () => this.send(work));
    else this.send(work);
  }

  private isAssigned(id: number): boolean {
    const { moves, links } = this.work()!;
    return moves().get(id) ?? links().has(id);
  }

  private load(): void {
    const work = this.work();
    if (!work) return;
    work.offers.set(null);
    work.moves.set(new Map());
    this.reading.run(work);
  }

  private async read(work: Work, ask: Ask): Promise<void> {
    const quietly: Ask = (request) => ask(request, { messages: false });
    const reads = await this.kind.offers(quietly);
    if (!reads) return;
    const [lists, links] = await Promise.all([
      Promise.all(reads.map((read) => quietly(read))),
      quietly(this.kind.links.read(work.owner)),
    ]);
    this.take(work, links.value);
    work.offers.set(sortArray([...byId(lists.flatMap(({ value }) => value ?? [])).values()], 'name'));
  }

  private readLinks(work: Work, then?: () => void): void {
    const failed = () => work.busy.set(false);
    const use = ({ value }: { value: Link[] | null }) => {
      work.busy.set(false);
      this.take(work, value);
      if (work === this.work()) then?.();
    };
    work.busy.set(true);
    const request = send(this.http, this.kind.links.read(work.owner));
    this.host.screen.run(`reading ${work.save}`, request, use, { messages: false, failed });
  }

  private take(work: Work, links: readonly Link[] | null): void {
    work.links.set(byId(links ?? []));
    work.inDoubt.set(false);
  }

  private send(work: Work): void {
    if (!this.differs()) return;
    const request = updateLinks(this.http, this.kind.links, work.owner, this.changes());
    const ended = (answer: unknown) => this.afterSave(work, (answer as { value: Outcome<unknown>[] }).value);
    work.busy.set(true);
    this.host.screen.send(work.save, request, ended, { failed: ended });
  }

  private afterSave(work: Work, outcomes: readonly Outcome<unknown>[]): void {
    // A link that a colleague has removed before is removed as well.
    const missed = outcomes.filter((outcome) => !isDone(outcome) && !(isGone(outcome.failure) && isLink(outcome.item)));
    missed.forEach(({ failure }) => failure && this.host.screen.buildHttpError(failure));
    const sound = !missed.length;
    work.busy.set(false);
    work.inDoubt.set(!sound);
    if (sound) {
      work.offers.set(null);
      work.moves.set(new Map());
      this.host.saved(work.opening);
    }
    if (outcomes.some(({ failure }) => isGone(failure))) this.host.gone?.(work.opening);
    const open = this.work();
    if (open?.owner !== work.owner) return;
    if (open === work && sound) return this.load();
    // After a failure, only the backend knows which changes were stored. The same is true if the record was opened again while
    // the save was under way.
    if (open.offers() && !open.busy()) {
      open.inDoubt.set(true);
      this.readLinks(open);
    }
  }
}

const isLink = (change: unknown): boolean => typeof change !== 'number';

/** The rows by their ids. If an id occurs several times, the first row counts. */
function byId<T extends { id: number }>(rows: readonly T[]): Map<number, T> {
  const first = new Map<number, T>();
  for (const row of rows) if (!first.has(row.id)) first.set(row.id, row);
  return first;
}
