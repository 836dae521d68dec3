import { loadInTurn, OptionList } from '@forms/option-list';

/** The people whom the other filters leave. It is the last of a screen's lists to be asked for. F: the filters. */
export class PeopleList<T, F> extends OptionList<T, [F]> {
  private first = true;

  /** The lists before this one are still being asked for. */
  get waits(): boolean {
    return this.first;
  }

  /** Asks for those lists in turn, and then for the people of the filters as they stand by then. */
  loadAfter(lists: Parameters<typeof loadInTurn>[0], filters: () => F): void {
    this.expect();
    loadInTurn(lists, () => {
      this.first = false;
      this.load(filters());
    });
  }

  /** A filter has changed. */
  follow(filters: F): void {
    if (!this.first) this.load(filters);
  }
}
