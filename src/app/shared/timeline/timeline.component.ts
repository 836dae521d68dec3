import { ChangeDetectionStrategy, Component, computed, input, linkedSignal } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { DateFormatPipe } from '../format/date-format.pipe';
import { HintDirective } from '../hint/hint.directive';
import { Contact } from '../person/person';
import { PersonCardComponent } from '../person/person-card.component';
import { AVATAR } from '../person/pictures';
import { ServerTextDirective } from '../server-text/server-text.directive';

/** Something that was said or done, by somebody known or only named. */
export interface TimelineEntry {
  at: string;
  person?: Contact | null;
  /** The author's name when there is no more about him. */
  name?: string | null;
  /** Markup, shown through the sanitiser. */
  text: string | null;
  /** Classes of the icon, or the address of a picture for it. */
  icon: string;
  image?: string;
  /** What the icon stands for. */
  kind?: string | null;
}

const STEP = 5;

/** The history of a record, newest first and five entries at a time. */
@Component({
  selector: 'tes-timeline',
  imports: [DateFormatPipe, HintDirective, PersonCardComponent, ServerTextDirective, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './timeline.component.html',
  styleUrl: './timeline.component.scss',
})
export class TimelineComponent {
  readonly entries = input.required<readonly TimelineEntry[]>();
  /** The record that it tells about: another one starts at its first five entries. */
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
