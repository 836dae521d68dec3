/** A document that another system describes in XML. */
export interface ExternalDocument {
  type: string;
  /** Values of one line, and of several. */
  labels: ExternalValue[];
  textfields: ExternalValue[];
  grids: ExternalGrid[];
  /** Where the document can be worked on; null when the description ends before it. */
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

/** What the description holds; null when it is empty, no XML at all or has no title. */
export function readExternalDocument(xml: string): ExternalDocument | null {
  // Firefox reports an empty text as an error of the page.
  if (!xml) return null;
  const parsed = new DOMParser().parseFromString(xml, 'text/xml');
  const root = parsed.documentElement;
  // Browsers tell a fault by an element of this name, wherever it is.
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
