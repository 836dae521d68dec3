import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { safeLink } from '@core/values/page';
import { DateFormatPipe } from '../format/date-format.pipe';
import { ServerTextDirective } from '../server-text/server-text.directive';

/** A message to the user: title, time, text and a picture that may lead somewhere. What is put inside stands beside the title. */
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
  /** Markup or plain text from the server; shown through the sanitiser. */
  readonly text = input<string | null>();
  readonly picture = input<string | null>();
  /** Where the picture leads. */
  readonly link = input<string | null>();

  readonly address = computed(() => safeLink(this.link()));
}
