/**
 * Where a part of some height is drawn that begins at `top`: once on each page that it reaches, higher each time, so that
 * each page shows the next stretch. `end` is where it ends on the last of them.
 */
export function placePart(top: number, height: number, pageHeight: number): { tops: number[]; end: number } {
  const tops = [top];
  while (tops.at(-1)! + height >= pageHeight) tops.push(tops.at(-1)! - pageHeight);
  return { tops, end: tops.at(-1)! + height };
}
