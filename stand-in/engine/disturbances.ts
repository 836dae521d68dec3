/** Something that goes wrong on purpose, for tests and for trying things by hand. */
export interface Disturbance {
  /**
   * The entity whose calls are disturbed; * stands for any text, and "token" for the call that issues tokens. By default all
   * calls are.
   */
  entity?: string;
  method?: string;
  /** The number of calls to disturb, after which the disturbance ends by itself. */
  times?: number;
  /** Delays the answer by this many milliseconds. */
  slow?: number;
  /** Answers with this status and an error envelope. */
  status?: number;
  /**
   * Refuses the call with this text in `errors`, though with a status of success, as the backend does when a rule is broken.
   */
  errors?: string;
  /**
   * Cuts the connection: "at once", "half way" through an upload, or "before the answer", when the call has been carried out.
   * An upload that is to be cut half way needs 10 MB or more, otherwise all of it has been sent by then.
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

  /** Combines all disturbances that apply to a call, and counts the call for those that end after a number of `times`. */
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
