import { inject, Pipe, PipeTransform } from '@angular/core';
import { TextKey } from './dictionaries';
import { TextsService } from './texts.service';

/** `{{ 'APP.CLOSE' | translate }}`, with values for the places of the text: `{{ 'SYSTEM.COUNT' | translate: 3 }}`. */
@Pipe({
  name: 'translate',
  // A look-up in a map: cheaper than remembering the last answer, and it follows the language.
  pure: false,
})
export class TranslatePipe implements PipeTransform {
  private readonly texts = inject(TextsService);

  transform(key: TextKey, ...values: unknown[]): string {
    return this.texts.lookup(key, ...values);
  }
}

/** Translates what a widget is given: a key becomes its text, and any other text stays as it is. */
@Pipe({ name: 'translateAny', pure: false })
export class TranslateAnyPipe implements PipeTransform {
  private readonly texts = inject(TextsService);

  transform(key: string | null | undefined, ...values: unknown[]): string {
    return key ? this.texts.lookup(key, ...values) : '';
  }
}
