import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
} from '@angular/core';
import { UploadService } from '@core/backend/upload.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { HintDirective } from '../hint/hint.directive';

/** A bar for a percentage. With the type "upload", it shows the progress of the running upload. */
@Component({
  selector: 'tes-progress-bar',
  imports: [HintDirective, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './progress-bar.component.html',
  styleUrl: './progress-bar.component.scss',
})
export class ProgressBarComponent {
  private readonly percent = inject(UploadService).percent;
  /** A finished upload from another page isn't shown on this one. */
  protected readonly sent = linkedSignal<number | null, number | null>({
    source: this.percent,
    computation: (percent, before) => (!before && percent === 100 ? null : percent),
  });

  readonly type = input<'upload' | 'small' | 'medium' | 'large' | (string & {})>('upload');
  readonly value = input<number | string | null>();
  readonly color = input<string | null>();
  readonly backgroundColor = input<string | null>();
  readonly labelColor = input<string | null>();
  readonly showLabel = input(false, { transform: booleanAttribute });
  readonly popoverText = input<string | null>();

  protected readonly sized = computed(() => ['small', 'medium', 'large'].includes(this.type()));
  /** Without a number, only the empty track is shown. */
  protected readonly known = computed(() => Number.isFinite(Number.parseFloat(String(this.value()))));
  protected readonly width = computed(() => Math.min(100, Math.max(0, Number(this.value()) || 0)));
}
