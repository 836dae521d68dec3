import { computed, inject, signal } from '@angular/core';
import { Screen } from '@core/screen/screen';
import { clientList, notifierList } from '@lookups/desk-clients';
import { Category } from '@lookups/ticket-categories';
import { categoryList, ProcessType } from '@lookups/ticket-lists';
import { TICKET_DESK } from '../desk';
import { choose, deepest, NOWHERE, offers, offersOnly, Path, pathTo } from './category-path';
import { priorityList, typeList } from './choices';
import { Demands, demandsOf, environmentsFor } from './demands';
import { Entry, nothingEntered, Priority } from './entry';

/** Values of the ticket that is shown or referred to. They are chosen as soon as the lists are loaded. */
export interface Wanted {
  type?: string;
  /** Name of the type, for users who may not use it themselves and so don't get it with the list. */
  typeText?: string;
  category?: string;
  priority?: string;
}

/** The state of the fields that tell what a ticket is about: the lists to choose from, the choices, and what they require. */
export class TicketFields {
  private readonly desk = inject(TICKET_DESK);
  private readonly wanted = signal<Wanted>({});
  /** The path to the wanted category, once it was found in the list. */
  private readonly restored = signal<Path>(NOWHERE);
  /**
   * Whether the rules of the type apply. If there is only one type it is chosen automatically, and the rules wait until the
   * user makes a choice himself.
   */
  private readonly ruled = signal(false);

  readonly entry = signal<Entry>(nothingEntered);

  readonly types;
  readonly categories;
  readonly priorities;
  readonly clients;
  readonly notifiers;

  /** The types to choose from, and the ticket's own type even if the user may not use it. */
  readonly offeredTypes = computed(() => {
    const [types, { type }] = [this.types.rows(), this.entry()];
    return !type || types.includes(type) ? types : [...types, type];
  });
  /** True while lists are loading without which nothing can be shown or saved. */
  readonly loading = computed(() => [this.types, this.categories, this.priorities].some((list) => list.loading()));
  /** True once the categories and priorities of the chosen type are loaded. */
  readonly typeReady = computed(
    () => !this.categories.loading() && !this.categories.failed() && this.priorities.rows().length > 0,
  );
  readonly offered = computed(() => {
    const fixed = !this.desk.recategorises && this.restored() === this.entry().path;
    return (fixed ? offersOnly : offers)(this.categories.rows(), this.entry().path);
  });
  readonly demands = computed<Demands>(() => {
    const { type, path } = this.entry();
    return demandsOf(this.ruled() ? type?.id : undefined, path, this.offered());
  });
  readonly environments = computed(() => environmentsFor(this.entry().type?.id, this.entry().priority?.priority));

  constructor(
    screen: Screen,
    private readonly create: boolean,
  ) {
    this.types = typeList(screen, create, (types) => this.typesLoaded(types));
    this.categories = categoryList(screen, create, (categories) => this.categoriesLoaded(categories));
    this.priorities = priorityList(screen, (priorities) => {
      if (this.ownPriority(priorities)) this.change({ priority: this.ownPriority(priorities) });
    });
    this.clients = clientList(screen);
    this.notifiers = notifierList(screen);
  }

  change(values: Partial<Entry>): void {
    this.entry.update((entry) => ({ ...entry, ...values }));
  }

  load(wanted: Wanted = {}): void {
    this.wanted.set(wanted);
    this.types.load();
  }

  /** The user has chosen a type. Values that belong to the last type are emptied. */
  chooseType(type: ProcessType | null): void {
    this.ruled.set(true);
    if (!type) this.chooseClient(null);
    this.setType(type);
  }

  chooseCategory(level: number, category: Category | null): void {
    this.ruled.set(true);
    this.change({ path: choose(this.entry().path, level, category) });
  }

  choosePriority(priority: Priority | null): void {
    this.change({ priority, environment: null });
  }

  chooseClient(client: string | null): void {
    this.change({ client, notifier: null });
    if (client) this.notifiers.load(client);
    else this.notifiers.empty();
  }

  /** Empties the form for the next ticket, but keeps the client, who is mostly the same. */
  clear(): void {
    const { client, notifier } = this.entry();
    this.wanted.set({});
    this.setType(null);
    this.entry.set({ ...nothingEntered, client, notifier });
  }

  /** Empties everything, even the client, because another ticket is about to be shown. */
  reset(): void {
    this.clear();
    this.chooseClient(null);
    this.ruled.set(false);
  }

  /**
   * What the user has chosen instead of the ticket's own category and priority. Without their lists the ticket keeps both.
   */
  readonly rechosen = computed((): { category?: string; priority?: string } => {
    const { path, priority } = this.entry();
    if (!this.typeReady()) return {};
    return {
      ...(String(path.map((each) => each?.id)) !== String(this.restored().map((each) => each?.id)) && {
        category: deepest(path)?.id ?? '',
      }),
      ...(priority?.priority !== this.ownPriority()?.priority && { priority: priority?.priority ?? '' }),
    };
  });

  /** Puts the ticket's own category and priority back. */
  restore(): void {
    this.change({ path: this.restored(), priority: this.ownPriority() });
  }

  private ownPriority(priorities = this.priorities.rows()): Priority | null {
    return priorities.find((each) => each.priority === this.wanted().priority) ?? null;
  }

  /** Whether the category on this level was taken over from the ticket that is shown or referred to. */
  isRestored(level: number): boolean {
    return !!this.restored()[level - 1];
  }

  private setType(type: ProcessType | null): void {
    this.restored.set(NOWHERE);
    this.change({ type, path: NOWHERE, priority: null, environment: null });
    if (!type) return [this.categories, this.priorities].forEach((list) => list.empty());
    this.categories.load(type.id);
    this.priorities.load(type.id);
    if (this.desk.withClients && !this.clients.rows().length) this.clients.load();
  }

  private typesLoaded(types: readonly ProcessType[]): void {
    const { type: id, typeText: description = id } = this.wanted();
    const only = this.create && types.length === 1 ? types[0] : undefined;
    const type = only ?? types.find((each) => each.id === id);
    if (type) this.setType(type);
    else if (id && description && !this.create) this.setType({ id, description, status: '', note: '' });
  }

  private categoriesLoaded(categories: readonly Category[]): void {
    const path = pathTo(categories, this.wanted().category);
    if (!path[0]) return;
    this.restored.set(path);
    this.ruled.set(this.desk.recategorises);
    this.change({ path });
  }
}
