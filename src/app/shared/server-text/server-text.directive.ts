import { booleanAttribute, computed, Directive, inject, input } from '@angular/core';
import { Session } from '@core/session/session.service';
import { openLink, signsIn } from '@core/values/page';

/**
 * A text with these elements has its own layout, so its line breaks don't count. It must contain an end tag, to tell the
 * element from a mere mention.
 */
const blocks = /<\/(p|div|ul|ol|table|h\d)>/i;

/** Elements that need no end tag. Any other tag without one is plain text; as HTML it would disappear, some with what follows. */
const unended = /^(br|hr|img|wbr|col|p|li|dt|dd|t[rhd]|thead|tbody|tfoot)$/;

/**
 * Escapes what only looks like markup, so that it stays readable: "<thing>", "from <table>", a mail or web address in angle
 * brackets, and the "&copy=2" of a web address.
 */
export function keepFalseTags(text: string): string {
  const ended = new Set(text.toLowerCase().match(/(?<=<\/)[^\s>]+/g));
  const isTag = (name: string) => isElement(name) && (ended.has(name) || unended.test(name));
  return text
    .replace(/&(?!(\w+|#\w+);)/g, '&amp;')
    .replace(/<(?=\/?([a-z][^\s/>]*))/gi, (sign, name) => (isTag(name.toLowerCase()) ? sign : '&lt;'));
}

/** Whether a name is that of an HTML element. Names with a colon are tags of mail programs. */
const isElement = (name: string): boolean =>
  name.includes(':') || (/^\w+$/.test(name) && !(document.createElement(name) instanceof HTMLUnknownElement));

/** Removes what the writer of a text could use to deceive its reader. */
export function withoutTricks(markup: string, asPost: boolean): string {
  // Inside a `<template>`, nothing is loaded or executed.
  const template = document.createElement('template');
  template.innerHTML = markup;
  template.content.querySelectorAll('[href]').forEach((link) => {
    if (signsIn(link.getAttribute('href')!)) link.removeAttribute('href');
  });
  // With the portal's CSS classes, a text could imitate its messages and buttons.
  if (asPost) template.content.querySelectorAll('[class]').forEach((element) => element.removeAttribute('class'));
  return template.innerHTML;
}

/**
 * Shows text that other people wrote: `<div [serverText]="note.Text"></div>`. HTML is sanitised, and line breaks are kept.
 * External links open in a new window, so that nobody loses what he is typing; those to the portal's own screens open by the
 * router, which otherwise doesn't know where Back leads. The class `server-text` keeps wide content
 * inside the element.
 */
@Directive({
  selector: '[serverText]',
  host: { class: 'server-text', '[innerHTML]': 'markup()', '(click)': 'follow($event)' },
})
export class ServerTextDirective {
  private readonly session = inject(Session);

  readonly serverText = input.required<string | null | undefined>();
  /** For texts that any user can write: all line breaks are kept, and CSS classes are removed. */
  readonly asPost = input(false, { transform: booleanAttribute });

  protected readonly markup = computed(() => {
    const text = keepFalseTags(this.serverText() ?? '');
    const lines = text.replace(/\r?\n/g, '<br/>');
    const asPost = this.asPost();
    return withoutTricks(asPost || !blocks.test(text) ? lines : text, asPost);
  });

  protected follow(event: MouseEvent): void {
    const link = (event.target as Element).closest('a');
    if (!link) return;
    const address = link.getAttribute('href') ?? '';
    const [, screen] = /^\/?#(\/.*)/.exec(address) ?? [];
    // With these keys, the browser itself opens the screen in a new tab.
    if (/^(mailto:|tel:)/i.test(address) || (screen && (event.ctrlKey || event.metaKey))) return;
    event.preventDefault();
    if (screen) this.session.openAnew(screen);
    else openLink(address);
  }
}
