/**
 * Keeps the height of a form's fields until the current click is over. When a click on a button ends the entry in a field, an
 * error message can appear or disappear, which would move the button away from the pointer.
 */
export function keepHeightDuringClick(element: HTMLElement): void {
  const pressed = () => document.documentElement.matches(':active');
  if (!pressed()) return;
  const fields =
    element.closest<HTMLElement>('form-fields') ??
    element.closest<HTMLElement>('tes-field, tes-date-fields') ??
    element;
  fields.style.height = getComputedStyle(fields).height;
  const look = (): unknown => (pressed() ? requestAnimationFrame(look) : fields.style.removeProperty('height'));
  look();
}
