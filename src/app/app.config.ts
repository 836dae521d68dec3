import { provideHttpClient } from '@angular/common/http';
import { ApplicationConfig, inject, provideAppInitializer } from '@angular/core';
import { provideRouter, withHashLocation, withPreloading, withRouterConfig } from '@angular/router';
import { ConfigLoaderService } from '@core/startup/config-loader.service';
import { PreloadWhenIdle } from '@core/startup/preload-when-idle';
import { routes } from './app.routes';

export const appConfig: ApplicationConfig = {
  providers: [
    // The default XHR client: requests sent through fetch report no upload progress.
    provideHttpClient(),
    provideRouter(
      routes,
      withHashLocation(),
      withPreloading(PreloadWhenIdle),
      // When somebody goes back and then stays after all, the browser's history must still lead there.
      withRouterConfig({ canceledNavigationResolution: 'computed' }),
    ),
    provideAppInitializer(() => inject(ConfigLoaderService).load()),
  ],
};
