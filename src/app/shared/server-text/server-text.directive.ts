import { computed, Directive, input } from '@angular/core';
import { openLink } from '@core/values/page';

/**
 * Shows a text that other people wrote: markup through the sanitiser, with its line breaks. Its links open beside the portal, so
 * that nobody loses what he is typing: `<div [serverText]="post.Text"></div>`.
 */
@Directive({
  selector: '[serverText]',
  host: { class: 'server-text', '[innerHTML]': 'markup()', '(click)': 'follow($event)' },
})
export class ServerTextDirective {
  readonly serverText = input.required<string | null | undefined>();
  protected readonly markup = computed(() => (this.serverText() ?? '').replace(/\r?\n/g, '<br/>'));

  protected follow(event: Event): void {
    const link = (event.target as Element).closest('a');
    if (!link) return;
    const address = link.getAttribute('href') ?? '';
    if (/^(mailto|tel):/i.test(address)) return;
    event.preventDefault();
    openLink(address);
  }
}
