import { CdkDrag, CdkDragDrop, CdkDropList } from '@angular/cdk/drag-drop';
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { searchRows } from '@shared/table/search';
import { Assignment, Entry } from './assignment';

/** Number of rows to draw at a time while the user scrolls. Thousands of draggable rows at once would freeze the page. */
const ROWS_AT_A_TIME = 100;

/** One of the two lists of an assignment, with its heading and search box. */
@Component({
  selector: 'assignment-list',
  imports: [CdkDrag, CdkDropList, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './assignment-list.component.html',
  styleUrl: './assignment-list.component.scss',
})
export class AssignmentListComponent {
  private readonly injector = inject(Injector);
  private readonly body = viewChild.required<ElementRef<HTMLElement>>('body');

  readonly assignment = input.required<Assignment>();
  readonly side = input.required<'available' | 'assigned'>();

  protected readonly isAssigned = computed(() => this.side() === 'assigned');
  protected readonly text = computed(() => this.assignment().searchTexts[this.side()]());
  /** All rows that match the search, including those that aren't drawn yet. */
  readonly found = computed(() =>
    searchRows(this.assignment()[this.side()](), this.text(), ['id', 'link', 'name', 'detail']),
  );
  private readonly limit = signal(ROWS_AT_A_TIME);
  protected readonly drawn = computed(() => this.found().slice(0, this.limit()));
  protected readonly focused = signal(0);
  /**
   * The only row that Tab stops at; the arrow keys lead to the others. Otherwise the user would have to press Tab a thousand
   * times to reach Save.
   */
  protected readonly tabStop = computed(() => Math.min(this.focused(), this.drawn().length - 1));

  protected search(text: string): void {
    this.assignment().searchTexts[this.side()].set(text);
    this.limit.set(ROWS_AT_A_TIME);
    this.focused.set(0);
    this.body().nativeElement.scrollTop = 0;
  }

  protected drawMore({ scrollTop, scrollHeight, clientHeight }: HTMLElement): void {
    const nearEnd = scrollHeight - scrollTop < 3 * clientHeight;
    if (nearEnd && this.limit() < this.found().length) this.limit.update((rows) => rows + ROWS_AT_A_TIME);
  }

  protected moveAway(entry: Entry, place: number): void {
    this.assignment().move([entry], !this.isAssigned());
    // The focused button disappears with its row.
    afterNextRender(() => this.focusRow(place), { injector: this.injector });
  }

  protected drop({ item, isPointerOverContainer }: CdkDragDrop<unknown, unknown, Entry>): void {
    if (isPointerOverContainer) this.assignment().move([item.data], this.isAssigned());
  }

  protected moveFocus(event: KeyboardEvent, from: number): void {
    const places: Record<string, number> = { ArrowDown: from + 1, ArrowUp: from - 1, Home: 0, End: Infinity };
    if (!(event.key in places)) return;
    event.preventDefault();
    this.focusRow(Math.max(0, places[event.key]));
  }

  private focusRow(place: number): void {
    const body = this.body().nativeElement;
    const buttons = body.querySelectorAll('button');
    (buttons[Math.min(place, buttons.length - 1)] ?? body).focus();
  }
}
