import html2canvas from 'html2canvas-pro';
import { jsPDF } from 'jspdf';
import { placePart } from './pdf-layout';

export interface PdfPart {
  /** Id of the element to print. */
  content: string;
  breakPage?: boolean;
}

export interface PdfExport {
  /** File name without its ending; "pdf" by default. */
  fileName?: string | null;
  content: readonly PdfPart[];
  /** "p" for portrait (default), "l" for landscape. */
  orientation?: 'p' | 'l' | null;
  /** Margin in pixels, like the next one. */
  leftMargin?: number;
  topMargin?: number;
  /** A line of text above the first part. */
  text?: string | null;
  /** Starts a new page for each part after the first. */
  newPage?: boolean;
  /** Keeps the size of parts that are wider than the page, instead of shrinking them. */
  keepOriginalSize?: boolean;
}

/** Resolution of the images compared with the screen's, so that texts are sharp in print. */
const SHARPNESS = 2;
const GAP = 10;

/** Creates a PDF with images of parts of the page, one below the other on A4 pages. */
export async function pdfOf({ leftMargin = 10, topMargin = 10, ...wanted }: PdfExport): Promise<Blob> {
  if (!wanted.content.length) throw new Error('Empty pdf content');
  const pdf = new jsPDF({
    orientation: wanted.orientation === 'l' ? 'l' : 'p',
    unit: 'px',
    format: 'a4',
    compress: true,
  });
  const page = { width: pdf.internal.pageSize.getWidth(), height: pdf.internal.pageSize.getHeight() };
  let top = topMargin;
  if (wanted.text) {
    pdf.text(wanted.text, leftMargin, topMargin + GAP);
    top = 2 * topMargin + GAP;
  }
  for (const [i, { content, breakPage }] of wanted.content.entries()) {
    const picture = await pictureOf(content);
    const { width, height } = sizeOnPage(picture, page.width, leftMargin, topMargin, wanted.keepOriginalSize);
    if (i > 0 && (breakPage || wanted.newPage)) {
      pdf.addPage();
      top = topMargin;
    }
    const { tops, end } = placePart(top, height, page.height);
    tops.forEach((y, sheet) => {
      if (sheet > 0) pdf.addPage();
      pdf.addImage(picture, 'PNG', leftMargin, y, width, height, content, 'FAST');
    });
    top = end + GAP;
  }
  return pdf.output('blob');
}

async function pictureOf(id: string): Promise<HTMLCanvasElement> {
  const element = document.getElementById(id);
  if (!element) throw new Error(`Element ${id} not found`);
  // The library copies the whole page first, which takes long. So everything outside the part is left out, except the boxes
  // around it.
  const isFar = (other: Element) =>
    document.body.contains(other) && !element.contains(other) && !other.parentElement?.contains(element);
  const picture = await html2canvas(element, { scale: SHARPNESS, logging: false, ignoreElements: isFar });
  if (!picture.width || !picture.height || picture.toDataURL() === 'data:,')
    throw new Error(`Element ${id} is empty or too large to draw`);
  return picture;
}

/** Shrinks wide parts to the page's width without the margins. */
function sizeOnPage(
  picture: HTMLCanvasElement,
  pageWidth: number,
  left: number,
  top: number,
  keep?: boolean,
): { width: number; height: number } {
  const own = { width: picture.width / SHARPNESS, height: picture.height / SHARPNESS };
  const shrink = Math.max(1, own.width / pageWidth);
  const fitted = { width: own.width / shrink - left, height: own.height / shrink - top };
  return keep || fitted.width < 0 || fitted.height < 0 ? own : fitted;
}
