import { booleanAttribute, computed, Directive, input } from '@angular/core';
import { openLink, signsIn } from '@core/values/page';

/** A text that is laid out with these elements has its own lines. The end tag tells them from a mere mention. */
const blocks = /<\/(p|div|ul|ol|table|h\d)>/i;

/** Elements that are never written without an end tag. Without one they would vanish, some with the rest of the text. */
const paired = /^(div|table|script|style|template|textarea|title)$/i;

/** What only looks like a tag, such as "<thing>", "from <table>" or a mail address in brackets, is part of the text. */
export function keepFalseTags(text: string): string {
  const ended = new Set(text.toLowerCase().match(/(?<=<\/)\w+/g));
  const isMention = (name: string) => paired.test(name) && !ended.has(name.toLowerCase());
  return text.replace(/<(?=\/?([a-z][^\s/>]*))/gi, (sign, name) => (isTag(name) && !isMention(name) ? sign : '&lt;'));
}

/** Mail programs write tags of their own with a colon. */
const isTag = (name: string): boolean =>
  name.includes(':') || (/^\w+$/.test(name) && !(document.createElement(name) instanceof HTMLUnknownElement));

/** Takes from a text what would let its writer deceive a reader. */
export function withoutTricks(markup: string, asPost: boolean): string {
  // A template's content loads and runs nothing.
  const template = document.createElement('template');
  template.innerHTML = markup;
  template.content.querySelectorAll('[href]').forEach((link) => {
    if (signsIn(link.getAttribute('href')!)) link.removeAttribute('href');
  });
  // The portal's own classes would imitate its messages and buttons.
  if (asPost) template.content.querySelectorAll('[class]').forEach((element) => element.removeAttribute('class'));
  return template.innerHTML;
}

/**
 * Shows a text that other people wrote: markup through the sanitiser, with its line breaks. Links that lead out of the
 * portal open beside it, so that nobody loses what he is typing: `<div [serverText]="note.Text"></div>`. The class
 * `server-text` keeps all of it inside the element.
 */
@Directive({
  selector: '[serverText]',
  host: { class: 'server-text', '[innerHTML]': 'markup()', '(click)': 'follow($event)' },
})
export class ServerTextDirective {
  readonly serverText = input.required<string | null | undefined>();
  /** The text is a post, which any user can write: each of its line breaks counts, and it loses its classes. */
  readonly asPost = input(false, { transform: booleanAttribute });

  protected readonly markup = computed(() => {
    const text = keepFalseTags(this.serverText() ?? '');
    const lines = text.replace(/\r?\n/g, '<br/>');
    const asPost = this.asPost();
    return withoutTricks(asPost || !blocks.test(text) ? lines : text, asPost);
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
