import { fileURLToPath } from 'node:url';
import PDFDocument from 'pdfkit';
import { storedDay, dayBeforeMonth } from '@app/core/days';

const PACKAGES = fileURLToPath(new URL('../node_modules/', import.meta.url));
const DEJAVU = `${PACKAGES}dejavu-fonts-ttf/ttf/DejaVuSansCondensed`;
const HINDI = `${PACKAGES}@fontsource/noto-sans-devanagari/files/noto-sans-devanagari-devanagari`;
const HINDI_FONTS = { regular: `${HINDI}-400-normal.woff`, bold: `${HINDI}-700-normal.woff` };
const OTHER_FONTS = { regular: `${DEJAVU}.ttf`, bold: `${DEJAVU}-Bold.ttf` };

export const [LEFT, RIGHT] = [50, 545];
const [TOP, BOTTOM, FOOT] = [52, 772, 802];

interface Style {
  bold?: boolean;
  size?: number;
}

/** A PDF document that is written from top to bottom. It starts a new page when one is full. */
export class Sheet {
  private readonly doc = new PDFDocument({ size: 'A4', bufferPages: true });
  /** The vertical position of the next text. */
  y = TOP;

  /** Splits a text where its script changes, and sets the font before each part is used. */
  private forEachScript(
    text: string,
    { bold = false, size = 10 }: Style,
    use: (part: string, options: PDFKit.Mixins.TextOptions) => void,
  ): void {
    for (const part of text.split(/([\u0900-\u097f\u200c\u200d]+|\p{Script=Arabic}+(?:\s+\p{Script=Arabic}+)*)/u)) {
      const fonts = /[\u0900-\u097f]/.test(part) ? HINDI_FONTS : OTHER_FONTS;
      this.doc.font(bold ? fonts.bold : fonts.regular, size);
      // Arabic words keep their order from right to left only if they are laid out together.
      use(part, /\p{Script=Arabic}/u.test(part) ? { features: ['rtla'] } : {});
    }
  }
  private widthOf(text: string, style: Style): number {
    let width = 0;
    this.forEachScript(text, style, (part, options) => (width += this.doc.widthOfString(part, options)));
    return width;
  }
  /** Breaks a text into lines that fit, and splits a word that is too long for one line. */
  wrap(text: string, width: number, style: Style = {}): string[] {
    const fits = (line: string) => this.widthOf(line, style) <= width;
    const lines = [''];
    for (const word of text.split(/\s+/)) {
      const longer = `${lines.at(-1)} ${word}`.trim();
      if (fits(longer)) lines[lines.length - 1] = longer;
      else {
        if (lines.at(-1)) lines.push('');
        for (const { segment } of new Intl.Segmenter().segment(word)) {
          if (!fits(lines.at(-1) + segment)) lines.push('');
          lines[lines.length - 1] += segment;
        }
      }
    }
    return lines;
  }

  newPage(): void {
    this.doc.addPage();
    this.y = TOP;
  }
  /** Starts a new page, and draws `head` on it, if this height doesn't fit on the current one. */
  ensureSpace(height: number, head?: () => void): void {
    if (this.y + height <= BOTTOM) return;
    this.newPage();
    head?.();
  }
  write(text: string, x: number, { right = false, y = this.y, ...style }: Style & { right?: boolean; y?: number } = {}): void {
    this.doc.x = right ? x - this.widthOf(text, style) : x;
    this.forEachScript(text, style, (part, options) =>
      this.doc.text(part, this.doc.x, y, { ...options, lineBreak: false, baseline: 'alphabetic' }),
    );
  }
  drawLine(above = 10): void {
    const y = this.y - above;
    this.doc.lineWidth(0.5).moveTo(LEFT, y).lineTo(RIGHT, y).stroke();
  }

  bytes(): Buffer {
    this.doc.end();
    const parts: Buffer[] = [];
    // A read may return only one chunk.
    for (let part = this.doc.read() as Buffer | null; part; part = this.doc.read() as Buffer | null) parts.push(part);
    return Buffer.concat(parts);
  }
  /** The finished document, with the page number at the foot of each page. */
  finish(title: string): Buffer {
    const { count } = this.doc.bufferedPageRange();
    for (let page = 0; page < count; page++) {
      this.doc.switchToPage(page);
      this.write(`${title}, page ${page + 1} of ${count}`, LEFT, { size: 8, y: FOOT });
    }
    return this.bytes();
  }
}

const DATE_FORMAT = new Intl.DateTimeFormat('en', { dateStyle: 'medium', timeZone: 'UTC' });
export const dateText = (at: string): string => dayBeforeMonth(DATE_FORMAT.format(new Date(at)));
/** A date chosen in a calendar, which is the same day in every time zone. */
export const storedDayText = (day: string | null | undefined) => (day ? dateText(storedDay(day)) : '');
