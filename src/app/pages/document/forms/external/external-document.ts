/** A document that was described by another system in XML. */
export interface ExternalDocument {
  type: string;
  /** Values of a single line; `textfields` are those with several lines. */
  labels: ExternalValue[];
  textfields: ExternalValue[];
  grids: ExternalGrid[];
  /** Address at which the document can be edited; null if the description has none. */
  url: string | null;
}

interface ExternalValue {
  text: string;
  value: string;
}

interface ExternalGrid {
  header: string;
  columns: string[];
  rows: string[][];
}

const childrenOf = (element: Element | undefined, name: string): Element[] =>
  [...(element?.children ?? [])].filter(({ tagName }) => tagName === name);
const textOf = (element: Element | undefined, name: string): string | undefined =>
  childrenOf(element, name)[0]?.textContent?.trim();
const texts = (elements: Element[]): string[] => elements.map(({ textContent }) => textContent?.trim() ?? '');

const toValue = (element: Element): ExternalValue => ({
  text: textOf(element, 'text') ?? '',
  value: textOf(element, 'value') ?? '',
});

const toGrid = (element: Element): ExternalGrid => ({
  header: textOf(element, 'Header') ?? '',
  columns: texts(childrenOf(childrenOf(element, 'Columns')[0], 'Column')),
  rows: childrenOf(childrenOf(element, 'items')[0], 'item').map((item) => texts(childrenOf(item, 'value'))),
});

/** Reads the description; null if it is empty, invalid or without a title. */
export function readExternalDocument(xml: string): ExternalDocument | null {
  // For an empty text, Firefox logs an error.
  if (!xml) return null;
  const parsed = new DOMParser().parseFromString(xml, 'text/xml');
  const root = parsed.documentElement;
  // If the XML is invalid, browsers return a document that contains this element somewhere.
  const sound = root.tagName === 'wf' && !parsed.querySelector('parsererror');
  const body = sound ? childrenOf(root, 'body')[0] : undefined;
  const type = textOf(body, 'type');
  if (type === undefined) return null;
  return {
    type,
    labels: childrenOf(body, 'label').map(toValue),
    textfields: childrenOf(body, 'textfield').map(toValue),
    grids: childrenOf(body, 'Grid').map(toGrid),
    url: textOf(body, 'url') ?? null,
  };
}
