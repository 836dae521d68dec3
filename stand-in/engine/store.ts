import { people, type Person } from '../firm';
import type { Area, Entity, MenuEntry, Row, Rows } from './entity';
import { makeHelpers } from './make';
import { menuEntries } from './menu';

export interface Table {
  name: string;
  entity: Entity;
  keys: readonly string[];
  rows: Row[];
}

/** The sample data of one run. An entity's rows are created when it is first used, and writes change them. */
export class Store {
  /** The people of this run. They are copies, because passwords and default roles can change. */
  readonly people: Person[] = people.map((each) => ({ ...each }));
  /** The codes with which users may set a new password, by login. */
  readonly resetCodes = new Map<string, string>();
  readonly menu: readonly MenuEntry[];
  private readonly entities = new Map<string, { name: string; entity: Entity }>();
  private readonly tables = new Map<string, Table>();
  private readonly making: string[] = [];
  private lastId = 9_000_000;

  constructor(
    private readonly areas: Record<string, Area>,
    private readonly seed: number,
    readonly today = new Date(),
  ) {
    this.menu = menuEntries(this.listAreas());
    for (const [area, { system, zv }] of Object.entries(areas)) {
      for (const [segment, entities] of Object.entries({ system, zv })) {
        for (const [name, entity] of Object.entries(entities ?? {})) this.declare(area, `${segment}/${name}`, entity);
      }
    }
    const calls = this.listAreas().flatMap(({ rest }) => Object.keys(rest ?? {}));
    const twice = calls.find((path, index) => calls.indexOf(path) < index);
    if (twice) throw new Error(`${twice} is declared twice.`);
    for (const [area, { adds, system, zv }] of Object.entries(areas)) {
      const shared = [system, zv].flatMap((entities) =>
        Object.values(entities ?? {}).flatMap((each) => each.rowsOf ?? []),
      );
      for (const name of [...Object.keys(adds ?? {}), ...shared]) {
        const known = this.entities.has(`zv/${name}`) || this.entities.has(`system/${name}`);
        if (!known) throw new Error(`The area "${area}" names the rows of "${name}", which no area declares.`);
      }
    }
  }

  private declare(area: string, path: string, entity: Entity) {
    if (this.entities.has(path)) throw new Error(`${path} is declared twice; the second time in the area "${area}".`);
    this.entities.set(path, { name: path.split('/')[1], entity });
  }

  listAreas(): Area[] {
    return Object.values(this.areas);
  }

  table(segment: string, name: string): Table | undefined {
    const path = `${segment}/${name}`;
    const declared = this.entities.get(path);
    if (!declared) return undefined;
    let table = this.tables.get(path);
    if (!table) {
      const { key, rowsOf } = declared.entity;
      const source = rowsOf ? this.tableNamed(rowsOf) : undefined;
      const keys = [key ?? source?.keys ?? []].flat();
      table = { ...declared, keys, rows: source?.rows ?? this.makeRows(path, declared.entity) };
      this.tables.set(path, table);
    }
    return table;
  }

  /** The rows of an entity, for code that reaches into another one. To change them, change this array and its rows. */
  rows(name: string): Row[] {
    return this.tableNamed(name).rows;
  }

  tableNamed(name: string): Table {
    const table = this.table('zv', name) ?? this.table('system', name);
    if (!table) throw new Error(`No area declares the entity "${name}".`);
    return table;
  }

  newId(): number {
    return ++this.lastId;
  }

  private makeRows(path: string, entity: Entity): Row[] {
    if (this.making.includes(path)) throw new Error(`Rows made from each other: ${[...this.making, path].join(' → ')}`);
    this.making.push(path);
    const make = (rows: Rows, area = '') =>
      typeof rows === 'function'
        ? rows(
            makeHelpers(`${this.seed} ${path} ${area}`, this.today, (name) => this.rows(name)),
            this.menu,
          )
        : // A test may change a row: the area's own list has to stay as it is for the next run.
          rows.map((row) => ({ ...row }));
    try {
      const name = path.split('/')[1];
      const added = Object.entries(this.areas).flatMap(([area, { adds }]) => make(adds?.[name] ?? [], area));
      return [...make(entity.rows ?? []), ...added];
    } finally {
      this.making.pop();
    }
  }
}
