/** Something that goes wrong on purpose, for tests and for trying things by hand. */
export interface Disturbance {
  /** Calls it meets: an entity's name, with * for any text; "token" for the access endpoint. Absent: every call. */
  entity?: string;
  method?: string;
  /** How many calls it meets before it ends by itself. */
  times?: number;
  /** Answer this much later, in milliseconds. */
  slow?: number;
  /** Answer with this status and an error envelope. */
  status?: number;
  /** Answer with status 200 and this text in `errors`. */
  errors?: string;
  /**
   * Cut the connection: at once, in the middle of an upload (of 10 MB or more, else it has left by then), or when the
   * call has been carried out but not answered.
   */
  cut?: 'at once' | 'half way' | 'before the answer';
}

export class Disturbances {
  private list: Disturbance[] = [];

  add(disturbance: Disturbance) {
    this.list.push({ ...disturbance });
  }

  clear() {
    this.list = [];
  }

  /** Combines all disturbances that apply to a call, and counts the call for those that end after some times. */
  meet(entity: string, method: string): Disturbance {
    const met = this.list.filter((each) => matches(each.entity, entity) && (each.method ?? method) === method);
    for (const each of met) if (each.times !== undefined) each.times--;
    this.list = this.list.filter(({ times }) => times === undefined || times > 0);
    return Object.assign({}, ...met);
  }
}

function matches(pattern: string | undefined, entity: string): boolean {
  if (!pattern) return true;
  const parts = pattern.split('*').map((part) => part.replace(/\W/g, '\\$&'));
  return new RegExp(`^${parts.join('.*')}$`).test(entity);
}
