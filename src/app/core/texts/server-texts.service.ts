import { inject, Injectable } from '@angular/core';
import { Answer } from '../backend/answer';
import { Language } from './dictionaries';
import { TextsService } from './texts.service';

/** The backend's dictionaries, in the order in which they are merged. */
const serverDictionaries = ['AppTranslations', 'AppCustomTranslations'] as const;

/** Merges the backend's texts into the built-in ones, which they replace. */
@Injectable({ providedIn: 'root' })
export class ServerTexts {
  private readonly texts = inject(TextsService);

  /** Expects the answers in the order of `serverDictionaries`, so that custom texts take precedence. */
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
