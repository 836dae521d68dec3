import html2canvas from 'html2canvas-pro';
import { jsPDF } from 'jspdf';
import { placePart } from './pdf-layout';

export interface PdfPart {
  /** The id of an element of the page. */
  content: string;
  breakPage?: boolean;
}

export interface PdfExport {
  /** Name of the file without its ending; "pdf" when there is none. */
  fileName?: string | null;
  content: readonly PdfPart[];
  /** "l" lays the pages on their side. */
  orientation?: 'p' | 'l' | null;
  /** Pixels. */
  leftMargin?: number;
  topMargin?: number;
  /** A line above the first part. */
  text?: string | null;
  /** Whether each part after the first begins a new page. */
  newPage?: boolean;
  /** Parts keep their size also where they are wider than the page. */
  keepOriginalSize?: boolean;
}

/** Pixels of the picture for each one of the page: text stays sharp in print. */
const SHARPNESS = 2;
const GAP = 10;

/** Pictures of parts of the page, one below the other on A4 pages. */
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
  // The library first copies the page with all its styles, which takes long. Of the part's neighbours the outer boxes will do.
  const isFar = (other: Element) =>
    document.body.contains(other) && !element.contains(other) && !other.parentElement?.contains(element);
  const picture = await html2canvas(element, { scale: SHARPNESS, logging: false, ignoreElements: isFar });
  if (!picture.width || !picture.height || picture.toDataURL() === 'data:,')
    throw new Error(`Element ${id} is empty or too large to draw`);
  return picture;
}

/** Wide parts shrink to the page, less the margins. */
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
