/** Clicks are one series when they follow each other this quickly (milliseconds) and this near to each other (pixels). */
const QUICK = 500;
const NEAR = 24;

/** What a click on an element means: the whole button, not the icon in it. */
const meant = (target: EventTarget | null): Element | null =>
  target instanceof Element ? (target.closest('a, button, label') ?? target) : null;

/**
 * A double click is meant for what the first click has found. When that opens a view, the second click would press whatever the
 * view has brought under the pointer, unseen; so it does nothing there. A single click always counts, however soon it comes.
 * Whoever goes on clicking, such as down a list that grows shorter with each click, means all that follow. Turning the wheel ends
 * the series, because the next click is meant for what has come under the pointer.
 */
export function holdSecondClicks(): void {
  let first: Element | null = null;
  let last: MouseEvent | null = null;
  let series = 1;
  let byTouch = false;
  let astray = false;

  /** Whether a click belongs to a series though the browser counts it as the first: phones count no taps, others only to three. */
  const goesOn = ({ timeStamp, clientX, clientY }: MouseEvent, before: MouseEvent): boolean =>
    (byTouch || before.detail === 3) &&
    timeStamp - before.timeStamp < QUICK &&
    Math.hypot(clientX - before.clientX, clientY - before.clientY) < NEAR;

  /** Two taps that are near to each other may be meant for two neighbours, which then are both still there. */
  const isFirstThere = ({ target }: MouseEvent): boolean =>
    [target as Node, last && document.elementFromPoint(last.clientX, last.clientY)].some((found) =>
      first?.contains(found),
    );

  function count(event: MouseEvent): void {
    series = last && (event.detail > 1 || goesOn(event, last)) ? series + 1 : 1;
    if (series === 1) first = meant(event.target);
    astray = series === 2 && !isFirstThere(event);
    last = event;
  }

  function hold(event: MouseEvent): void {
    if (event.type === 'mousedown') count(event);
    // The click of a key or a script has no count.
    if (!astray || !event.detail) return;
    event.preventDefault();
    event.stopImmediatePropagation();
  }

  window.addEventListener('pointerdown', ({ pointerType }) => (byTouch = pointerType === 'touch'), true);
  window.addEventListener('wheel', () => (last = null), { capture: true, passive: true });
  for (const type of ['mousedown', 'mouseup', 'click', 'dblclick'] as const) window.addEventListener(type, hold, true);
}
