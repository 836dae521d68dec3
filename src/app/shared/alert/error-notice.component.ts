import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { safeLink } from '@core/values/page';
import { DateFormatPipe } from '../format/date-format.pipe';
import { ServerTextDirective } from '../server-text/server-text.directive';
import { ErrorNotice } from './notices';

/** An error message. The user can open its details: when it happened, its code and a link to more information. */
@Component({
  selector: 'tes-error-notice',
  imports: [ServerTextDirective, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './error-notice.component.html',
  styles: `
    .btn {
      margin-inline-start: var(--zv-space-2);
      padding: 0;
      color: inherit;
      text-decoration: underline;
    }

    a {
      color: inherit;
      text-decoration: underline;
    }

    p {
      margin: var(--zv-space-2) 0 0;
    }
  `,
})
export class ErrorNoticeComponent {
  private readonly dates = inject(DateFormatPipe);

  readonly notice = input.required<ErrorNotice>();
  protected readonly open = signal(false);
  protected readonly error = computed(() => this.notice().error);
  protected readonly date = computed(() =>
    this.dates.transform(this.error().date, 'dateTimeSeconds', { relative: false }),
  );
  /** Address for more information; null if it is another text, which is shown as it is. */
  protected readonly link = computed(() => safeLink(this.error().moreInfo));

  protected identification({ type, code }: { type?: string | null; code?: string | null }): string {
    return type && code ? `${type}-${code}` : '';
  }
}
