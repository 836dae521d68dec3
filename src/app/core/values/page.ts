/** Focuses an element that normally can't have the focus, such as a heading. */
export function manualFocus(id: string): void {
  const element = document.getElementById(id);
  if (!element) return;
  element.tabIndex = -1;
  element.focus();
}

/** Focuses a field that needs attention, and scrolls it to the middle of the window, away from fixed bars at the edges. */
export function focusField(id: string): void {
  const element = document.getElementById(id);
  // The id may belong to a group that can't have the focus itself, such as a pair of dates. Its first field may be hidden, as
  // that of files is.
  const field = element?.matches('[tabindex]')
    ? element
    : (element?.querySelector<HTMLElement>('input:not([hidden]), textarea') ?? element);
  // Messages and values that are only shown can't have the focus without this attribute.
  if (field && field.tabIndex < 0) field.tabIndex = -1;
  field?.focus({ preventScroll: true });
  field?.scrollIntoView({ block: 'center' });
}

/** Selects a field that holds just a zero when it is clicked, so that what is typed takes its place. */
export function selectZero({ type }: Event, control: HTMLInputElement): void {
  if (!/^0[0:]*$/.test(control.value)) return;
  if (type === 'click') control.select();
  // Browsers take a selection away when it is clicked, such as the one that Tab has made.
  else control.setSelectionRange(0, 0);
}

/** Scrolls to the first message in a form that was refused, where no field takes the focus. */
export function showFirstFault(): void {
  const form = document.activeElement?.closest('form') ?? document;
  // By then the messages are drawn.
  setTimeout(() => {
    const faults = [...form.querySelectorAll('.field-error:not(:empty)')];
    faults.find((fault) => fault.getClientRects().length)?.scrollIntoView({ block: 'center' });
  });
}

/**
 * Gives the focus back to what somebody left, such as a row, and scrolls until it is at the same height in the window as then.
 * That takes several frames: rows of a table get their true heights only when they come into view, which moves this one.
 */
export function focusAgain(element: HTMLElement, top: number, frames = 5): void {
  element.focus({ preventScroll: true });
  if (document.activeElement !== element) return;
  // First into the middle, as the table may be a box that scrolls by itself.
  element.scrollIntoView({ block: 'center' });
  // The window may have become smaller meanwhile.
  window.scrollBy(0, element.getBoundingClientRect().top - Math.min(top, window.innerHeight - 100));
  if (frames) requestAnimationFrame(() => document.activeElement === element && focusAgain(element, top, frames - 1));
}

/**
 * Whether an address signs in whoever opens it. Other systems open the portal for their users by such addresses. If one were a
 * link in somebody's text, its reader would go on working in the writer's name.
 */
export function signsIn(address: string): boolean {
  // Lets the browser itself parse the address, so that no unusual spelling slips through.
  const { hash } = Object.assign(document.createElement('a'), { href: address });
  // Each escape by itself, as the router does: an invalid one beside them would keep `decoded` from reading the others.
  const read = hash.replace(/%([0-7][\da-f])/gi, (_, code) => String.fromCharCode(parseInt(code, 16)));
  return /[?&]Transaction([=&#]|$)/.test(read);
}

/**
 * Returns an address from outside if it is safe to open, otherwise null. Only http and https are allowed (no scripts), and no
 * address that signs in.
 */
export function safeLink(url: string | null | undefined): string | null {
  if (!url) return null;
  const address = url.trim().startsWith('www.') ? `https://${url.trim()}` : url.trim();
  return /^https?:\/\//i.test(address) && !signsIn(address) ? address : null;
}

export function openLink(url: string | null | undefined): void {
  const address = safeLink(url);
  if (address) window.open(address, '_blank', 'noopener');
}

/** Decodes percent-encoded text. If the encoding is invalid, the text stays as it is. */
export function decoded(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}
