import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  input,
  output,
} from '@angular/core';
import { Note } from '@core/backend/app-records';
import { TextKey } from '@core/texts/dictionaries';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { DateFormatPipe } from '@shared/format/date-format.pipe';
import { LoadingComponent } from '@shared/loading/loading.component';
import { ServerTextDirective } from '@shared/server-text/server-text.directive';

/**
 * State of a list. The reason for a failure is shown above the list; the user can try again by scrolling or with the refresh
 * button.
 */
export type ListState = 'loading' | 'loaded' | 'loading more' | 'failed';

export const isLoading = (state: ListState): boolean => state === 'loading' || state === 'loading more';

/** A list of notes. It emits when the user has scrolled to its end, so that more can be loaded. */
@Component({
  selector: 'note-list',
  imports: [DateFormatPipe, LoadingComponent, ServerTextDirective, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '(scroll)': 'lookForEnd()' },
  templateUrl: './note-list.component.html',
  styleUrl: '../rows.scss',
})
export class NoteListComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly notes = input.required<readonly Note[]>();
  readonly state = input.required<ListState>();
  readonly emptyText = input.required<TextKey>();
  readonly chosen = output<Note>();
  readonly endReached = output();
  protected readonly isLoading = isLoading;

  constructor() {
    // In a high window, the first notes may not fill the list, so that the user can't scroll.
    afterRenderEffect(() => {
      if (this.notes().length && this.state() === 'loaded') this.lookForEnd();
    });
  }

  protected lookForEnd(): void {
    const { scrollTop, clientHeight, scrollHeight } = this.host;
    if (clientHeight && scrollTop + clientHeight >= scrollHeight - 1) this.endReached.emit();
  }
}
