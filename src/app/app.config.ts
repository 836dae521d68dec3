import { provideHttpClient } from '@angular/common/http';
import { ApplicationConfig, inject, provideAppInitializer } from '@angular/core';
import { provideRouter, withHashLocation, withPreloading } from '@angular/router';
import { ConfigLoaderService } from '@core/startup/config-loader.service';
import { PreloadWhenIdle } from '@core/startup/preload-when-idle';
import { routes } from './app.routes';

export const appConfig: ApplicationConfig = {
  providers: [
    // The default XHR client: requests sent through fetch report no upload progress.
    provideHttpClient(),
    provideRouter(routes, withHashLocation(), withPreloading(PreloadWhenIdle)),
    provideAppInitializer(() => inject(ConfigLoaderService).load()),
  ],
};
