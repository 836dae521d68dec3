/** The default colours: grey and a lighter grey. */
export const DEFAULT_COLOURS = ['#5F6060', '#7c7d7d'];
const FALLBACK = ['#82dfd6', '#82B7DF'];

/** Apple devices show the colours opaque; on others the grid lines shine through. */
const opaque = () => /^(Mac|iP)/.test(navigator.platform);

/** Adds transparency to a colour such as "#5F6060". Colours in another format stay as they are. */
function seeThrough(colour: string, alpha: number): string {
  const parts = /^#(..)(..)(..)$/.exec(colour)?.slice(1);
  if (!parts || opaque()) return colour;
  return `rgba(${parts.map((part) => Number.parseInt(part, 16)).join(', ')}, ${alpha})`;
}

/** The fill colour of bars and slices. */
export const fillOf = (colour: string): string => seeThrough(colour, 0.75);

export interface Coloured {
  color?: string | null;
  hoverColor?: string | null;
}

/**
 * The fill and hover colours of each item. Items take the list's colours in turn. One with a colour of its own still uses up
 * its place in the list.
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
