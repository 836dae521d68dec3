/** Clicks are one series when they follow each other this quickly (milliseconds) and this near to each other (pixels). */
const QUICK = 500;
const NEAR = 24;
/** A hand that rests on the mouse moves it by less than this (pixels). */
export const STILL = 5;

/** What takes the cursor or opens a list when it is clicked. Whatever else is clicked acts at once. */
const FIELDS =
  'input:not([type=checkbox], [type=radio], [type=range]), select, textarea, ' +
  '.ng-select-container :not(.ng-clear-wrapper, .ng-value-icon)';

const buttonOf = (target: EventTarget | null): Element | null =>
  target instanceof Element ? target.closest('a, button, label') : null;

/** What a click on an element means: the whole button, not the icon in it. */
const meant = (target: EventTarget | null): Element | null => buttonOf(target) ?? (target as Element | null);

export const distance = (one: MouseEvent, other: MouseEvent): number =>
  Math.hypot(one.clientX - other.clientX, one.clientY - other.clientY);

export const isShown = (element: Element): boolean =>
  element.getBoundingClientRect().width > 0 && getComputedStyle(element).visibility === 'visible';

/** Whether the pointer lies in a place. Its right and lower edges belong to what follows there. */
export const isWithin = ({ left, right, top, bottom }: DOMRect, { clientX: x, clientY: y }: MouseEvent): boolean =>
  x >= left && x < right && y >= top && y < bottom;

/** Whether a button is shown, but not where the pointer is. */
const isElsewhere = (button: Element, event: MouseEvent): boolean =>
  isShown(button) && !isWithin(button.getBoundingClientRect(), event);

const messages = (): string =>
  [...document.querySelectorAll('.alert, [role=alert]')].map(({ textContent }) => textContent).join();

/**
 * A double click is meant for what the first click has found. When that opens a view, the second click would press whatever the
 * view has brought under the pointer, unseen; so it does nothing there. A single click always counts, however soon it comes.
 * Whoever goes on clicking, such as down a list that grows shorter with each click, means all that follow. Turning the wheel ends
 * the series, because the next click is meant for what has come under the pointer.
 *
 * Whoever presses the same spot again later, without having moved the pointer, means the same button too. When a message has
 * pushed it away, the press does nothing: it would choose what has taken the place of "Save". A button that has made room by
 * itself, such as "More" below a list, was pressed for what lies there now.
 */
export function holdStrayClicks(): void {
  let first: Element | null = null;
  let last: MouseEvent | null = null;
  let series = 1;
  let byTouch = false;
  let astray = false;
  /** The button that was pressed where the pointer still is. */
  let pressed: { button: Element; event: MouseEvent; address: string; told: string } | null = null;

  /** Whether a click belongs to a series though the browser counts it as the first: phones count no taps, others only to three. */
  const goesOn = (event: MouseEvent, before: MouseEvent): boolean =>
    (byTouch || before.detail === 3) && event.timeStamp - before.timeStamp < QUICK && distance(event, before) < NEAR;

  /** Two taps that are near to each other may be meant for two neighbours, which then are both still there. */
  const isFirstThere = ({ target }: MouseEvent): boolean =>
    [target as Node, last && document.elementFromPoint(last.clientX, last.clientY)].some((found) =>
      first?.contains(found),
    );

  /** Forgets the pressed button when the pointer has left its spot. */
  function follow(event: MouseEvent): void {
    if (pressed && distance(event, pressed.event) >= STILL) pressed = null;
  }

  /**
   * Whether a click is meant for the button that was there before. Another screen is pressed on purpose, and so is a field, where
   * a click chooses nothing yet.
   */
  function isLate(event: MouseEvent): boolean {
    follow(event);
    if ((event.target as Element).matches(FIELDS)) return false;
    const told = messages();
    const isPushed = pressed?.address === location.href && pressed.told !== told;
    if (pressed && isPushed && isElsewhere(pressed.button, event)) return true;
    const button = buttonOf(event.target);
    if (button) pressed = { button, event, address: location.href, told };
    return false;
  }

  function count(event: MouseEvent): void {
    series = last && (event.detail > 1 || goesOn(event, last)) ? series + 1 : 1;
    if (series === 1) first = meant(event.target);
    astray = (series === 2 && !isFirstThere(event)) || isLate(event);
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
  window.addEventListener('pointermove', follow, true);
  // Whoever scrolls by keys sees what comes under the pointer, like with the wheel.
  const scrolls = ({ key, target }: KeyboardEvent) =>
    /^(Page|Home|End|Arrow| $)/.test(key) && !(target as Element).closest?.('input, textarea, select');
  window.addEventListener('keydown', (event) => scrolls(event) && (last = pressed = null), true);
  // Firefox counts the click that Enter makes on a link, like one of the mouse.
  window.addEventListener('keydown', () => (astray = false), true);
  window.addEventListener('wheel', () => (last = pressed = null), { capture: true, passive: true });
  for (const type of ['mousedown', 'mouseup', 'click', 'dblclick'] as const) window.addEventListener(type, hold, true);
}
