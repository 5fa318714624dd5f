import { LEFT, RIGHT, Sheet } from '../pdf-sheet';

const SIZE = 19;
const LINE = 26;

/** The costs of a loan, in letters that are readable on a phone without zooming. The amount to repay is bold. */
export function statementPdf(about: string, facts: Record<string, string>, total: string): Buffer {
  const sheet = new Sheet();
  sheet.write('Key fact statement', LEFT, { bold: true, size: 28 });
  sheet.y += 34;
  sheet.write(about, LEFT, { size: SIZE });
  sheet.y += 48;
  for (const [label, value] of Object.entries(facts)) {
    const style = { bold: label === total, size: SIZE };
    const [labels, values] = [sheet.wrap(label, 245, style), sheet.wrap(value, 240, style)];
    sheet.ensureSpace(LINE * Math.max(labels.length, values.length));
    sheet.drawLine(14);
    sheet.y += 12;
    labels.forEach((text, n) => sheet.write(text, LEFT, { ...style, y: sheet.y + LINE * n }));
    values.forEach((text, n) => sheet.write(text, RIGHT, { ...style, right: true, y: sheet.y + LINE * n }));
    sheet.y += LINE * Math.max(labels.length, values.length) + 10;
  }
  return sheet.finish(about);
}
