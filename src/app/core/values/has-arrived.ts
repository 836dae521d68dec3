/** What a record shows of the posts to it. */
export interface Posts {
  texts: readonly (string | null)[];
  files: number;
  status: unknown;
}

/**
 * Whether a post was stored whose answer got lost, by its record before it and now. A post is always stored completely or not at
 * all, so it is enough to look at one part.
 */
export function hasArrived(
  { text, files }: { text: string; files: readonly unknown[] },
  before: Posts,
  now: Posts,
): boolean {
  // The backend breaks lines in its own way.
  const letters = (other: string | null) => (other ?? '').replace(/\s/g, '');
  const alike = ({ texts }: Posts) => texts.filter((other) => letters(other) === letters(text)).length;
  if (letters(text)) return alike(now) > alike(before);
  return files.length ? now.files > before.files : now.status !== before.status;
}
