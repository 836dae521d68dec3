import { inject, Injectable, Pipe, PipeTransform } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';

const icon = (classes: string): string => `<i class="${classes}"></i>`;

/** Formats a boolean as "Yes" or "No", or as the HTML of an icon. Can also be injected. */
@Injectable({ providedIn: 'root' })
@Pipe({ name: 'booleanFormat' })
export class BooleanFormatPipe implements PipeTransform {
  private readonly texts = inject(TextsService);

  transform(value: unknown, form: 'text' | 'icon' | 'attachment' | (string & {})): string | null {
    if (typeof value !== 'boolean' && typeof value !== 'string') return null;
    const yes = value === true || value === 'Y' || value === 'y';
    if (form === 'text') return this.texts.translateLabel(yes ? 'SYSTEM.YES' : 'SYSTEM.NO');
    if (form === 'icon') return icon(yes ? 'fas fa-check green-icon' : 'fas fa-times red-icon');
    return form === 'attachment' && yes ? icon('fas fa-paperclip') : '';
  }
}
