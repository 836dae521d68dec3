import { inject, Injectable } from '@angular/core';
import { Answer } from '../backend/answer';
import { Language } from './dictionaries';
import { TextsService } from './texts.service';

/** The dictionaries that the backend keeps for the app, in the order in which they are laid over each other. */
const serverDictionaries = ['AppTranslations', 'AppCustomTranslations'] as const;

/** Lays the backend's own texts over the built-in ones. */
@Injectable({ providedIn: 'root' })
export class ServerTexts {
  private readonly texts = inject(TextsService);

  /** Takes the answers in the order of `serverDictionaries`, so that a custom text wins. */
  merge(language: Language, answers: readonly Answer<{ result?: string | null } | null>[]): void {
    answers.forEach(({ value }, i) => {
      if (!value?.result) return;
      try {
        this.texts.merge(language, JSON.parse(value.result));
      } catch {
        console.error(`Error parsing ${serverDictionaries[i]}`);
      }
    });
  }
}
