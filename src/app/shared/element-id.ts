/** Generates an id for an element: the prefix and six random digits. */
export const elementId = (prefix: string): string => prefix + Math.floor(100_000 + Math.random() * 900_000);
