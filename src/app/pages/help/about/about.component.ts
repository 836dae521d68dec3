/*
 * Gathers what the page shows from two independent sources: the package description, which is
 * requested for everybody, and the app's record, which is requested for signed-in users only. Each
 * answer fills its own signal, so either part can appear without the other. The build time is
 * fixed when the component is created.
 */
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

/** Shows information about the app, its versions and the running build. */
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
  /**
   * Stays null until a record has arrived, and also if the answer has none.
   */
  protected readonly appInfo = signal<Required<AppRecord> | null>(null);
  protected readonly components = signal<readonly { label: string; version: string }[]>([]);
  /** Time of the build, in the device's time zone. */
  protected readonly date = formatDateFilter(builtAt);

  /**
   * `loadUser`, `takeUntilDestroyed` without an argument and `inject` all need an injection
   * context, so these calls must stay in the constructor or move there together.
   */
  constructor() {
    loadUser();
    this.app
      .getPackage()
      .pipe(takeUntilDestroyed())
      .subscribe({
        next: (description) => this.components.set(componentVersions(description)),
        // A failure here only reaches the console; the list of components then stays empty.
        error: (failure) => console.error(failure),
      });
    // The backend only returns information about the app to signed-in users.
    if (inject(Session).isLoggedIn()) this.getAppInfo();
  }

  private getAppInfo(): void {
    this.screen.run('app', this.app.getApps(), ({ value }) => {
      const app = value?.[0];
      if (!app) return;
      // Puts the newest ID first: 3, 10, 7 becomes 10, 7, 3. The copy keeps `sort` from reordering
      // the array in the answer, and missing versions become an empty list.
      const Versions = [...(app.Versions ?? [])].sort((a, b) => b.ZV_AppVersion_ID - a.ZV_AppVersion_ID);
      this.appInfo.set({ ...app, Versions });
    });
  }
}
