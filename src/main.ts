/*
 * Prepares the page and starts the Angular application; if that fails, logs the error and tells
 * the user.
 */
import { bootstrapApplication } from '@angular/platform-browser';
import { AppComponent } from './app/app.component';
import { appConfig } from './app/app.config';
import { tellFailedStart } from './start/failed-start';
import { startPage } from './start/start-page';

startPage();
bootstrapApplication(AppComponent, appConfig).catch((error) => {
  console.error(error);
  tellFailedStart();
});
