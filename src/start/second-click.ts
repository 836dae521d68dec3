/** What a click on an element means: the whole button, not the icon in it. */
const meant = (target: EventTarget | null): Element | null =>
  target instanceof Element ? (target.closest('a, button, label') ?? target) : null;

/**
 * A double click is meant for what the first click has found. When that opens a view, the second click would press whatever the
 * view has brought under the pointer, unseen; so it does nothing there. Browsers count quick clicks on one spot: a single click
 * always counts, however soon it comes, and so does a third one.
 */
export function holdSecondClicks(): void {
  let first: Element | null = null;
  let astray = false;

  function hold(event: MouseEvent): void {
    if (event.type === 'mousedown') {
      if (event.detail < 2) first = meant(event.target);
      astray = event.detail === 2 && !first?.contains(event.target as Node);
    }
    if (!astray || event.detail !== 2) return;
    event.preventDefault();
    event.stopImmediatePropagation();
  }

  for (const type of ['mousedown', 'mouseup', 'click', 'dblclick'] as const) window.addEventListener(type, hold, true);
}
