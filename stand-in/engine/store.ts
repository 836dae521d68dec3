import { people, type Person } from '../firm';
import type { Area, Entity, Row } from './entity';
import { makeHelpers } from './make';

export interface Table {
  name: string;
  entity: Entity;
  keys: readonly string[];
  rows: Row[];
}

/** The sample data of one run: rows are made when an entity is first asked for, and writes change them. */
export class Store {
  /** The people of this run: passwords and default roles change. */
  readonly people: Person[] = people.map((each) => ({ ...each }));
  private readonly entities = new Map<string, { name: string; entity: Entity }>();
  private readonly tables = new Map<string, Table>();
  private readonly making: string[] = [];
  private lastId = 9_000_000;

  constructor(
    private readonly areas: Record<string, Area>,
    private readonly seed: number,
    readonly today = new Date(),
  ) {
    for (const [area, { system, zv }] of Object.entries(areas)) {
      for (const [segment, entities] of Object.entries({ system, zv })) {
        for (const [name, entity] of Object.entries(entities ?? {})) this.declare(area, `${segment}/${name}`, entity);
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
      const keys = [declared.entity.key ?? []].flat();
      table = { ...declared, keys, rows: this.makeRows(path, declared.entity) };
      this.tables.set(path, table);
    }
    return table;
  }

  /** The rows of an entity, for rules that reach into another one. Change them in place. */
  rows(name: string): Row[] {
    const table = this.table('zv', name) ?? this.table('system', name);
    if (!table) throw new Error(`No area declares the entity "${name}".`);
    return table.rows;
  }

  newId(): number {
    return ++this.lastId;
  }

  private makeRows(path: string, { rows = [] }: Entity): Row[] {
    // A test may change a row: the area's own list has to stay as it is for the next run.
    if (typeof rows !== 'function') return rows.map((row) => ({ ...row }));
    if (this.making.includes(path)) throw new Error(`Rows made from each other: ${[...this.making, path].join(' → ')}`);
    this.making.push(path);
    try {
      return rows(makeHelpers(`${this.seed} ${path}`, (name) => this.rows(name), this.today));
    } finally {
      this.making.pop();
    }
  }
}
