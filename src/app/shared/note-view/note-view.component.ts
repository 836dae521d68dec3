import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { safeLink } from '@core/values/page';
import { DateFormatPipe } from '../format/date-format.pipe';
import { ServerTextDirective } from '../server-text/server-text.directive';

/**
 * A message to the user: title, time, text, and a picture that can be a link. Content of the host element is shown beside the
 * title.
 */
@Component({
  selector: 'note-view',
  imports: [DateFormatPipe, ServerTextDirective],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './note-view.component.html',
  styleUrl: './note-view.component.scss',
})
export class NoteViewComponent {
  readonly title = input.required<string>();
  readonly created = input<string | null>();
  /** HTML or plain text from the backend. HTML is sanitised. */
  readonly text = input<string | null>();
  readonly picture = input<string | null>();
  /** Address that opens when the picture is clicked. */
  readonly link = input<string | null>();

  readonly address = computed(() => safeLink(this.link()));
}
