import { LEFT, RIGHT, Sheet } from './pdf-sheet';

/** A PDF of plain lines, the first one of each page large. */
export function pdf(...pages: string[][]): Buffer {
  const sheet = new Sheet();
  pages.forEach((lines, page) => {
    if (page) sheet.newPage();
    lines.forEach((line, i) => {
      const size = i ? 12 : 20;
      for (const text of sheet.wrap(line, RIGHT - LEFT, { size })) {
        sheet.write(text, LEFT, { size });
        sheet.y += i ? 20 : 36;
      }
    });
  });
  return sheet.bytes();
}
