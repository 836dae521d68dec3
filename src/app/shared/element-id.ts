/** An element id for a widget that was given none: the prefix and six digits, the first not 0. */
export const elementId = (prefix: string): string => prefix + Math.floor(100_000 + Math.random() * 900_000);
