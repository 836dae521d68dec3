/**
 * Where to draw a part that may be higher than the rest of its page. It is drawn again on each following page, moved up by a
 * page's height, so that the next section becomes visible. `end` is where it ends on its last page.
 */
export function placePart(top: number, height: number, pageHeight: number): { tops: number[]; end: number } {
  const tops = [top];
  while (tops.at(-1)! + height >= pageHeight) tops.push(tops.at(-1)! - pageHeight);
  return { tops, end: tops.at(-1)! + height };
}
