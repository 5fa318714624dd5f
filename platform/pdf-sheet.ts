import { dayOf, inOrder } from '@app/core/days';
import { drawnPdf, widthOf, written } from './pdf';

export const [LEFT, RIGHT] = [50, 545];
const [TOP, BOTTOM] = [790, 70];

/** Breaks a text into lines that fit, and a word that alone is too long for one. */
export function wrap(text: string, width: number, size = 10, bold = false): string[] {
  const lines = [''];
  for (const word of text.split(/\s+/)) {
    const longer = `${lines.at(-1)} ${word}`.trim();
    if (widthOf(longer, size, bold) <= width) lines[lines.length - 1] = longer;
    else {
      if (lines.at(-1)) lines.push('');
      for (const { segment } of new Intl.Segmenter().segment(word)) {
        if (widthOf(lines.at(-1) + segment, size, bold) > width) lines.push('');
        lines[lines.length - 1] += segment;
      }
    }
  }
  return lines;
}

/** Draws from the top down and goes on to a new page when one is full. */
export class Sheet {
  readonly pages: string[][] = [[]];
  y = TOP;

  /** Room for so much, here or on the next page, which begins with its head. */
  need(height: number, head?: () => void): void {
    if (this.y - height >= BOTTOM) return;
    this.pages.push([]);
    this.y = TOP;
    head?.();
  }
  write(text: string, x: number, { bold = false, size = 10, right = false, y = this.y } = {}): void {
    const from = right ? x - widthOf(text, size, bold) : x;
    this.pages.at(-1)!.push(`BT 1 0 0 1 ${from.toFixed(1)} ${y.toFixed(1)} Tm ${written(text, size, bold)} ET`);
  }
  rule(above = 10): void {
    this.pages.at(-1)!.push(`0.5 w ${LEFT} ${this.y + above} m ${RIGHT} ${this.y + above} l S`);
  }
  done(title: string): Buffer {
    return drawnPdf(
      this.pages.map((page, i) => {
        const number = written(`${title}, page ${i + 1} of ${this.pages.length}`, 8);
        const foot = `BT 1 0 0 1 ${LEFT} 40 Tm ${number} ET`;
        return [...page, foot].join('\n');
      }),
    );
  }
}

const MEDIUM = new Intl.DateTimeFormat('en', { dateStyle: 'medium', timeZone: 'UTC' });
export const dateText = (at: string): string => inOrder(MEDIUM.format(new Date(at)));
/** A day that somebody has chosen is the same one here as in every app. */
export const day = (kept: string | null | undefined) => (kept ? dateText(dayOf(kept)) : '');
