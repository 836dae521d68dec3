/**
 * Whether the user has left the field. A `blur` event also fires when he switches to another window or tab, which doesn't
 * count.
 */
export const hasLeft = ({ target }: FocusEvent): boolean => document.activeElement !== target;
