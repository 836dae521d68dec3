/** Where no list is given: grey, and the same lighter. */
export const DEFAULT_COLOURS = ['#5F6060', '#7c7d7d'];
const FALLBACK = ['#82dfd6', '#82B7DF'];

/** Apple's screens show the plain colours; elsewhere they let the lines behind shine through. */
const opaque = () => /^(Mac|iP)/.test(navigator.platform);

/** "#5F6060" with an alpha. Any other colour text stays as it is. */
function seeThrough(colour: string, alpha: number): string {
  const parts = /^#(..)(..)(..)$/.exec(colour)?.slice(1);
  if (!parts || opaque()) return colour;
  return `rgba(${parts.map((part) => Number.parseInt(part, 16)).join(', ')}, ${alpha})`;
}

/** A colour as bars and slices are filled with it. */
export const fillOf = (colour: string): string => seeThrough(colour, 0.75);

export interface Coloured {
  color?: string | null;
  hoverColor?: string | null;
}

/**
 * Fill and hover colour of each item. The list is handed out in turn, and an item with a colour of its own uses up its
 * place in it.
 */
export function colourItems(
  items: readonly Coloured[],
  colours: readonly string[] | string | null | undefined,
): { fill: string; hover: string }[] {
  const list = typeof colours === 'string' ? [colours] : colours?.length ? colours : FALLBACK;
  return items.map(({ color, hoverColor }, i) => {
    const inTurn = list[i % list.length];
    return { fill: color || fillOf(inTurn), hover: hoverColor || seeThrough(inTurn, 0.95) };
  });
}
