import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { TranslateAnyPipe } from '@core/texts/translate.pipe';
import { HintDirective } from '../hint/hint.directive';

/** The download button of a list or report. The screen creates the file: `<tes-download (download)="exportRows()" />`. */
@Component({
  selector: 'tes-download',
  // Removed, because browsers treat an attribute named "popover" as their own.
  host: { '[attr.popover]': 'null' },
  imports: [HintDirective, TranslateAnyPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button
      type="button"
      class="btn btn-primary"
      [tesHint]="popover() || 'SYSTEM.DOWNLOAD.XLS' | translateAny"
      [hintTitle]="popoverTitle() || 'APP.INFO' | translateAny"
      placement="top auto"
      (click)="download.emit()"
    >
      {{ label() || 'APP.DOWNLOAD' | translateAny }}
    </button>
  `,
})
export class DownloadComponent {
  readonly label = input<string | null>();
  readonly popoverTitle = input<string | null>();
  readonly popover = input<string | null>();
  readonly download = output<void>();
}
