import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TextKey } from '@core/texts/dictionaries';
import { TranslatePipe } from '@core/texts/translate.pipe';

@Component({
  selector: '[help]',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<h1 id="pagetitle">{{ title() | translate }}</h1>`,
})
export class HelpComponent {
  readonly title = input<TextKey>('APP.HELP.HELP_TITLE');
}
