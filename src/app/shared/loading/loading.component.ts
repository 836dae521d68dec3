/*
 * Shows twelve dots and a translated text in a status region; a size of 20 reaches the stylesheet
 * as "20px".
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';

/** The loading sign: a ring of fading dots. */
@Component({
  selector: 'tes-loading',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'status', '[style.--size]': 'size() && size() + "px"' },
  template: `
    @for (dot of dots; track dot) {
      <i [style.--dot]="dot"></i>
    }
    <span class="visually-hidden">{{ 'APP.LOADING_COMBO_3' | translate }}</span>
  `,
  styleUrl: './loading.component.scss',
})
export class LoadingComponent {
  /** Width and height in pixels. */
  readonly size = input<number | string | null>();
  /**
   * Numbers 0 to 11, unique for `track`; each is passed on as `--dot` to tell the dots apart.
   */
  protected readonly dots = Array.from({ length: 12 }, (_, i) => i);
}
