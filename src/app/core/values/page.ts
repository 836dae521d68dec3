/** Moves the focus to an element that cannot take it by itself, such as a heading. */
export function manualFocus(id: string): void {
  const element = document.getElementById(id);
  if (!element) return;
  element.tabIndex = -1;
  element.focus();
}

/** Brings a field that lacks something to the user's eyes and hands, clear of what is fixed at the window's edges. */
export function focusField(id: string): void {
  const element = document.getElementById(id);
  // The id may be that of a group that cannot take the focus itself, such as a pair of dates.
  const field = element?.matches('[tabindex]')
    ? element
    : (element?.querySelector<HTMLElement>('input, textarea') ?? element);
  // A message, or a value that is only shown, takes the focus only with this attribute.
  if (field && field.tabIndex < 0) field.tabIndex = -1;
  field?.focus({ preventScroll: true });
  field?.scrollIntoView({ block: 'center' });
}

/** A message stands above the filter panel, which may fill a phone's window. */
export function scrollToMessages(): void {
  document.getElementById('pagetitle')?.scrollIntoView({ block: 'nearest' });
}

/**
 * Whether an address signs in whoever opens it, as the ones do by which other systems open the portal for their users. In a
 * text of somebody else it would make the reader work in the writer's name.
 */
export function signsIn(address: string): boolean {
  // A link reads it as the browser will, in whatever way it is written.
  const { hash } = Object.assign(document.createElement('a'), { href: address });
  return /[?&]Transaction([=&#]|$)/.test(decoded(hash));
}

/** An address from outside that may be opened: only http and https ones, never a script, and none that signs in. */
export function safeLink(url: string | null | undefined): string | null {
  if (!url) return null;
  const address = url.trim().startsWith('www.') ? `https://${url.trim()}` : url.trim();
  return /^https?:\/\//i.test(address) && !signsIn(address) ? address : null;
}

export function openLink(url: string | null | undefined): void {
  const address = safeLink(url);
  if (address) window.open(address, '_blank', 'noopener');
}

/** Percent-encoded text as it reads; a text that is not encoded properly stays as it is. */
export function decoded(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}
