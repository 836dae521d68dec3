/**
 * A click elsewhere ends the entry in a field, and a message comes or goes with it. The fields around it keep their height until
 * that click is over, or the button below them would move from under it.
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
