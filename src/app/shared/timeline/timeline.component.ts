import { ChangeDetectionStrategy, Component, computed, input, linkedSignal } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { DateFormatPipe } from '../format/date-format.pipe';
import { HintDirective } from '../hint/hint.directive';
import { Contact } from '../person/person';
import { PersonCardComponent } from '../person/person-card.component';
import { AVATAR } from '../person/pictures';
import { ServerTextDirective } from '../server-text/server-text.directive';

/** An event in a record's history, with its author. */
export interface TimelineEntry {
  at: string;
  person?: Contact | null;
  /** The author's name, if nothing else is known about him. */
  name?: string | null;
  /** HTML, which is sanitised when shown. */
  text: string | null;
  /** CSS classes of the icon. `image` is the address of a picture that replaces it. */
  icon: string;
  image?: string;
  /** Explains the icon. */
  kind?: string | null;
}

const STEP = 5;

/** The history of a record: five entries at first, and five more at a time. Pass the newest entry first. */
@Component({
  selector: 'tes-timeline',
  imports: [DateFormatPipe, HintDirective, PersonCardComponent, ServerTextDirective, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './timeline.component.html',
  styleUrl: './timeline.component.scss',
})
export class TimelineComponent {
  readonly entries = input.required<readonly TimelineEntry[]>();
  /** The record to which the history belongs. If it changes, only the first five entries are shown again. */
  readonly of = input<unknown>();

  protected readonly avatar = AVATAR;
  protected readonly show = linkedSignal({ source: this.of, computation: () => STEP });
  protected readonly shown = computed(() => this.entries().slice(0, this.show()));
  protected readonly more = computed(() => Math.max(0, this.entries().length - this.show()));
  protected readonly extended = computed(() => this.show() > STEP);

  protected step(direction: 1 | -1): void {
    this.show.update((count) => count + direction * STEP);
  }
}
