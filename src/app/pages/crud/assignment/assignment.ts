import { computed, inject, Signal, signal } from '@angular/core';
import { HttpClientService } from '@core/backend/http-client.service';
import { Read, send } from '@core/backend/read';
import { Screen } from '@core/screen/screen';
import { isDone, Outcome } from '@core/screen/send-each';
import { TextKey } from '@core/texts/dictionaries';
import { sortArray } from '@core/values/lists';
import { Ask, Search } from '@lists/search';
import { Link, LinkChanges, LinkKind, updateLinks } from '../data/links';

/** A user, a group or a role that can be assigned. */
export interface Offer {
  id: number;
  name: string;
  /** A user's partner, a group's code, a role's description. */
  detail: string | null;
}

/** A row of either list. A search looks at all that it holds. */
export interface Entry extends Offer {
  link: number | null;
}

/** One of the two lists: its id in the page, and its heading. */
export interface Side {
  id: string;
  heading: TextKey;
}

/** What is assigned to what. */
export interface AssignmentKind {
  /**
   * The reads of all that is on offer. Null when nothing may be offered, once the user has been told why; `ask` is for what it
   * takes to tell him.
   */
  offers: (ask: Ask) => Promise<Read<Offer[]>[] | null>;
  links: LinkKind;
  available: Side;
  assigned: Side;
  columns: readonly { caption: TextKey; field: 'name' | 'detail' }[];
  /** With nothing on offer there are no lists, instead of two empty ones. */
  hidesEmpty?: boolean;
}

/** The screen around the lists. */
export interface AssignmentHost {
  screen: Screen;
  /** Another object each time that an owner is opened. */
  opening: Signal<object | null>;
  owner: (opening: object) => number;
  /** All moves of that opening are stored. */
  saved: (opening: object) => void;
}

/** What belongs to one opening, so that a late answer cannot reach the next. */
class Work {
  readonly offers = signal<readonly Offer[] | null>(null);
  readonly links = signal<ReadonlyMap<number, Link>>(new Map());
  /** Whether the user wants something assigned, for all that he has moved. It outlasts a new reading of the links. */
  readonly moves = signal<ReadonlyMap<number, boolean>>(new Map());
  /** A save went wrong, and the links have not been read since. */
  readonly inDoubt = signal(false);
  readonly busy = signal(false);

  constructor(
    readonly opening: object,
    readonly owner: number,
  ) {}
}

let requests = 0;

/** The state of two lists, what is available and what is assigned, between which entries move until Save stores the difference. */
export class Assignment {
  private readonly http = inject(HttpClientService);
  private readonly reading: Search<Work, void>;
  private readonly work = computed(() => {
    const opening = this.host.opening();
    return opening && new Work(opening, this.host.owner(opening));
  });

  /** They stay for the next owner. */
  readonly searchTexts = { available: signal(''), assigned: signal('') };
  readonly loading = computed(() => this.reading.loading() && !this.ready());
  /** The lists have been read. */
  readonly ready = computed(() => !!this.work()?.offers());
  /** Nothing moves while a save is under way. */
  readonly busy = computed(() => !!this.work()?.busy());
  private readonly entries = computed((): readonly Entry[] => {
    const links = this.work()?.links();
    return (this.work()?.offers() ?? []).map((offer) => ({ ...offer, link: links?.get(offer.id)?.key ?? null }));
  });
  readonly empty = computed(() => !this.entries().length);
  readonly available = computed(() => this.entries().filter(({ id }) => !this.isAssigned(id)));
  readonly assigned = computed(() => this.entries().filter(({ id }) => this.isAssigned(id)));
  /** Links to what is not on offer are in neither list, and so never among these. */
  private readonly changes = computed((): LinkChanges => {
    const links = this.work()?.links();
    return {
      removed: this.available().flatMap(({ id }) => links?.get(id) ?? []),
      added: this.assigned().flatMap(({ id }) => (links?.has(id) ? [] : id)),
    };
  });
  private readonly differs = computed(() => this.changes().removed.length + this.changes().added.length > 0);
  /** Closing the form would lose moves. */
  readonly unsaved = computed(() => this.differs() || !!(this.work()?.inDoubt() && this.work()?.moves().size));

  constructor(
    readonly kind: AssignmentKind,
    private readonly host: AssignmentHost,
  ) {
    this.reading = new Search(host.screen, (work, ask) => this.read(work, ask));
  }

  /** The lists come into view. They are read anew, unless they hold moves. */
  show(): void {
    this.host.screen.clear();
    if (!this.unsaved() && !this.busy()) this.load();
  }

  /** The lists have left the page: nobody waits for them any more. */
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
    this.host.screen.run(`links ${++requests}`, request, use, { messages: false, failed });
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
    this.host.screen.send(`links ${++requests}`, request, ended, { failed: ended });
  }

  private afterSave(work: Work, outcomes: readonly Outcome<unknown>[]): void {
    outcomes.forEach(({ failure }) => failure && this.host.screen.buildHttpError(failure));
    const sound = outcomes.every(isDone);
    work.busy.set(false);
    work.inDoubt.set(!sound);
    if (sound) {
      work.offers.set(null);
      work.moves.set(new Map());
      this.host.saved(work.opening);
    }
    const open = this.work();
    if (open?.owner !== work.owner) return;
    if (open === work && sound) return this.load();
    // Only the backend knows what has arrived. The same goes for lists that were opened again while the save was under way.
    if (open.offers() && !open.busy()) {
      open.inDoubt.set(true);
      this.readLinks(open);
    }
  }
}

/** The first of each id. */
function byId<T extends { id: number }>(rows: readonly T[]): Map<number, T> {
  const first = new Map<number, T>();
  for (const row of rows) if (!first.has(row.id)) first.set(row.id, row);
  return first;
}
