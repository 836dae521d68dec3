import { computed, Directive, input } from '@angular/core';
import { openLink } from '@core/values/page';

/** A text with markup of this kind has its own lines; in others the line breaks count. */
const blocks = /<(p|div|ul|ol|table|h\d)\b/i;

/** What only looks like a tag, such as "<thing>" or a mail address in brackets, is part of the text. */
export const keepFalseTags = (text: string): string =>
  text.replace(/<(?=\/?([a-z][^\s/>]*))/gi, (sign, name) => (isTag(name) ? sign : '&lt;'));

/** Mail programs write tags of their own with a colon. */
const isTag = (name: string): boolean =>
  name.includes(':') || (/^\w+$/.test(name) && !(document.createElement(name) instanceof HTMLUnknownElement));

/**
 * Shows a text that other people wrote: markup through the sanitiser, with its line breaks. Links that lead out of the
 * portal open beside it, so that nobody loses what he is typing: `<div [serverText]="post.Text"></div>`.
 */
@Directive({
  selector: '[serverText]',
  host: { class: 'server-text', '[innerHTML]': 'markup()', '(click)': 'follow($event)' },
})
export class ServerTextDirective {
  readonly serverText = input.required<string | null | undefined>();
  protected readonly markup = computed(() => {
    const text = keepFalseTags(this.serverText() ?? '');
    return blocks.test(text) ? text : text.replace(/\r?\n/g, '<br/>');
  });

  protected follow(event: Event): void {
    const link = (event.target as Element).closest('a');
    if (!link) return;
    const address = link.getAttribute('href') ?? '';
    if (/^(mailto:|tel:|\/?#\/)/i.test(address)) return;
    event.preventDefault();
    openLink(address);
  }
}
