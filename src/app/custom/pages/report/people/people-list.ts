import { loadInTurn, OptionList } from '@forms/option-list';

/** The list of people who match a screen's other filters (F). It is loaded after all other lists. */
export class PeopleList<T, F> extends OptionList<T, [F]> {
  private first = true;

  /** True while the other lists are loading. */
  get waits(): boolean {
    return this.first;
  }

  /** Loads the other lists one after the other, and then the people who match the filters at that moment. */
  loadAfter(lists: Parameters<typeof loadInTurn>[0], filters: () => F): void {
    this.expect();
    loadInTurn(lists, () => {
      this.first = false;
      this.load(filters());
    });
  }

  /** Loads the people again because a filter has changed. */
  follow(filters: F): void {
    if (!this.first) this.load(filters);
  }
}
