import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NgbAccordionModule } from '@ng-bootstrap/ng-bootstrap/accordion';
import { AppRecord } from '@core/backend/app-records';
import { AppService } from '@core/backend/app.service';
import { injectScreen } from '@core/screen/screen';
import { Session } from '@core/session/session.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { formatDateFilter } from '@core/values/dates';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { DateFormatPipe } from '@shared/format/date-format.pipe';
import { LoadingComponent } from '@shared/loading/loading.component';
import { PageTitleComponent } from '@shared/page-title/page-title.component';
import { ServerTextDirective } from '@shared/server-text/server-text.directive';
import { loadUser } from '../known-user';
import { builtAt } from './build';
import { componentVersions } from './components';

/** Which app this is, which versions it has had, and which build is running. */
@Component({
  selector: '[about]',
  imports: [
    AlertPanelComponent,
    DateFormatPipe,
    LoadingComponent,
    NgbAccordionModule,
    PageTitleComponent,
    ServerTextDirective,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './about.component.html',
  styleUrl: './about.component.scss',
})
export class AboutComponent {
  private readonly app = inject(AppService);

  protected readonly screen = injectScreen();
  protected readonly appInfo = signal<Required<AppRecord> | null>(null);
  protected readonly components = signal<readonly { label: string; version: string }[]>([]);
  /** The device's own time. */
  protected readonly date = formatDateFilter(builtAt);

  constructor() {
    loadUser();
    this.app
      .getPackage()
      .pipe(takeUntilDestroyed())
      .subscribe({
        next: (description) => this.components.set(componentVersions(description)),
        error: (failure) => console.error(failure),
      });
    // Without a session the backend tells nothing about the app.
    if (inject(Session).isLoggedIn()) this.getAppInfo();
  }

  private getAppInfo(): void {
    this.screen.run('app', this.app.getApps(), ({ value }) => {
      const app = value?.[0];
      if (!app) return;
      const Versions = [...(app.Versions ?? [])].sort((a, b) => b.ZV_AppVersion_ID - a.ZV_AppVersion_ID);
      this.appInfo.set({ ...app, Versions });
    });
  }
}
