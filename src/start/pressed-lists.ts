/**
 * Opens a native list with the click. Browsers open it when the mouse button goes down, and its release chooses whatever entry has
 * come under the pointer by then: a long list lies over its own field, and any other does when a message has moved the page.
 */
export function openListsByClick(): void {
  if (!('showPicker' in HTMLSelectElement.prototype) || isInForeignFrame()) return;
  let pressed: HTMLSelectElement | null = null;
  /** The list that was open when the page was last drawn. Some systems close it before they tell the page of the next press. */
  let open: HTMLSelectElement | null = null;

  function begin(event: MouseEvent): void {
    pressed = null;
    const { target: list, button, defaultPrevented } = event;
    // Whoever presses an open list closes it, as browsers do by themselves.
    if (!(list instanceof HTMLSelectElement) || button || defaultPrevented || list === open) return;
    event.preventDefault();
    list.focus();
    pressed = list;
  }

  function end({ target }: MouseEvent): void {
    if (!pressed || target !== pressed) return;
    pressed.showPicker();
    open = pressed;
    pressed = null;
    follow();
  }

  function follow(): void {
    // Browsers that don't know ":open" find nothing by it within ":is".
    if (open?.matches(':is(:open)')) requestAnimationFrame(follow);
    else open = null;
  }

  window.addEventListener('mousedown', begin);
  window.addEventListener('click', end);
}

/** Whether another site shows the portal in a frame. There, browsers don't let scripts open a list. */
function isInForeignFrame(): boolean {
  try {
    return !window.top?.document;
  } catch {
    return true;
  }
}
