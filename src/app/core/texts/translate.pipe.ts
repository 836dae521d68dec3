import { inject, Pipe, PipeTransform } from '@angular/core';
import { TextKey } from './dictionaries';
import { TextsService } from './texts.service';

/** `{{ 'APP.CLOSE' | translate }}`, or with values for placeholders: `{{ 'SYSTEM.COUNT' | translate: 3 }}`. */
@Pipe({
  name: 'translate',
  // Impure, so that texts change with the language. It only looks up a map, which is as cheap as checking whether the input has
  // changed.
  pure: false,
})
export class TranslatePipe implements PipeTransform {
  private readonly texts = inject(TextsService);

  transform(key: TextKey, ...values: unknown[]): string {
    return this.texts.lookup(key, ...values);
  }
}

/** Translates a widget's input if it is a key; any other text stays as it is. */
@Pipe({ name: 'translateAny', pure: false })
export class TranslateAnyPipe implements PipeTransform {
  private readonly texts = inject(TextsService);

  transform(key: string | null | undefined, ...values: unknown[]): string {
    return key ? this.texts.lookup(key, ...values) : '';
  }
}
