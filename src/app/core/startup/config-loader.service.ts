import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { Answer, hasErrors } from '../backend/answer';
import { AppService } from '../backend/app.service';
import { AppEnvService } from '../environment/app-env.service';
import { local } from '../storage/storage';
import { languageOf } from '../texts/dictionaries';
import { TextsService } from '../texts/texts.service';
import { getConfiguration, InitialConfiguration } from './initial-configurations';

/** Loads what the first screen needs: texts, configuration and language. */
@Injectable({ providedIn: 'root' })
export class ConfigLoaderService {
  private readonly app = inject(AppService);
  private readonly env = inject(AppEnvService);
  private readonly texts = inject(TextsService);

  /** Never fails. Errors are stored, so that the sign-in screen can show them. */
  async load(): Promise<void> {
    local.remove('resConfigurations');
    if (!local.get('language')) local.set('language', 'en_US');
    this.texts.use(languageOf(local.get('language')));
    if (!(await this.readEnvironment())) return;
    const answer = await this.readConfigurations();
    if (!answer) return;
    const reloaded = location.href.includes('/app/');
    if (!reloaded) local.set('language', defaultLanguage(answer.value));
    else if (local.get('access_token')) {
      const texts = this.mergeServerTexts();
      if (!hasErrors(answer)) await texts;
    }
  }

  /** Reads environment.json. Returns false if that fails, because then there is no backend to talk to. */
  async readEnvironment(): Promise<boolean> {
    try {
      this.env.setConfiguration(await firstValueFrom(this.app.getEnvironmentConfig()));
    } catch (failure) {
      console.error(failure);
    }
    return this.env.configured;
  }

  private async readConfigurations(): Promise<Answer<InitialConfiguration[]> | null> {
    try {
      const answer = await firstValueFrom(this.app.getAppInitialConfigurations());
      if (hasErrors(answer)) local.setJson('resConfigurationsErrorCustom', answer);
      local.setJson('resConfigurations', answer);
      return answer;
    } catch (failure) {
      console.error(failure);
      local.setJson('resConfigurationsError', failure);
      return null;
    }
  }

  private async mergeServerTexts(): Promise<void> {
    try {
      const answers = [
        await firstValueFrom(this.app.getAppTranslation()),
        await firstValueFrom(this.app.getAppCustomTranslation()),
      ];
      this.texts.mergeFromServer(languageOf(local.get('language')), answers);
    } catch (failure) {
      console.error(failure);
    }
  }
}

/** The language that the backend configures, or otherwise the browser's. */
function defaultLanguage(rows: InitialConfiguration[]): string {
  const configured = getConfiguration(rows, 'DEFAULTLANGUAGE');
  return languageOf(configured && typeof configured === 'string' ? configured : navigator.language);
}
