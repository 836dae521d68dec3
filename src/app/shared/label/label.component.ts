import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { safeLink } from '@core/values/page';
import { HintDirective } from '../hint/hint.directive';

/**
 * The caption of a form field, with explanations from the dictionary. For the key `value`, it looks up `value.NAME`,
 * `.DESCRIPTION`, `.HELP`, `.HELP_PLACEMENT` and `.URL`. Each can also be given by itself:
 *
 *     <tes-label name="APP.CITY" for="city" />
 */
@Component({
  selector: 'tes-label',
  imports: [HintDirective, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[attr.name]': 'null' },
  templateUrl: './label.component.html',
  styleUrl: './label.component.scss',
})
export class LabelComponent {
  private readonly texts = inject(TextsService);

  readonly value = input<string | null>();
  readonly name = input<string | null>();
  readonly description = input<string | null>();
  readonly helpContent = input<string | null>();
  /** Opens the help on an icon beside the caption. */
  readonly helpIcon = input<boolean>();
  readonly url = input<string | null>();
  readonly helpPlacement = input<string | null>();
  readonly mandatory = input(false, { transform: booleanAttribute });
  /** Id of the field to which the caption belongs. */
  readonly for = input<string | null>();

  protected readonly caption = computed(() => {
    const key = this.name() || (this.value() && `${this.value()}.NAME`);
    return key ? this.texts.lookup(key) : null;
  });
  private readonly descriptionText = computed(() => this.text(this.description(), 'DESCRIPTION'));
  private readonly helpText = computed(() => this.text(this.helpContent(), 'HELP'));
  /** The text of the help. If there are both a help text and a description, the description becomes its heading. */
  protected readonly explanation = computed(() => this.helpText() ?? this.descriptionText());
  protected readonly heading = computed(() => (this.helpText() && this.descriptionText()) ?? undefined);
  protected readonly placement = computed(() => this.helpPlacement() || this.ofPrefix('HELP_PLACEMENT') || 'right');
  protected readonly address = computed(() => safeLink(this.url() || this.ofPrefix('URL')));

  /** Opens the address in a smaller window, centred over this one. A second click reuses it. */
  protected openWindow(): void {
    const [width, height] = [(window.outerWidth || 800) - 200, (window.outerHeight || 700) - 200];
    const top = window.outerHeight / 2 + window.screenY - height / 2;
    const left = window.outerWidth / 2 + window.screenX - width / 2;
    window.open(this.address()!, 'newwindow', `width=${width},height=${height}, top=${top}, left=${left}`);
  }

  private text(given: string | null | undefined, part: string): string | null {
    return given ? this.texts.lookup(given) : this.ofPrefix(part);
  }

  private ofPrefix(part: string): string | null {
    const key = `${this.value()}.${part}`;
    const text = this.value() ? this.texts.lookup(key) : key;
    return text === key ? null : text;
  }
}
