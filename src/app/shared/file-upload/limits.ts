export const MEGABYTE = 1_048_576;

export interface Limits {
  /** Size in megabytes; `maxTotalSize` is the limit for all files together. */
  maxFileSize: number;
  maxTotalSize: number;
  /** Extensions such as ".xlsx" and types such as "image/*". An empty list accepts every file. */
  accepted: readonly string[];
}

type Sized = Pick<File, 'name' | 'size' | 'type'>;

/** Extension of a file name: "PDF" for "a.b.PDF". A name without a dot is returned as a whole. */
const extensionOf = (name: string): string => name.slice(name.lastIndexOf('.') + 1);

export const tooLarge = ({ size }: Sized, { maxFileSize }: Limits): boolean => size > maxFileSize * MEGABYTE;

export function isAccepted({ name, type }: Sized, { accepted }: Limits): boolean {
  const extension = extensionOf(name).toLowerCase();
  return !accepted.length || accepted.some((rule) => fits(rule.toLowerCase(), extension, type.toLowerCase()));
}

function fits(rule: string, extension: string, type: string): boolean {
  if (!rule.includes('/')) return rule.replace(/^\./, '') === extension;
  return rule.endsWith('/*') ? type.startsWith(rule.slice(0, -1)) : type === rule;
}

/** Converts the accepted types to a list. They can be given as a list, as a text with commas, or mixed. */
export const toRules = (accepted: string | readonly string[] | null | undefined): string[] =>
  [accepted ?? []]
    .flat()
    .join(',')
    .split(',')
    .map((rule) => rule.trim())
    .filter(Boolean);

export interface Breaches {
  size: boolean;
  total: boolean;
  /** Extension of the first file whose type isn't accepted. */
  type?: string;
}

export function breaches(files: readonly Sized[], limits: Limits): Breaches {
  const refused = files.find((file) => !isAccepted(file, limits));
  return {
    size: files.some((file) => tooLarge(file, limits)),
    total: files.reduce((sum, { size }) => sum + size, 0) > limits.maxTotalSize * MEGABYTE,
    ...(refused && { type: extensionOf(refused.name) }),
  };
}
