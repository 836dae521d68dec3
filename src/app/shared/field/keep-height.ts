/**
 * A click elsewhere ends an entry, and a message comes or goes with it. The fields keep their height until that click is over, or
 * the button below them would move from under it.
 */
export function keepHeightDuringClick(field: HTMLElement): void {
  const pressed = () => document.documentElement.matches(':active');
  if (!pressed()) return;
  const fields =
    field.closest<HTMLElement>('form-fields') ?? field.closest<HTMLElement>('tes-field, tes-date-fields') ?? field;
  fields.style.height = getComputedStyle(fields).height;
  const look = (): unknown => (pressed() ? requestAnimationFrame(look) : fields.style.removeProperty('height'));
  look();
}
