import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { local } from '@core/storage/storage';
import { languageOf } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { ToastsComponent } from '@shared/toast/toasts.component';

@Component({
  selector: 'app',
  imports: [RouterOutlet, ToastsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<router-outlet /><tes-toasts />',
})
export class AppComponent {
  constructor() {
    inject(TextsService).use(languageOf(local.get('language')));
  }
}
